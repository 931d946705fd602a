#include "home/lobby_menu.h"

#include <utility>

#include "account/user_manager.h"
#include "competitions/modals.h"
#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/prefs.h"
#include "foundation/waitlist_manager.h"
#include "foundation/yr_player_prefs.h"
#include "home/home_scene.h"
#include "home/lobby_rules.h"
#include "net/modals.h"
#include "play/modals.h"
#include "play/start/offline_modal.h"
#include "services/mobile_services_manager.h"
#include "services/social_events.h"
#include "social/toast_manager.h"

namespace game {
namespace {

const Components<LobbyMenu> components;

// How often a mode's film is offered before its games.
constexpr int kFilmOffers = 5;

}  // namespace

void LobbyMenu::OnCreated() {
  TableItem::OnCreated();
  Listen("show-kill-chest", this, &LobbyMenu::ShowKillChest);
  ListenWhileShown("hide-dice-reward-tutorial", this, &LobbyMenu::ShowDiceRewardTutorial);
  ListenWhileShown("back-from-chest-box", this, &LobbyMenu::OnChestClosed);
  ListenWhileShown("collect-dice-ack", this, &LobbyMenu::CheckDiceUnlockStatus);
  ListenWhileShown("tourn-config-update", this, &LobbyMenu::ShowTournament);
  ListenWhileShown("event-hud", this, &LobbyMenu::ShowTournament);
  UserData& player = CurrentUser();
  tutorialOptions->SetActive(player.isFirstLogin);
  if (std::exchange(player.isFirstLogin, false)) {
    LogSocialEvent("first_launch");
    YRPlayerPrefs::SetString(Prefs::OpenLesson, player.id);
    // Nothing else explains itself before the lesson is taken or left.
    pause_ = The<WaitlistManager>().Pause();
  }
  // Until it was taken to its end.
  lessonBtn->SetActive(!player.id.empty() &&
                       YRPlayerPrefs::GetString(Prefs::OpenLesson) == player.id);
  AddTiles();
}

// The server says which tiles there are, and in which order.
void LobbyMenu::AddTiles() {
  const std::pair<int32_t, const Template&> kinds[] = {
      {0, fourPlayerBtn}, {1, teampUpBtn}, {3, offlineBtn}, {5, snakeLadderBtn}};
  wire::List<int32_t> order = CurrentUser().lobbyBtnsOrder;
  if (order.empty()) order = {0, 1, 3};
  for (int32_t wanted : order) {
    for (const auto& [code, source] : kinds) {
      if (code == wanted) Instantiate(source, scrollViewContent.get());
    }
  }
}

void LobbyMenu::OnEnabled() {
  ShowTournament();
  tutorialShowDiceReward->SetActive(false);
  Repeat("shake", 0.1f, 5, [this] { ShakeScale(); });
  After(0.4f, [this] {
    bool& byInvite = The<MobileServicesManager>().openedThroughGameInviteNotif;
    if (byInvite && The<ToastManager>().AnyPendingToasts()) return;
    byInvite = false;
    CheckDiceUnlockStatus();
  });
}

// While there is none, the tile above takes its room.
void LobbyMenu::ShowTournament() {
  const UserData& player = CurrentUser();
  bool isOn = player.tournamentConfig && !player.tournamentConfig->rules.empty();
  tournament->SetActive(isOn);
  tournamentLive->SetActive(player.tournStartTimeLeft == 0);
  friends->SetAnchors({friends->AnchorMin().x, isOn ? 0.5f : 0}, friends->AnchorMax());
}

void LobbyMenu::OnDisabled() {
  CancelRepeat("shake");
  // Whoever goes elsewhere does not want the lesson, nor the way to the dice.
  if (tutorialOptions) tutorialOptions->SetActive(false);
  pause_ = nullptr;
}

void LobbyMenu::OnStartClicked(wire::GameMode mode, bool isTournament) {
  if (HomeScene::reconnecting || modals::CanShowNetworkError(true)) return;
  Click();
  if (isTournament && !YRPlayerPrefs::GetBool(Prefs::TournamentPlayed)) {
    return modals::OpenTournamentInfoModal(true);
  }
  bool hasFilm = mode == wire::GameMode::Teamup || mode == wire::GameMode::Private;
  auto skipped = mode == wire::GameMode::Teamup ? Prefs::TeamUpVideoSkipped
                                                : Prefs::PlayWithFriendsVideoSkipped;
  if (!isTournament && hasFilm && YRPlayerPrefs::GetInt(skipped) < kFilmOffers) {
    return modals::OpenHowToPrivateGameModal(mode, false, "", false);
  }
  modals::OpenGameStartModal(mode, "", isTournament, {});
}

void LobbyMenu::OnTournament() {
  const auto& config = CurrentUser().tournamentConfig;
  if (config && !config->rules.empty()) OnStartClicked(config->rules[0]->gameMode, true);
}

void LobbyMenu::OnStartOffline() {
  if (HomeScene::reconnecting) return;
  Click();
  StartOffline();
}

void LobbyMenu::OpenSnakeAndLadderGameStartModal() {
  if (HomeScene::reconnecting) return;
  Click();
  modals::OpenSnakeLadderGameStartModal();
}

void LobbyMenu::OnTutorialClick() {
  tutorialOptions->SetActive(false);
  LogSocialEvent("2p_tile_clicked");
  World::Current()->LoadSceneInBackground("TutorialScene");
}

void LobbyMenu::SkipTutorial() {
  tutorialOptions->SetActive(false);
  // A second tap is still meant for the lobby, not for what comes up next.
  constexpr float kSecondTap = 1;
  After(kSecondTap, [this] { pause_ = nullptr; });
}

void LobbyMenu::OnBackBtn() { The<ModalManager>().OpenGameQuit(); }

void LobbyMenu::CheckDiceUnlockStatus() {
  UserData& player = CurrentUser();
  int32_t shown = YRPlayerPrefs::GetInt(Prefs::EligibleForDiceRewardTutorial, -1);
  // By now the player may have gone there unasked, or the dice is in the collection without that.
  if (!IsRunning() || !IsFirstDiceDue(player, shown)) return ShowDiceRewardTutorial(false);
  tutorialShowDiceReward->SetActive(true);
  Raise("dice-notif-update");
  player.eligibleForDiceRewardTutorial = true;
}

// From a chest to the dice that was in it nothing comes between, unless the player opens something
// else. Later on the dice may stay there for days.
void LobbyMenu::OnChestClosed() {
  CheckDiceUnlockStatus();
  if (tutorialShowDiceReward->IsActiveSelf()) pause_ = The<WaitlistManager>().Pause();
}

void LobbyMenu::OnUpdate() {
  if (tutorialShowDiceReward->IsActiveSelf() && The<ModalManager>().IsModalOpen()) pause_ = nullptr;
}

void LobbyMenu::ShowDiceRewardTutorial(bool shown) {
  if (tutorialShowDiceReward->IsActiveSelf() && !shown) pause_ = nullptr;
  tutorialShowDiceReward->SetActive(shown);
}

void LobbyMenu::ShakeScale() {
  Object& words = *twoPlayer->Find("text");
  words.SetScale(1);
  words.SetRotation(0);
  Sequence shake;
  shake.Append(ScaleTo(words, 1.04f, 0.2f));
  // As long as they grow, the words need not be drawn anew for this moment.
  shake.Append(ScaleTo(words, 1.05f, 0.5f).SetEase(Ease::kLinear));
  float start = 0.2f;
  for (float degrees : {2, -2, 1, -1, 0}) {
    shake.Insert(start, RotateTo(words, degrees, 0.1f));
    start += 0.1f;
  }
  shake.Append(ScaleTo(words, 1, 0.2f));
}

}  // namespace game
