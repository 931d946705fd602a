#pragma once

#include <string>

#include "account/new_dice_info_type.h"
#include "engine/image.h"
#include "foundation/event_payloads.h"
#include "foundation/locale.h"

namespace game {

// One dice of the collection, as far as the player has it.
class NewDiceCard : public Component {
 public:
  // In the tutorial one face is still on its way, and taps do nothing.
  void SetNewDiceInfo(const std::string& id, NewDiceInfoType type, bool isTutorial = false);
  // Whether the card opens its dice as the tutorial's next step.
  void SetTutorial(bool isTutorial) { isTutorial_ = isTutorial; }
  void OpenDiceInfo();

  void OnCreated() override;
  void OnDisabled() override;

 private:
  void ShowBasic();
  void ShowLocked();
  void ShowCraft();
  // It has a prize, or can be made: the card is golden, and its dice trembles now and then.
  void ShowReady(bool isReady);
  void OnCollected(const EventDataCollectDice& answer);
  void OnFacesChanged(const std::string& diceId);

  Ref<Image> card, dicePoster, fillerBar;
  Ref<Locale> diceName;
  Ref<Label> count, notFoundText;
  Ref<Object> progress, checkMark, anim, newBanner, lockIcon;

  std::string diceId_;
  NewDiceInfoType diceType_ = NewDiceInfoType::Basic;
  bool isTutorial_ = false;
  bool blockClickOp_ = false;

 public:
  static constexpr auto scene = Scene(
      Needs<&NewDiceCard::card>, Needs<&NewDiceCard::dicePoster>, Needs<&NewDiceCard::fillerBar>,
      Needs<&NewDiceCard::diceName>, Needs<&NewDiceCard::count>, Needs<&NewDiceCard::notFoundText>,
      Needs<&NewDiceCard::progress>, Needs<&NewDiceCard::checkMark>, Needs<&NewDiceCard::anim>,
      Needs<&NewDiceCard::newBanner>, Needs<&NewDiceCard::lockIcon>,
      Tap<&NewDiceCard::OpenDiceInfo>);
};

}  // namespace game
