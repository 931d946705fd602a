/*
 * Runs a dice screen where rolls from friends are thrown one at a time until three dice make a set
 * that pays gems. UseMagicRoll sends a roll to the server, and the answer starts DiceRollAnim,
 * which ends in DiceRolled. After the first two dice the screen is refreshed; after the third,
 * RewardAnim shows the gems and waits for CollectClick. isAnimating_ stays set through all of that
 * and holds off other redraws. The thrown faces live in the user's data, and faces_ is the copy on
 * show.
 */
#include "economy/games/magic_roll_layer.h"

#include <algorithm>
#include <utility>

#include "account/config_manager.h"
#include "account/user_manager.h"
#include "economy/modals.h"
#include "engine/button.h"
#include "engine/component_type.h"
#include "engine/phone.h"
#include "engine/phone/social_network.h"
#include "engine/tween.h"
#include "foundation/audio_manager.h"
#include "foundation/locale_manager.h"
#include "foundation/modal_manager.h"
#include "net/modals.h"
#include "net/network.h"
#include "social/friend_list_type.h"
#include "social/friends_manager.h"
#include "social/modals.h"
#include "wire/economy/magic_roll.h"
#include "wire/economy/reward_config.h"

namespace game {
namespace {

const Components<MagicRollLayer, MagicRollInfoModal, MagicRollHand> components;

constexpr const char* kRoll = "roll";
constexpr float kFaceSeconds = 0.05f;
constexpr int kFacesShown = 24;
constexpr size_t kDices = 3;

// Always three; 0 for a die that has not been thrown.
std::vector<int> Faces() {
  std::vector<int> faces;
  for (int face : CurrentUser().magicRolledVal) faces.push_back(face);
  // ShowDice reads three faces by index, so short data is filled up with zeros.
  faces.resize(kDices);
  return faces;
}

// Null for an outcome that the config does not list; callers have to handle it.
const wire::MagicRollReward* RewardFor(int outcome) {
  const auto* reward = The<ConfigManager>().GetMagicRollConfig().rewards.Get(outcome);
  return reward ? reward->get() : nullptr;
}

// A set has been paid for, and the next roll begins another one.
void ForgetFullSet() {
  // No zero left means that all three are thrown: {2, 2, 5} is cleared, {2, 5, 0} is kept.
  if (std::ranges::count(Faces(), 0) == 0) CurrentUser().magicRolledVal = {0, 0, 0};
}

std::string Picture(int face) {
  bool isThrown = face >= 1 && face <= 6;
  return isThrown ? "Sprites/dice/face_" + std::to_string(face) : "Sprites/chance/die_magic";
}

}  // namespace

void MagicRollLayer::OnCreated() {
  ListenWhileShown("use-mr-ack", this, &MagicRollLayer::OnMagicRollAck);
  ListenWhileShown("mr-receive", this, &MagicRollLayer::OnReceiveMagicRoll);
  // The answer to a throw got lost with the connection.
  ListenWhileShown("user-get", this, &MagicRollLayer::OnReceiveMagicRoll);
  ListenWhileShown("send-magic-roll", this, &MagicRollLayer::SendClicked);
}

void MagicRollLayer::Initialize() {
  CancelRepeat(kRoll);
  isAnimating_ = false;
  rolling_ = -1;
  gemsWon_ = 0;
  diceRollLayer->SetActive(true);
  rewardLayer->SetActive(false);
  closeBtn->SetActive(true);
  // Runs before the set is forgotten, so a full one can still be seen although the next roll
  // starts afresh.
  UpdateUI();
  ForgetFullSet();
}

void MagicRollLayer::UpdateUI() {
  const UserData& user = CurrentUser();
  int count = user.GetMagicRollsCount(), cap = user.GetStorageCap();
  // With 12 rolls and a cap of 10 the bar is just full, while the text still says 12/10.
  fillBar->SetFillAmount(cap > 0 ? std::min(1.0f, float(count) / float(cap)) : 0);
  countText->SetText(std::to_string(count) + "/" + std::to_string(cap));
  noDiceText->Owner().SetActive(count == 0);
  senderInfo->SetActive(count > 0);
  // Stays usable without rolls, since UseMagicRoll then opens the friend picker.
  rollDiceCta->Get<Button>()->SetInteractable(true);
  if (count > 0) ShowSender();
  faces_ = Faces();
  ShowDice(true);
}

void MagicRollLayer::ShowSender() {
  FriendScrollData sender =
      The<FriendsManager>().GetFriendData(CurrentUser().GetNextMagicRollSnuid());
  senderName->SetLangText(sender.name);
  senderAvatar->SetAvatarId(sender.avatarId);
}

void MagicRollLayer::ShowDice(bool allOpen) {
  for (size_t i = 0; i < std::min(kDices, magicRollDices.size()); ++i) {
    // The die in the air is skipped, or its result would show before the roll ends.
    if (allOpen || int(i) != rolling_) magicRollDices[i]->SetSprite(Picture(faces_[i]));
  }
}

// --- A throw ---

void MagicRollLayer::UseMagicRoll() {
  Click();
  const UserData& user = CurrentUser();
  if (user.magicRolls.empty()) return SendAndGetRoll();
  if (isAnimating_ || modals::CanShowNetworkError(true)) return;
  // Keeps a second tap from sending the same roll again; UpdateUI turns the button back on.
  rollDiceCta->Get<Button>()->SetInteractable(false);
  Network::Send("us", "UMR",
                wire::UseMagicRoll{.fbid = user.fbid, .info = user.magicRolls.front()});
}

void MagicRollLayer::OnMagicRollAck(const EventDataMagicRollAck& answer) {
  if (answer.errCode != 0) {
    FloatMessage("SOMETHING_WRONG");
    return UpdateUI();
  }
  // The die of another set, which is seen once the gems of this one are collected.
  if (isAnimating_ && rolling_ == int(kDices) - 1) return;
  const wire::MagicRollReward* reward = RewardFor(answer.rewType);
  // Kept with the answer to any die, but RewardAnim shows it after the third.
  gemsWon_ = reward ? reward->reward : 0;
  handType->SetText("");
  if (reward && answer.rewType != 1) handType->SetTag(reward->tag);
  DiceRollAnim();
}

void MagicRollLayer::DiceRollAnim() {
  faces_ = Faces();
  rolling_ = 0;
  for (size_t i = 0; i < kDices; ++i) {
    // The last die with a face is taken as the one just thrown: {4, 2, 0} gives index 1. This
    // relies on the user's data holding the new face before the answer is handled.
    if (faces_[i] != 0) rolling_ = int(i);
  }
  isAnimating_ = true;
  facesShown_ = 0;
  ShowDice(false);
  Later(0.2f, [] { PlaySound("dice_roll"); });
  Object& die = magicRollDices[size_t(rolling_)]->Owner();
  ScaleTo(die, 1.25f, 0.6f).OnComplete([&die] { ScaleTo(die, 1, 0.6f); });
  Repeat(kRoll, 0, kFaceSeconds, [this] {
    // 24 ticks of 0.05 seconds make about 1.2, as long as the die takes to grow and shrink. The
    // faces run 2, 3, 4, 5, 6, 1 and round again until DiceRolled shows the real one.
    if (++facesShown_ == kFacesShown) return DiceRolled();
    magicRollDices[size_t(rolling_)]->SetSprite(Picture(facesShown_ % 6 + 1));
  });
}

void MagicRollLayer::DiceRolled() {
  CancelRepeat(kRoll);
  ShowDice(true);
  // isAnimating_ is left true here, which blocks new throws and redraws until CollectClick.
  if (rolling_ == int(kDices) - 1) return RewardAnim();
  isAnimating_ = false;
  UpdateUI();
}

void MagicRollLayer::RewardAnim() {
  closeBtn->SetActive(false);
  gemWonText->SetText(gemsWon_ == 1 ? Localized("GEMS_ONE")
                                    : Localized("GEMS_VAL", "VAL", std::to_string(gemsWon_)));
  Later(0.8f, [this] {
    diceRollLayer->SetActive(false);
    rewardLayer->SetActive(true);
    rewardLayer->SetScale(0.4f);
    ScaleTo(*rewardLayer, 1, 0.35f).SetEase(Ease::kOutBack);
    PlaySound("card_found");
    // The dice are hidden by now, so clearing them goes unseen, and Initialize finds an empty set
    // after collecting.
    ForgetFullSet();
  });
}

void MagicRollLayer::CollectClick() {
  // The first tap takes the flag down, so further taps do not play the effects again.
  if (!std::exchange(isAnimating_, false)) return;
  PlaySound("gem_collect_sound");
  gemParticleEffect->Play();
  Later(2, [this] { Initialize(); });
}

void MagicRollLayer::OnReceiveMagicRoll() {
  // A refresh during a throw would give away the result.
  if (!isAnimating_) UpdateUI();
}

void MagicRollLayer::ShowInfoPopup() {
  Click();
  modals::OpenMagicRollInfoModal();
}

// --- Rolls for friends ---

void MagicRollLayer::SendAndGetRoll() {
  Click();
  modals::OpenFriendPicker(FriendListType::MagicRoll, "SEND_GET_DICE");
}

void MagicRollLayer::SendClicked(const std::string& fbid) {
  auto& users = The<UserManager>();
  if (users.ShouldBypassFbAuth() || users.ShouldBypassFBMagicRoll()) {
    return users.SendMagicRoll({fbid});
  }
  ThePhone().social->SendAppRequest(
      {.message = "sent you magic roll!", .title = "Send Magic Roll!", .recipients = {fbid}},
      {*this, [](const AppRequestResult& result) {
         // Rolls go out just to the recipients that the request reports; a cancelled or failed one
         // sends nothing.
         if (result.cancelled || !result.error.empty() || result.recipients.empty()) return;
         wire::List<wire::Text> friends = {};
         for (const std::string& friendId : result.recipients) friends.push_back(friendId);
         The<UserManager>().SendMagicRoll(friends);
       }});
}

// --- The prizes ---

void MagicRollHand::Show(const wire::MagicRollReward* reward) {
  Owner().SetActive(reward);
  if (!reward) return;
  if (backdrop) card->SetSprite(backdrop);
  // A setting of "225" becomes 2, 2 and 5, and the shorter of the two lists sets the end.
  for (size_t i = 0; i < std::min(faces.size(), dice.size()); ++i) {
    dice[i]->SetSprite(Picture(faces[i] - '0'));
  }
  handText->SetTag(reward->tag);
  gemCountText->SetText(std::to_string(reward->reward));
}

void MagicRollInfoModal::Initialize() {
  // Without the new magic roll the last two outcomes are left out: of 10 hands, those with an
  // outcome above 8 hide. A hand without a configured reward hides as well.
  int known = int(hands.size()) - (CurrentUser().newMagicRollEnabled ? 0 : 2);
  for (auto& hand : hands) hand->Show(hand->outcome <= known ? RewardFor(hand->outcome) : nullptr);
}

}  // namespace game
