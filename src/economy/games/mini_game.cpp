/*
 * Runs a prize wheel that starts turning before the server has said where it must stop. StartSpin
 * sets WheelMotion going and asks for the result; OnUpdate advances the angle frame by frame. The
 * result comes to OnResult either as an event or through ShowPaid, which works it out from the
 * changed balances. The segment is then handed to the motion, which brakes onto it, and
 * ResultShown presents the prize. result_ is -1 while an answer is awaited, so a second one is
 * ignored.
 */
#include "economy/games/mini_game.h"

#include "account/config_manager.h"
#include "account/user_manager.h"
#include "engine/component_type.h"
#include "engine/phone.h"
#include "engine/phone/analytics.h"
#include "engine/phone/social_network.h"
#include "foundation/audio_manager.h"
#include "foundation/common_modal_params.h"
#include "foundation/event_manager.h"
#include "foundation/locale_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/number_formatter.h"
#include "net/modals.h"
#include "net/network.h"
#include "social/friend_list_type.h"
#include "social/friends_manager.h"
#include "social/modals.h"
#include "social/send_spins.h"
#include "wire/economy/reward_config.h"
#include "wire/economy/spin.h"

namespace game {
namespace {

const Components<MiniGame, WheelPrize> components;

constexpr float kMaxSpeed = 700;
constexpr float kSegment = 45;
constexpr int kMostSpins = 50;
constexpr int kGems = 2;

const wire::List<wire::SpinElement>& Elements() {
  // Stands in while there is no config, so callers get an empty list and a reference that stays
  // valid.
  static const wire::List<wire::SpinElement> none;
  const wire::SpinConfig* config = The<ConfigManager>().GetSpinConfig();
  return config ? config->elements : none;
}

}  // namespace

// --- The wheel ---

void WheelMotion::Start(float angle) {
  // From 200 degrees a second it takes (700 - 200) / 400 = 1.25 seconds to reach full speed.
  state_ = State::Accelerate;
  angularA_ = 400;
  angularV_ = 200;
  currAbsAngle_ = angle;
  // No answer yet: the wheel keeps turning at full speed until StopAt names a segment.
  segment_ = -1;
}

void WheelMotion::StopAt(int segment) {
  segment_ = segment;
  // While the wheel is still speeding up the segment is just noted, and Advance brakes once full
  // speed is reached.
  if (state_ == State::ConstSpin) Brake();
}

// Four whole turns at least.
void WheelMotion::Brake() {
  int turns = int(currAbsAngle_ / 360);
  // Counted from the start of the current turn: at 1000 degrees and segment 3 this is 720 + 1440 +
  // 135 = 2295, a multiple of 360 plus the segment's own angle.
  finalAngle_ = 360 * float(turns) + 1440 + kSegment * float(segment_);
  // Solves distance = 4v + 8a, the path covered in four seconds, for a. With 1295 degrees to go at
  // 700 a second that is (1295 - 2800) / 8, about -188.
  angularA_ = (finalAngle_ - currAbsAngle_ - 4 * angularV_) * 0.125f;
  state_ = State::Decelerate;
}

bool WheelMotion::Advance(float seconds) {
  if (!IsTurning()) return false;
  angularV_ += angularA_ * seconds;
  currAbsAngle_ += angularV_ * seconds + 0.5f * angularA_ * seconds * seconds;
  // Steps rarely hit the goal exactly, so the angle is set to it once passed. True is returned for
  // this one step, as the state is None afterwards.
  if (state_ == State::Decelerate && finalAngle_ <= currAbsAngle_) {
    state_ = State::None;
    currAbsAngle_ = finalAngle_;
    return true;
  }
  if (angularV_ > kMaxSpeed) {
    state_ = State::ConstSpin;
    angularA_ = 0;
    // Speed stays slightly above the limit, so this may also run in the first steps of braking and
    // plan the stop anew from the current angle.
    if (segment_ != -1) Brake();
  } else if (angularV_ < 0) {
    // The speed ran out short of the goal, so the wheel creeps on at 10 degrees a second instead
    // of turning back.
    angularA_ = 0;
    angularV_ = 10;
  }
  return false;
}

// --- The screen ---

void MiniGame::OnCreated() {
  ListenWhileShown("spin-count-update", this, &MiniGame::OnSpinsChanged);
  ListenWhileShown("use-spin-ack", this, &MiniGame::OnResult);
  ListenWhileShown("friend-scroll-item", this, &MiniGame::OnFriend);
  ListenWhileShown("user-get", this, &MiniGame::OnSpinsChanged);
}

void MiniGame::Initialize() {
  congratsWrapper->SetActive(false);
  topMenu->SetActive(true);
  Halt();
  claim_.End();
  ShowPrizes();
  UpdateSpinInfoPanel();
}

void MiniGame::Halt() {
  motion_.Halt();
  turning->Stop();
}

void MiniGame::ShowPrizes() {
  const auto& elements = Elements();
  for (size_t i = 0; i < prizes.size(); ++i) {
    // The list's order is also that of the segments; places without an element are hidden.
    bool isKnown = i < elements.size();
    prizes[i]->Owner().SetActive(isKnown);
    if (!isKnown) continue;
    int value = elements[i].value;
    prizes[i]->count->SetText(value > 10'000 ? NumberFormatter::ToSimpleK(value)
                                             : std::to_string(value));
    prizes[i]->icon->SetSprite(elements[i].type == kGems ? "Sprites/currency/gem"
                                                         : "Sprites/currency/coin");
  }
}

void MiniGame::UpdateSpinInfoPanel() {
  const UserData& user = CurrentUser();
  int spins = user.GetSpinCount();
  spinInfo->SetActive(true);
  noSpinWrapper->SetActive(spins == 0);
  readySpinWrapper->SetActive(spins > 0);
  spinBtn->Get<Button>()->SetInteractable(true);
  countFiller->SetFillAmount(float(spins) / kMostSpins);
  spinCountValue->SetText(std::to_string(spins) + "/" + std::to_string(kMostSpins));
  // Without spins there is no sender to look up.
  if (spins == 0) return;
  FriendScrollData sender = The<FriendsManager>().GetFriendData(user.GetNextSpinSnuid());
  spinSenderName->SetLangText(sender.name);
  spinSenderAvatar->SetAvatarId(sender.avatarId);
}

// Also by a spin whose wheel was left before the answer.
void MiniGame::OnSpinsChanged() {
  if (!motion_.IsTurning() && !congratsWrapper->IsActive()) UpdateSpinInfoPanel();
}

void MiniGame::OnSpinClicked() {
  Click();
  if (The<UserManager>().IsFbConnected(true)) return StartSpin();
  modals::OpenFacebookBenefits("SEND_GET_SPIN_N");
}

void MiniGame::StartSpin() {
  if (modals::CanShowNetworkError(true)) return;
  if (CurrentUser().GetSpinCount() == 0) {
    FloatMessage("STH_WRNG");
    return Initialize();
  }
  if (motion_.IsTurning()) return;
  spinBtn->Get<Button>()->SetInteractable(false);
  topMenu->SetActive(false);
  // Must be reset before asking, or OnResult would drop the answer as a second one.
  result_ = -1;
  motion_.Start(rotatingPart->Rotation());
  turning->Play();
  AskForResult();
}

void MiniGame::AskForResult() {
  claim_.Begin([this] {
    const UserData& user = CurrentUser();
    Network::Send("us", "US", wire::UseSpin{.fbid = user.fbid, .info = user.spins.front()});
    // Spins and balances are copied as they stand at sending, for ShowPaid to compare with later
    // ones.
    return [this, spins = user.GetSpinCount(), gold = user.gold, gems = user.gems] {
      return ShowPaid(spins, gold, gems);
    };
  });
}

int MiniGame::SegmentOf(int64_t gold, int64_t gems) {
  const auto& elements = Elements();
  for (size_t i = 0; i < elements.size(); ++i) {
    bool isGems = elements[i].type == kGems;
    // The gain must match one currency exactly while the other is unchanged: 500 gold and no gems
    // finds a coin segment of 500. Of equal prizes the first is taken.
    if (elements[i].value == (isGems ? gems : gold) && (isGems ? gold : gems) == 0) return int(i);
  }
  return -1;
}

// The balances tell what was won.
bool MiniGame::ShowPaid(int spinsBefore, int64_t goldBefore, int64_t gemsBefore) {
  const UserData& user = CurrentUser();
  int won = SegmentOf(user.gold - goldBefore, user.gems - gemsBefore);
  // No prize found and no spin gone means that nothing has been paid yet, so the answer is still
  // open. If the spin is gone without a matching prize, the screen is reset instead.
  if (won < 0 && user.GetSpinCount() >= spinsBefore && !user.spins.empty()) return false;
  won < 0 ? Initialize() : OnResult({.index = won});
  return true;
}

void MiniGame::OnResult(const EventDataSpin& result) {
  claim_.End();
  // Of two, one was asked for before the wheel was left and opened again.
  if (result_ != -1) return;
  // The cast turns a negative index into a huge one, so a single comparison rejects both ends, and
  // any index while the list is empty.
  if (result.errorCode != 0 || size_t(result.index) >= Elements().size()) {
    Halt();
    // Also turns the spin button back on, which StartSpin had switched off.
    UpdateSpinInfoPanel();
    topMenu->SetActive(true);
    if (result.errorCode == 0) return;
    return The<ModalManager>().OpenCommonModal({.greenBtnAction = CloseMessage,
                                                .greenBtnName = "OKAY",
                                                .heading = "ERROR",
                                                .message = "STH_WRNG"});
  }
  result_ = result.index;
  if (motion_.IsEven()) {
    ThePhone().analytics->LogEvent("spin_result", {{"index", int64_t(result_)}});
  }
  // The wheel turns on for a while; ResultShown follows from OnUpdate once it rests.
  motion_.StopAt(result_);
}

void MiniGame::OnUpdate() {
  if (!motion_.IsTurning()) return;
  bool hasStopped = motion_.Advance(World::Current()->Delta());
  rotatingPart->SetRotation(motion_.Angle());
  if (hasStopped) ResultShown();
}

void MiniGame::ResultShown() {
  // OnResult has checked this index before letting the wheel brake.
  const wire::SpinElement& won = Elements()[size_t(result_)];
  bool isGems = won.type == kGems;
  starEffect->Play();
  if (World::Current()->random.Int(0, 2) == 1) snowEffect->Play();
  PlaySound("firework");
  PlaySound("new_level");
  rewardInfo->SetTag(isGems ? "GEMS_VAL" : "GOLD_VAL", {{"VAL", std::to_string(won.value)}});
  rewardIcon->SetSprite(isGems ? "Sprites/look/gems_3" : "Sprites/look/coins_3");
  spinInfo->SetActive(false);
  topMenu->SetActive(true);
  congratsWrapper->SetActive(true);
  congratsWrapper->SetScale({0, 1});
  ScaleTo(*congratsWrapper, 1, 0.5f).SetEase(Ease::kOutBack);
}

void MiniGame::OnBackClicked() {
  Click();
  congratsWrapper->SetActive(false);
  // Catches up with changes that OnSpinsChanged passed over while the prize was on show.
  UpdateSpinInfoPanel();
}

// --- Spins from friends ---

void MiniGame::OnGetSpinClicked() {
  Click();
  modals::OpenFriendPicker(FriendListType::SendSpin, "SEND_GET_SPIN_N");
}

void MiniGame::OnFriend(const std::string& fbid) {
  if (The<UserManager>().ShouldBypassFbAuth()) return SendSpins({fbid});
  ThePhone().social->SendAppRequest(
      {.message = "sent you a spin!", .title = "Send spin!", .recipients = {fbid}},
      {*this, [](const AppRequestResult& result) {
         // Spins go just to the recipients that the request reports, and to nobody if it was
         // cancelled or failed.
         if (result.cancelled || !result.error.empty() || result.recipients.empty()) return;
         SendSpins(result.recipients);
       }});
}

}  // namespace game
