/*
 * Runs the offer of a free undo as a small state machine, from offered through watching to watched
 * and back. A tap asks for the advertisement; when it closes, the table is told, and the server's
 * acknowledgement ends the round and hides the button. The events of the advertisements are heard
 * only between OnEnabled and OnDisabled, and they are ignored unless this button asked for one.
 * IsOffered is worked out afresh from user, configuration and game whenever the button is updated,
 * so nothing has to be kept in step with it.
 */
#include "play/board/game_undo_ad_handler.h"

#include "account/config_manager.h"
#include "account/user_manager.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "foundation/modal_manager.h"
#include "play/start/start_rules.h"
#include "services/ads_manager.h"
#include "table/table.h"
#include "wire/account/ad_rules.h"
#include "wire/table/move.h"

namespace game {
namespace {

const Components<GameUndoAdHandler> components;

constexpr std::string_view kExperiment = "FUXP";

// Groups 2 to 4 of the experiment see the offer.
bool IsInExperiment(const UserData& user) {
  auto group = user.experimentData.find(wire::Text(kExperiment));
  // Who has no entry for the experiment is outside it.
  return group != user.experimentData.end() && group->second >= 2 && group->second <= 4;
}

}  // namespace

void GameUndoAdHandler::OnCreated() {
  ListenWhileShown("undo-ad-watched-acked", this, &GameUndoAdHandler::OnAcked);
  ListenWhileShown("undo-ad-watch-update", this, &GameUndoAdHandler::UpdateUndoAdBtn);
}

void GameUndoAdHandler::OnEnabled() {
  StartInterstitialAdListener();
  UpdateUndoAdBtn();
}

void GameUndoAdHandler::OnDisabled() { StopInterstitialAdListener(); }

bool GameUndoAdHandler::IsOffered() const {
  const Table& table = TableOf(*this);
  const UserData* user = The<UserManager>().GetUser();
  if (!user || !table.gameConfiguration || !table.gameData) return false;

  const rules::GameConfiguration& game = *table.gameConfiguration;
  const rules::GameData& data = *table.gameData;
  const rules::PlayerData* self = data.GetPlayer(data.selfIndex);
  const auto& rules = The<ConfigManager>().GetMultipleAdsRewardConfig().freeUndoAds;
  // Only a remote game that belongs to no tournament, event or big bet counts as plain.
  bool plainTable =
      game.isRemoteGame && !data.isTournament && game.lbEventId.empty() && game.bigBetId.empty();
  if (!self || !rules || !plainTable || !IsInExperiment(*user)) return false;
  if (table.gameState == rules::GameState::Over) return false;
  // With maxUndoCount 3, a player who has used 2 still gets the offer and one who has used 3 does
  // not. A free undo already watched for or already at hand rules it out too.
  return CanEarnFreeUndo(*user, *rules, game.gameMode) && !self->IsGameOver() &&
         self->undoCount < data.maxUndoCount && !game.freeUndoAdWatched && !data.freeUndoAvailable;
}

void GameUndoAdHandler::UpdateUndoAdBtn() {
  bool offered = IsOffered();
  adBtn->Owner().SetActive(offered);
  if (!offered) return;
  // The connection broke, and the server has not heard of it.
  if (answer_.IsLost()) AskForUndo();
  // While the advertisement is awaited or watched, the spinner stays in place of the offer.
  ToggleAdBtn(state_ == State::kOffered);
}

void GameUndoAdHandler::ToggleAdBtn(bool enabled) {
  adBtn->SetInteractable(enabled);
  offer->SetActive(enabled);
  spinner->SetActive(!enabled);
}

void GameUndoAdHandler::OnClickAdBtn() {
  if (state_ != State::kOffered) return;
  Click();
  // The state stays kOffered here, so the button can be tapped again once there is a connection.
  if (!Network::IsConnected()) return ShowInterstitialAd();  // which says so
  // Set before the request, because the callbacks below drop whatever arrives in another state.
  state_ = State::kWatching;
  ToggleAdBtn(false);
  ShowInterstitialAd();
}

// It was not there yet when the player asked. By now there may be nothing left to undo.
void GameUndoAdHandler::OnInterstitialAdLoaded(const EventData*) {
  if (state_ != State::kWatching) return;
  if (IsOffered()) return The<AdsManager>().ShowInterstitialAd();
  // Back to kOffered first, since the update derives the look of the button from the state.
  state_ = State::kOffered;
  UpdateUndoAdBtn();
}

void GameUndoAdHandler::OnInterstitialAdLoadFailed(const EventData*) {
  if (state_ != State::kWatching) return;
  state_ = State::kOffered;
  FloatMessage("NO_ADS");
  ToggleAdBtn(true);
}

void GameUndoAdHandler::OnInterstitialAdClosed(const EventData*) {
  constexpr float kPause = 0.5f;
  if (state_ != State::kWatching) return;
  // Leaving kWatching makes a second close event ask for nothing more.
  state_ = State::kWatched;
  After(kPause, [this] { AskForUndo(); });
}

void GameUndoAdHandler::AskForUndo() {
  Table& table = TableOf(*this);
  // The table may have been left during the pause.
  if (!table.gameConfiguration) return;
  // Marked here without waiting for the answer, so IsOffered turns false at once. A lost request
  // is therefore sent again by UpdateUndoAdBtn only when a configuration without this mark is in
  // place.
  table.gameConfiguration->freeUndoAdWatched = true;
  answer_.Begin();
  table.Send("UAW", wire::FreeUndoAdWatched{.adWatched = true});
}

void GameUndoAdHandler::OnAcked() {
  state_ = State::kOffered;
  answer_.End();
  // The button is made ready for a later offer and then hidden as a whole.
  ToggleAdBtn(true);
  adBtn->Owner().SetActive(false);
}

}  // namespace game
