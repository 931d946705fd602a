/*
 * Acts on the answer to the offer of a real game: a no leads to the home scene, a yes to a Ludo
 * game against a bot. The answer is logged before the way is chosen, so a yes that ends at a
 * network error still counts as a yes.
 */
#include "tutorial/tutorial_completed_modal.h"

#include "account/user_data.h"
#include "account/user_manager.h"
#include "engine/component_type.h"
#include "engine/phone.h"
#include "engine/phone/social_network.h"
#include "engine/world.h"
#include "foundation/audio_manager.h"
#include "foundation/device_manager.h"
#include "home/home_scene.h"
#include "lobby/popups.h"
#include "net/modals.h"
#include "table/game_manager.h"

namespace game {
namespace {

const Components<TutorialCompletedModal> components;

// Stands in when the player's list of available bets is empty.
constexpr int kUsualBet = 500;

}  // namespace

void TutorialCompletedModal::OnModalClosed(bool positiveResponse) {
  // Locked first, so that a second tap cannot log another answer or start another scene change.
  btnYes->SetInteractable(false);
  btnNo->SetInteractable(false);
  SocialNetwork& network = *ThePhone().social;
  if (network.IsInitialized()) {
    network.LogEvent(positiveResponse ? "try_game_pop_up_yes" : "try_game_pop_up_no");
  }
  // While the home scene is reconnecting, even a yes goes back there.
  if (!positiveResponse || HomeScene::reconnecting) return World::Current()->LoadScene("HomeScene");
  if (modals::CanShowNetworkError(true)) {
    // The lobby closes the message, so it says there once more what is wrong.
    ShowInLobby(WaitlistType::Action, [] { modals::CanShowNetworkError(true); });
    return World::Current()->LoadScene("HomeScene");
  }
  Click();
  StartGame();
}

void TutorialCompletedModal::StartGame() {
  The<DeviceManager>().SetGameType(wire::GameType::Ludo);
  const auto& bets = CurrentUser().availableBets;
  The<GameManager>().Init({.gameMode = wire::GameMode::OneVsOne,
                           .gameType = wire::GameType::Ludo,
                           .roomType = wire::RoomType::Classic,
                           .roomCost = bets.empty() ? kUsualBet : bets[0],
                           .isRemoteGame = true,
                           .againstBot = true});
}

}  // namespace game
