#pragma once

#include <string>
#include <vector>

#include "engine/image.h"
#include "engine/label.h"
#include "engine/particles.h"
#include "foundation/any_lang_support.h"
#include "foundation/base_modal.h"
#include "foundation/event_payloads.h"
#include "social/avatar_picture.h"

namespace wire {
struct MagicRollReward;
}  // namespace wire

namespace game {

// Three dice, thrown one by one with rolls that friends have sent. What they show together pays
// gems.
class MagicRollLayer : public BaseModal {
 public:
  void Initialize();
  void UseMagicRoll();
  void SendAndGetRoll();
  void CollectClick();
  void ShowInfoPopup();

  void OnCreated() override;

 private:
  void UpdateUI();
  void ShowSender();
  void ShowDice(bool allOpen);
  void OnMagicRollAck(const EventDataMagicRollAck& answer);
  void DiceRollAnim();
  void DiceRolled();
  void RewardAnim();
  void OnReceiveMagicRoll();
  void SendClicked(const std::string& fbid);

  Ref<Object> diceRollLayer, rewardLayer, senderInfo, rollDiceCta, closeBtn;
  Ref<Label> noDiceText, countText, handType, gemWonText;
  Ref<Image> fillBar;
  Ref<AnyLangSupport> senderName;
  Ref<AvatarPicture> senderAvatar;
  std::vector<Ref<Image>> magicRollDices;
  Ref<Particles> gemParticleEffect;

  std::vector<int> faces_;  // of the set that is shown
  int gemsWon_ = 0;
  bool isAnimating_ = false;
  int rolling_ = -1;  // the die in the air
  int facesShown_ = 0;

 public:
  static constexpr auto scene =
      Scene(Extends<BaseModal>, Needs<&MagicRollLayer::diceRollLayer>,
            Needs<&MagicRollLayer::rewardLayer>, Needs<&MagicRollLayer::senderInfo>,
            Needs<&MagicRollLayer::rollDiceCta>, Needs<&MagicRollLayer::closeBtn>,
            Needs<&MagicRollLayer::noDiceText>, Needs<&MagicRollLayer::countText>,
            Needs<&MagicRollLayer::handType>, Needs<&MagicRollLayer::gemWonText>,
            Needs<&MagicRollLayer::fillBar>, Needs<&MagicRollLayer::senderName>,
            Needs<&MagicRollLayer::senderAvatar>, Needs<&MagicRollLayer::magicRollDices>,
            Needs<&MagicRollLayer::gemParticleEffect>, Tap<&MagicRollLayer::UseMagicRoll>,
            Tap<&MagicRollLayer::SendAndGetRoll>, Tap<&MagicRollLayer::CollectClick>,
            Tap<&MagicRollLayer::ShowInfoPopup>);
};

// One outcome of the magic roll, with dice that show it.
class MagicRollHand : public Component {
 public:
  // Hides itself when nobody pays for it.
  void Show(const wire::MagicRollReward* reward);

  int outcome = 0;  // as the server counts them

 private:
  std::string faces;  // "225"
  Sprite backdrop;    // in place of the usual one
  Ref<Image> card;
  std::vector<Ref<Image>> dice;
  Ref<Label> handText, gemCountText;

 public:
  static constexpr auto scene = Scene(
      Setting<&MagicRollHand::outcome>, Setting<&MagicRollHand::faces>,
      Setting<&MagicRollHand::backdrop>, Needs<&MagicRollHand::card>, Needs<&MagicRollHand::dice>,
      Needs<&MagicRollHand::handText>, Needs<&MagicRollHand::gemCountText>);
};

// What the magic roll pays.
class MagicRollInfoModal : public BaseModal {
 public:
  void Initialize();

 private:
  std::vector<Ref<MagicRollHand>> hands;

 public:
  static constexpr auto scene = Scene(Extends<BaseModal>, Needs<&MagicRollInfoModal::hands>);
};

}  // namespace game
