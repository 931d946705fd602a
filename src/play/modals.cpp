/*
 * Opens the dialogs around starting and playing a game through the ModalManager, each by the name
 * of its template and with the arguments that its class takes. Three hearers at namespace scope
 * let other code reach some of these dialogs by raising an event instead of calling in here. Only
 * the online start dialog picks among several templates, and only the gift dialog can be refused.
 */
#include "play/modals.h"

#include "foundation/modal_manager.h"
#include "play/gifts/gift_modal.h"
#include "play/start/base_start_modal.h"
#include "play/start/how_to_private_game_modal.h"
#include "play/start/offline_game_end_modal.h"
#include "play/start/offline_modal.h"
#include "play/start/snake_ladder_game_start_modal.h"
#include "social/moments.h"
#include "table/game_manager.h"
#include "table/moments.h"
#include "table/offline_game_end.h"
#include "wire/table/game_enums.h"

namespace game::modals {

namespace {

// A tournament decides before the mode does, so a private tournament game still gets the
// tournament's template. Modes without a case of their own share the team-up dialog.
const char* GameStartTemplate(wire::GameMode mode, bool isTournament) {
  if (isTournament) return "TournamentGameStartModal";
  switch (mode) {
    case wire::GameMode::OneVsOne:
      return "NormalGameStartModal";
    case wire::GameMode::FourPlayer:
      return "4PlayerGameStartModal";
    case wire::GameMode::Private:
      return "PrivateGameStartModal";
    default:
      return "TeamupGameStartModal";
  }
}

// A challenge always opens the private game's dialog, outside a tournament, and hands on the
// friend's id and the extra data that came with the request.
const Hearer challenge(friendChallenged, [](const std::string& fbid, const RequestData& extra) {
  OpenGameStartModal(wire::GameMode::Private, fbid, false, extra);
});

// The event carries only the mode, so the dialog opens with the player shown, without a friend's
// id and not as a tournament.
const Hearer explain(helpWanted,
                     [](wire::GameMode mode) { OpenHowToPrivateGameModal(mode, true, "", false); });

const Hearer showResult(offlineGameEnded, OpenGameEndOffline);

}  // namespace

void OpenGameStartModal(wire::GameMode mode, const std::string& fbid, bool isTournament,
                        const std::map<std::string, std::vector<std::string>>& extraData) {
  The<ModalManager>().Open<BaseStartModal>(GameStartTemplate(mode, isTournament), mode, fbid,
                                           isTournament, extraData);
}

void OpenSnakeLadderGameStartModal() {
  The<ModalManager>().Open<SnakeLadderGameStartModal>("SnakeLadderGameStartModal");
}

void OpenHowToPrivateGameModal(wire::GameMode gameMode, bool showPlayer, const std::string& fbId,
                               bool isTourn) {
  The<ModalManager>().Open<HowToPrivateGameModal>("HowToPrivateGameModal", gameMode, showPlayer,
                                                  fbId, isTourn);
}

void OpenGameOffline() { The<ModalManager>().Open<OfflineModal>("OfflineStartModel"); }

void OpenGameEndOffline(const OfflineGameEnd& offlineGameEnd) {
  The<ModalManager>().Open<OfflineGameEndModal>("OfflineGameEndModal", offlineGameEnd);
}

// With fewer than two active players a floating message takes the dialog's place.
void OpenGiftModal(int playerIndex) {
  // Players' own seats offer gifts also while nobody else has come to a friend's table.
  if (The<GameManager>().GetActivePlayers().size() < 2) return FloatMessage("WAITING_FOR_PLAYER");
  The<ModalManager>().Open<GiftModal>("GiftModal", playerIndex);
}

void OpenSnakeLadderRulesModal() { The<ModalManager>().OpenTemplate("SnakeLadderRulesModal"); }

}  // namespace game::modals
