/*
 * Opens the screens around starting a game: the start modals for each mode, the code entry, the
 * offline game and the panel with a game code. The start modals read the current user, so
 * PrepareBets fills in bets, a club and undo settings before they open. Those values stay with the
 * user after the screen closes.
 */
#include "account/config_manager.h"
#include "engine/resources.h"
#include "examples/example.h"
#include "foundation/modal_manager.h"
#include "play/modals.h"
#include "play/start/game_code_panel.h"
#include "social/club_manager.h"
#include "social/input_modal_type.h"
#include "social/modals.h"
#include "table/offline_game_end.h"
#include "wire/social/club.h"

namespace examples {
namespace {

using game::ModalManager;
using game::The;
using wire::GameMode;

// A player of a club with bets to choose from, who may watch an ad for a free undo.
void PrepareBets() {
  game::UserData& player = game::CurrentUser();
  // The assignments run from right to left, so one list of bets ends up in all three fields.
  player.availableBets = player.teamUpBets = player.privateBets = {100, 500, 2000, 5000, 10'000};
  player.clubData = wire::UserClubData{.clubCode = "ROOKS"};
  // Replaces the whole set of experiments, so values that another example has set are dropped.
  player.experimentData = {{"FUXP", 1}};
  player.freeUndoAdsEnabled = true;
  player.freeUndoCount = 3;
  // Without a tournament configuration the pointer is null and the player keeps the earlier one.
  // SetTournConfig runs after the copy so that it works on the new values.
  if (const auto* tournament = The<game::ConfigManager>().GetTournamentConfig()) {
    player.tournamentConfig = *tournament;
    player.SetTournConfig();
  }
}

void OpenStart(GameMode mode, bool isTournament = false) {
  PrepareBets();
  game::modals::OpenGameStartModal(mode, "", isTournament, {});
}

const Examples start = {
    {"NormalGameStartModal", [] { OpenStart(GameMode::OneVsOne); }},
    {"4PlayerGameStartModal", [] { OpenStart(GameMode::FourPlayer); }},
    {"PrivateGameStartModal", [] { OpenStart(GameMode::Private); }},
    {"TeamupGameStartModal", [] { OpenStart(GameMode::Teamup); }},
    {"TournamentGameStartModal", [] { OpenStart(GameMode::OneVsOne, true); }},
    {"SnakeLadderGameStartModal",
     [] {
       PrepareBets();
       game::modals::OpenSnakeLadderGameStartModal();
     }},
    {"InputModal",
     [] {
       game::modals::OpenInputModal("ENTER_CODE", "JOIN_GAME",
                                    game::InputModalType::PrivateGameJoin);
     }},
    {"HowToPrivateGameModal",
     [] { game::modals::OpenHowToPrivateGameModal(GameMode::Private, false, "", false); }},
    {"OfflineStartModel", [] { game::modals::OpenGameOffline(); }},
    {"OfflineGameEndModal",
     [] {
       // Ranks and names hold one entry per player, so both must have as many as playerCount says.
       game::modals::OpenGameEndOffline({.playerCount = 4,
                                         .ranks = {2, 1, 3, 4},
                                         .playerNames = {"Leo", "Mariam", "Omar", "Player 4"},
                                         .heading = "Well Done!"});
     }},
    {"GameCodePanel",
     [] {
       PrepareBets();
       // The count is set before the panel is made, so it is there from the panel's first moment.
       The<game::ClubManager>().SetOnlineCount(12);
       // The panel is instantiated from its template directly, so its parent, the modal layer, has
       // to be looked up here.
       engine::Object& panel =
           engine::Instantiate(engine::resources::FindTemplate("Prefabs/Start/GameCodePanel"),
                               engine::World::Current()->FindByTag("ModalLayer"));
       panel.Get<game::GameCodePanel>()->SetGameCode("48213", GameMode::Private,
                                                     wire::GameType::Ludo, wire::RoomType::Classic);
     }},
};

}  // namespace
}  // namespace examples
