/*
 * Drives a dialog from the choice of bet and room to the start of an online game. Initialize
 * builds a fresh config and offers the bets of this kind of game, UpdateWinAmount previews the
 * prize, and Start checks the choice, completes the config and hands it to the GameManager, at
 * once or after an ad. Subclasses steer this through kind_, GetBets, CanStart and Complete.
 */
#include "play/start/base_start_modal.h"

#include <limits>

#include "account/config_manager.h"
#include "account/user_data.h"
#include "foundation/audio_manager.h"
#include "foundation/device_manager.h"
#include "foundation/event_manager.h"
#include "foundation/modal_manager.h"
#include "lobby/table_manager.h"
#include "net/network.h"
#include "play/start/start_rules.h"
#include "services/social_events.h"
#include "table/game_manager.h"
#include "wire/account/ad_rules.h"

namespace game {

void BaseStartModal::OnCreated() {
  ListenWhileShown("variation-selected", this, &BaseStartModal::VariationSelected);
  wire::GameType game = The<DeviceManager>().GetGameType();
  // Other game types get an empty Template, and then no tabs are created here.
  const Template& rooms = game == wire::GameType::Ludo    ? ludoVariations
                          : game == wire::GameType::Vesko ? veskoVariations
                                                          : Template();
  if (rooms) variationSet = Instantiate(rooms, variationHolder.get()).Get<VariationSet>();
}

void BaseStartModal::Initialize(wire::GameMode mode, const std::string& fbid, bool,
                                const ExtraData& extraData) {
  config = {};
  config.gameMode = mode;
  config.gameType = The<DeviceManager>().GetGameType();
  config.roomType = wire::RoomType::Classic;
  // The score and the rank come as a pair; a list of any other length is ignored and both stay
  // unset.
  auto synergy = extraData.find("SNG");
  if (synergy != extraData.end() && synergy->second.size() == 2) {
    config.synergyScore = synergy->second[0];
    config.synergyRank = synergy->second[1];
  }
  inviteFbid = fbid;
  // The config has to be filled before this, because offering bets selects one and runs the
  // selector's onSelect callback.
  betSetter->Offer(GetBets());
  if (variationSet) variationSet->SetVariationSelected(int(selectedRoom));
  // Without bets the start stays blocked, unless this kind of game needs none.
  ToggleStart(!betSetter->IsEmpty() || !kind_.needsBet);
  const auto& ads = The<ConfigManager>().GetMultipleAdsRewardConfig().freeUndoAds;
  if (freeUndoStartBtn) {
    freeUndoStartBtn->Owner().SetActive(ads && IsFreeUndoOffered(CurrentUser(), *ads, mode));
  }
}

std::vector<int64_t> BaseStartModal::GetBets() const {
  const wire::List<int32_t>& bets = CurrentUser().*kind_.bets;
  return {bets.begin(), bets.end()};
}

void BaseStartModal::UpdateWinAmount() {
  int64_t bet = betSetter->GetBet();
  // The preview works on a copy, so trying out bets leaves config untouched until Start.
  rules::GameConfiguration game = config;
  game.roomCost = int32_t(bet);
  Complete(game);
  const auto& points = The<ConfigManager>().GetClubLeagueConfig();
  prize->Show(game.WinAmount(1), GetClubPoints(CurrentUser(), points, bet, game.ClubPointsEntry()));
  // A private game for more than two may begin with fewer players, so its prize is shown as the
  // most that can be won. Teams are exempt.
  bool canBeFewer = game.gameMode == wire::GameMode::Private && game.PlayerCount() > 2;
  prize->ShowAsMost(canBeFewer && !game.IsTeamup());
}

void BaseStartModal::VariationSelected(int index) {
  selectedRoom = static_cast<wire::RoomType>(index);
  if (variationSet) variationSet->SetVariationSelected(index);
}

// --- Starting ---

void BaseStartModal::Start(bool withAd) {
  Click();
  int64_t bet = betSetter->GetBet();
  if (kind_.needsBet && betSetter->IsEmpty()) return;
  // The room cost is a 32-bit number, so a larger bet is turned down before it is narrowed below.
  // CanStart comes before the check of the gold, so its objection wins over a visit to the store.
  if (bet > std::numeric_limits<int32_t>::max() || !CanStart()) return;
  if (CurrentUser().gold < bet) return OpenStore();
  if (withAd && !Network::IsConnected()) {
    return FloatMessage("NO_INTERNET");
  }
  // Blocks a second tap while the game or the ad is starting. Every refusal above returns before
  // this, so the button stays usable after them.
  ToggleStart(false);
  config.roomCost = int32_t(bet);
  config.isRemoteGame = true;
  config.roomType = selectedRoom;
  Complete(config);
  // The ad's path leaves here and calls Begin itself later, so the event below is logged only for
  // starts without an ad.
  if (withAd) return WatchAd();
  Begin();
  if (kind_.event.empty()) return;
  // The name ends in the bet, such as _500, or in _0 for kinds that don't name it.
  LogSocialEvent(std::string(kind_.event) + GetRoomWord(config.roomType) + "_" +
                 std::to_string(kind_.eventNamesBet ? bet : 0));
}

void BaseStartModal::Begin() {
  // Chosen with the game, so that a dialog that is closed again leaves the lobby's own game.
  The<DeviceManager>().SetGameType(config.gameType);
  The<GameManager>().Init(config);
}

void BaseStartModal::OpenStore() {
  // The lobby is looked up before the dialog closes, and nothing of this object is used
  // afterwards.
  TableManager* lobby = TableManager::InScene();
  CloseModal(false);
  if (lobby) lobby->OpenStore(0);
}

void BaseStartModal::ToggleStart(bool enable) {
  startBtn->SetInteractable(enable);
  if (freeUndoStartBtn) freeUndoStartBtn->SetInteractable(enable);
}

// Once it was watched, the game begins.
void BaseStartModal::WatchAd() {
  ad_.Ask([this](AdEnd end) {
    // An ad that earned nothing starts no game; the buttons come back after half a second.
    if (end != AdEnd::kEarned) return Later(0.5f, [this] { ToggleStart(true); });
    config.freeUndoAdWatched = true;
    Begin();
  });
}

}  // namespace game
