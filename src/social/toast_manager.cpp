/*
 * Keeps toasts in a queue and opens them one at a time as a dialog. AddNew filters and queues,
 * while a repeating TryPop looks for the first toast that suits the scene, the game and the
 * waiting popups. A toast that was shown stays queued under its id until a later TryPop finds the
 * dialog closed and removes it. Each change to the queue is passed on to the waitlist manager, so
 * that other popups know whether a toast is waiting.
 */
#include "social/toast_manager.h"

#include <algorithm>

#include "account/user_manager.h"
#include "foundation/common_modal_params.h"
#include "foundation/device_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/singleton_steps.h"
#include "foundation/waitlist_manager.h"
#include "social/chat/lobby_chat_slider.h"
#include "social/modals.h"
#include "table/game_manager.h"

namespace game {

template class Singleton<ToastManager>;

namespace {

constexpr int kUpdateRequired = 2;

// Whether the running game lets this toast appear now.
bool FitsTheGame(const GameToastParams& toast) {
  using rules::GameMode, rules::GameState;
  auto& games = The<GameManager>();
  GameState state = games.gameState;
  // After a tournament win buddy requests still come through and all else waits, whatever the
  // state of the game.
  if (games.IsTournament() && games.selfWon) return toast.type == ToastType::BuddyRequest;
  bool isPlaying =
      state != GameState::InActive || games.tournamentState != rules::TournamentState::None;
  if (toast.type == ToastType::ClubInvite && isPlaying) return false;
  if (state != GameState::Matching)
    return state == GameState::InActive || state == GameState::Active;
  // During matching a toast may appear at a private table, or in a team that nobody has joined
  // yet, where the player is the one member. This relies on the configuration being set while the
  // state is Matching.
  GameMode mode = games.gameConfiguration->gameMode;
  return mode == GameMode::Private ||
         (mode == GameMode::Teamup && games.gameData->GetPlayers().size() == 1);
}

}  // namespace

void ToastManager::OnCreated() {
  Singleton::OnCreated();
  // DropQuestions reads the active scene, so it has to run once the new one is active.
  World::Current()->activeSceneChanged.Listen(*this, [this] {
    Resume();
    DropQuestions();
  });
  Repeat("TryPop", 1, 0.25f, [this] { TryPop(); });
}

// Refuses a toast without an id, one for a player who is banned or must update, a second one with
// the same id, and a fourth of its type. With three Status toasts queued another Status is turned
// away, but a GameInvite still gets in. A toast on the screen counts too, as it is still in the
// queue.
bool ToastManager::AddNew(const GameToastParams& parms, bool addInFront) {
  const UserData* player = The<UserManager>().GetUser();
  if (!player || parms.uniqueId.empty()) return false;
  if (player->banned || player->updateApp == kUpdateRequired) return false;

  auto isSame = [&](const GameToastParams& queued) { return queued.uniqueId == parms.uniqueId; };
  auto isAlike = [&](const GameToastParams& queued) { return queued.type == parms.type; };
  if (std::ranges::any_of(toastQueue_, isSame)) return false;
  if (std::ranges::count_if(toastQueue_, isAlike) >= MAX_EACH_TYPE) return false;
  toastQueue_.insert(addInFront ? toastQueue_.begin() : toastQueue_.end(), parms);
  TellPopups();
  return true;
}

void ToastManager::TryPop() {
  if (toastQueue_.empty() || isPaused_ || modals::IsGameToastOpen()) return;
  // The guard above has made sure that no toast is open, so the one shown last can go now.
  RemoveShown();
  // Takes the first that fits, not the front: with a Status before a GameInvite at a table, the
  // invite is shown and the Status waits for the lobby.
  auto next =
      std::ranges::find_if(toastQueue_, [&](const auto& toast) { return CanShowNow(toast); });
  if (next == toastQueue_.end()) return;
  // The id is kept rather than the iterator, because the queue may change while the toast is open.
  shownId_ = next->uniqueId;
  // A toast goes by itself, and what greets the player comes after it.
  auto& popups = The<WaitlistManager>();
  bool areUnaskedHeld = popups.areUnaskedHeld;
  modals::OpenGameInvite(GameToastParams(*next));
  popups.areUnaskedHeld = areUnaskedHeld;
  // It stays where it is when the scene has no place for it.
  pendingClear_ = modals::IsGameToastOpen();
}

void ToastManager::RemoveShown() {
  if (!pendingClear_) return;
  pendingClear_ = false;
  // Finds nothing, and does no harm, when the toast has meanwhile been dropped in another way.
  toastQueue_.remove_if([&](const GameToastParams& queued) { return queued.uniqueId == shownId_; });
  TellPopups();
}

// Whoever asks or answers the player waits for them: that comes over lessons, hints and dialogs.
// Only the news that friends are online has time.
bool ToastManager::CanShowNow(const GameToastParams& toast) const {
  const std::string& scene = World::Current()->ActiveScene();
  auto& popups = The<WaitlistManager>();
  if (scene == "LoadingScene" || scene == "TutorialScene") return false;
  // It would cover them.
  auto* chats = World::Current()->Find<LobbyChatSlider>();
  if (chats && chats->IsOut()) return false;
  if (toast.type != ToastType::Status) return FitsTheGame(toast);
  return FitsTheGame(toast) && popups.GetCountByType(WaitlistType::Levelup) == 0 &&
         !popups.IsWaitlistPaused() &&
         !popups.AnyHighPriorityWaitlist(WaitlistType::LobbyChatToast) &&
         OnlineStatusToastCheck(toast);
}

void ToastManager::Reload() {
  // Without this, a toast queued again under the id shown last would be removed by the next TryPop
  // before anybody saw it.
  pendingClear_ = false;
  toastQueue_.clear();
  TellPopups();
}

// Whoever asked at a table hears no answer once it was left.
void ToastManager::DropQuestions() {
  if (World::Current()->ActiveScene() == "GameScene") return;
  // A buddy request with an action on its red button is a question, and goes. One without it is
  // news and stays.
  toastQueue_.remove_if([](const GameToastParams& queued) {
    return queued.type == ToastType::BuddyRequest && queued.redBtnAction;
  });
  TellPopups();
}

// Has to follow every change to the queue, or popups would wait for a toast that is gone.
void ToastManager::TellPopups() { The<WaitlistManager>().isToastWaiting = AnyPendingToasts(); }

bool ToastManager::IsFirstToastGameInvite() const {
  return AnyPendingToasts() && toastQueue_.front().type == ToastType::GameInvite;
}

bool ToastManager::OnlineStatusToastCheck(const GameToastParams& parms) const {
  return parms.type != ToastType::Status || World::Current()->ActiveScene() == "HomeScene";
}

void ToastManager::DismissToast() { The<ModalManager>().CloseCommonModal(); }

void ToastManager::ShowUpgrade() {
  auto close = [](Button*) { The<ToastManager>().DismissToast(); };
  auto openStore = [close](Button* button) {
    // Closes the dialog first, so that it isn't still open when the player returns from the store.
    close(button);
    The<DeviceManager>().OpenStorePage();
  };
  The<ModalManager>().OpenCommonModal({.greenBtnAction = openStore,
                                       .redBtnAction = close,
                                       .redBtnName = "NO",
                                       .greenBtnName = "YES",
                                       .stubborn = true,
                                       .heading = "UPGRADE_QUES",
                                       .message = "UPGRADE_MSG"});
}

}  // namespace game
