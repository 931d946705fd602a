/*
 * Lets new kill tokens fly into their chest, opens it when full and reminds the player of chests
 * that gather. SetUp, run at the start and after each answer without an error, queues either the
 * flight or the opening and lets the goal chest follow. In the timed mode FadeBackground puts the
 * chest in the light, and OpenKillChest takes it back and goes on as if it were tapped.
 * StepForward and StepBack belong together, since they change the chest's parent and hold back
 * other popups.
 */
#include "economy/chests/kill_chest_lobby.h"

#include <algorithm>
#include <iterator>
#include <utility>

#include "account/user_manager.h"
#include "economy/chests/kill_chest_modals.h"
#include "economy/modals.h"
#include "engine/component_type.h"
#include "engine/world.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "foundation/event_payloads.h"
#include "foundation/locale_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/prefs.h"
#include "foundation/waitlist_manager.h"
#include "foundation/yr_player_prefs.h"
#include "lobby/popups.h"
#include "net/modals.h"
#include "net/network.h"
#include "services/mobile_services_manager.h"
#include "services/social_events.h"
#include "social/toast_manager.h"
#include "table/game_manager.h"

namespace game {
namespace {

const Components<KillChestLobby> components;

constexpr const char* kOpening = "open by itself";
constexpr float kDarkness = 0.8f;

bool IsTimed() { return CurrentUser().kcFixEnabled; }
// SetUp sets this mark while time is left, and KillChestRewardsModal clears it when it shows the
// prizes. So it outlasts the time itself: set with no time left, it means that gathered chests are
// still to be opened.
bool IsTimeActive() { return YRPlayerPrefs::GetBool(Prefs::KCTimeActive); }

// The info modal, when it is open.
KillChestInfoModal* OpenInfo() {
  bool isOpen = The<ModalManager>().IsModalOpenByName("KillChestInfoModal");
  return isOpen ? World::Current()->Find<KillChestInfoModal>() : nullptr;
}

// A reminder is due once when less than this many seconds are left, and the first one at once.
constexpr float kReminders[] = {259'200, 172'800, 86'400, 43'200, 7'200, 1'800, 300};

}  // namespace

KillChestLobby::KillChestLobby()
    : TokenChest({.meter = &wire::ChestData::ChestKillMeter,
                  .cap = &wire::ChestData::ChestKillMaxCap,
                  .fresh = &UserData::newKills,
                  .multiplier = &UserData::killBoosterMul,
                  .boostsBefore = &UserData::oldKillBoosterLeft,
                  .boostsLeft = &UserData::newKillBoosterLeft,
                  .type = wire::ChestType::KillChest,
                  .neededTag = "KILLS_REQUIRED",
                  .neededWord = "KILL_COUNT"}) {}

void KillChestLobby::OnCreated() {
  TokenChest::OnCreated();
  ListenWhileShown("close-kill-chest", this, &KillChestLobby::OnKillChestClosed);
  ListenWhileShown("open-final-alert", this, &KillChestLobby::ShowFinalAlert);
}

void KillChestLobby::OnStart() { SetUp(); }

void KillChestLobby::OnEnabled() {
  TokenChest::OnEnabled();
  // At the first enabling OnStart has not run yet, and SetUp will do the same work. Later ones
  // must start the repeat again, since OnDisabled cancelled it.
  if (!startDone_ || !IsTimed()) return;
  if (IsFull()) WaitToOpen();
  if (The<UserManager>().isKillChestInfoModalOpen && IsTimeActive()) ShowFinalAlert();
}

void KillChestLobby::OnDisabled() {
  CancelRepeat(kOpening);
  if (light_) light_->SetActive(false);
  TokenChest::OnDisabled();
}

void KillChestLobby::SetUp() {
  ShowStock();
  UserData& user = CurrentUser();
  auto& users = The<UserManager>();
  // The queued functions may run when the chest is gone, so they hold this Ref and test it instead
  // of capturing `this`.
  Ref<KillChestLobby> self(*this);
  if (!user.kcFixEnabled) {
    if (IsFull() && user.canShowKillChestTutorial &&
        !YRPlayerPrefs::GetBool(Prefs::KillChestTutorialShown)) {
      auto teach = [self] {
        if (self && self->IsRunning()) self->PlayTutorial();
      };
      ShowInLobby(WaitlistType::KillChestFullTutorial, teach, Priority::HIGH);
    }
  } else if (user.killChestAutoTimeLeft > 0) {
    YRPlayerPrefs::SetBool(Prefs::KCTimeActive, true);
  } else if (IsTimeActive() && IsFull() && !users.isKillChestInfoModalOpen) {
    modals::OpenKillChestRewardsAfterTimer();
  }

  if (!HasFresh()) {
    Raise("open-goal-chest");
    if (user.kcFixEnabled && IsFull()) WaitToOpen();
  } else {
    if (user.kcFixEnabled) The<MobileServicesManager>().openedThroughGameInviteNotif = false;
    if (!isKillChestOpen_) {
      auto fly = [self] {
        if (self) self->StartAnimation();
      };
      ShowInLobby(WaitlistType::Token, fly, Priority::HIGH);
    }
  }
  startDone_ = true;
  if (user.kcFixEnabled && users.isKillChestInfoModalOpen && IsTimeActive()) ShowFinalAlert();
}

void KillChestLobby::StartAnimation() {
  if (!IsRunning() || !HasFresh()) return;
  // Comes before FlyTokens, while the tokens still count as fresh: FadeBackground then sets no
  // timer, and the chest opens from OnTokensLanded.
  if (IsTimed() && IsFull() && !IsTimeActive()) FadeBackground();
  FlyTokens();
}

void KillChestLobby::OnTokensLanded() {
  if (isKillChestOpen_) return OpenKillChest();
  Raise("open-goal-chest");
}

std::string KillChestLobby::TextForMissing(const std::string& count) const {
  if (!IsTimed()) return TokenChest::TextForMissing(count);
  return Localized("KILLS_NEEDED", "KILL_REQUIRED", count);
}

void KillChestLobby::OnOpenChest(const EventChestData& answer) {
  if (answer.errorCode == 0) SetUp();
}

void KillChestLobby::OnClickOpenChest() {
  Click();
  if (std::exchange(isTutorialShowing_, false)) LogSocialEvent("kill_chest_tut_click");
  StepBack();
  if (modals::CanShowNetworkError(true)) {
    // Without this, TryOpeningKillChest would take the chest for one that is opening already and
    // give up.
    isKillChestOpen_ = false;
    if (IsTimed() && IsFull()) WaitToOpen();
    return;
  }
  OpenOrExplain();
}

// --- Opening by itself ---

void KillChestLobby::WaitToOpen() {
  Repeat(kOpening, 0, 1, [this] { TryOpeningKillChest(); });
}

void KillChestLobby::TryOpeningKillChest() {
  // To return without CancelRepeat means to try again at the next tick. So a lost connection or an
  // invite toast only delays the opening, while a chest that is not full, or chests that gather,
  // end the repeat.
  if (!Network::IsConnected()) return;
  if (!IsFull() || IsTimeActive()) return CancelRepeat(kOpening);
  bool& byInvite = The<MobileServicesManager>().openedThroughGameInviteNotif;
  if (byInvite && The<ToastManager>().IsFirstToastGameInvite()) return;
  CancelRepeat(kOpening);
  byInvite = false;
  if (isKillChestOpen_ || The<GameManager>().gameState != wire::GameState::InActive) return;
  auto fade = [self = Ref<KillChestLobby>(*this)] {
    if (self && self->IsRunning()) self->FadeBackground();
  };
  ShowInLobby(WaitlistType::Token, fade, Priority::HIGH);
}

void KillChestLobby::FadeBackground() {
  constexpr float kSeconds = 1.5f;
  if (!IsFull()) return;
  isKillChestOpen_ = true;
  StepForward(kSeconds, false);
  // Otherwise the new tokens come first.
  if (HasFresh()) return;
  After(kSeconds, [this] {
    // Tested again, as a tap without a connection or the event "close-kill-chest" may have cleared
    // the mark during the 1.5 seconds.
    if (isKillChestOpen_ && IsRunning()) OpenKillChest();
  });
}

void KillChestLobby::OpenKillChest() {
  // The player has opened it already.
  if (!light_) return;
  StepBack();
  if (IsFull() && !IsTimeActive()) return OnClickOpenChest();
  isKillChestOpen_ = false;
}

// --- Alone in the light ---

void KillChestLobby::StepForward(float seconds, bool isLesson) {
  constexpr float kGrowth = 1.5f;
  Object* layer = World::Current()->FindByTag("ModalLayer");
  if (!layer || light_) return;
  pause_ = The<WaitlistManager>().Pause();
  Object& self = Owner();
  light_ = Instantiate(spotlight, layer);
  light_->SetSiblingIndex(0);
  light_->Find("rays")->SetPosition(self.Position());
  // The words stand below the chest, which is higher on tall screens.
  Object& lesson = *light_->Find("rays/lesson");
  lesson.SetActive(isLesson);
  // Half the grown height below the middle: a chest 200 high gives 200 * 1.5 / 2 = 150.
  lesson.SetLocalPosition({0, -self.Size().y * kGrowth / 2});
  auto& shade = *light_->Find("shade")->Get<Image>();
  shade.SetAlpha(0);
  Fade(shade, kDarkness, seconds);
  home_ = self.Parent();
  // Read before the parent and the anchors change and put back afterwards, so that the chest grows
  // from the place where it stood.
  Vec2 size = self.Size(), place = self.Position();
  self.SetParent(light_.get());
  self.SetAnchors({0.5f, 0.5f});
  self.SetSize(size);
  self.SetPosition(place);
  ScaleTo(self, kGrowth, 0.5f).SetEase(Ease::kOutBack);
}

void KillChestLobby::StepBack() {
  if (!light_) return;
  pause_ = nullptr;
  Ref<Object> light = std::exchange(light_, {});
  Object& self = Owner();
  if (home_) {
    // The chest is a child of the light and must leave it before the light is destroyed below.
    // Anchors in the corners and a size delta of zero make it fill its home again.
    self.SetParent(home_.get());
    self.SetAnchors({0, 0}, {1, 1});
    self.SetSizeDelta({0, 0});
    self.SetAnchoredPosition({0, 0});
    // Ends the growth first, or a tween that still runs would overwrite the scale of 1.
    KillTweens(self);
    self.SetScale(1);
  }
  light->Destroy();
}

void KillChestLobby::PlayTutorial() {
  LogSocialEvent("kill_chest_tut_begin");
  CurrentUser().canShowKillChestTutorial = false;
  YRPlayerPrefs::SetBool(Prefs::KillChestTutorialShown, true);
  isTutorialShowing_ = true;
  StepForward(0.5f, true);
}

// --- The time that runs ---

void KillChestLobby::OnUpdate() {
  auto& users = The<UserManager>();
  const UserData* user = users.GetUser();
  // killChestAlertAdded stays true while a reminder waits for its turn; without this test, each
  // update would queue another.
  if (!user || !user->kcFixEnabled || users.killChestAlertAdded) return;
  if (user->killChestAutoTimeLeft > 0) SendKillChestAlert(user->killChestAutoTimeLeft);
}

void KillChestLobby::SendKillChestAlert(float timeLeft) {
  // The first limit that the time exceeds gives the index of the key. 90,000 seconds are not more
  // than 259,200 or 172,800 but more than 86,400, which gives 2. At 300 or less no limit matches
  // and the index is 7, so KillChestAlert needs eight keys.
  auto due = std::ranges::find_if(kReminders, [&](float most) { return timeLeft > most; });
  const auto& key = Prefs::KillChestAlert[size_t(due - std::begin(kReminders))];
  if (YRPlayerPrefs::GetBool(key)) return;
  if (OpenInfo()) return YRPlayerPrefs::SetBool(key, true);
  The<UserManager>().killChestAlertAdded = true;
  ShowInLobby(WaitlistType::KillChestAlert, [&key] {
    YRPlayerPrefs::SetBool(key, true);
    The<UserManager>().killChestAlertAdded = false;
    if (CurrentUser().killChestAutoTimeLeft > 0) modals::OpenKillChestInfoModal(1, false);
  });
}

void KillChestLobby::ShowFinalAlert() {
  if (!IsFull()) return;
  // A reminder that is open already turns into the final one in place, with no second modal.
  if (KillChestInfoModal* info = OpenInfo()) return info->Initialize(true);
  ShowInLobby(WaitlistType::KillChestFinalAlert, [] { modals::OpenKillChestInfoModal(1, true); });
}

}  // namespace game
