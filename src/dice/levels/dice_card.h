#pragma once

#include <string>

#include "engine/button.h"
#include "engine/image.h"
#include "engine/label.h"
#include "engine/particles.h"

namespace wire {
struct DiceData;
struct DiceInfo;
}  // namespace wire

namespace game {

using namespace engine;

// The width of a bar's filling: never a sliver, and a full one closes the frame.
float FillWidth(float fill, float fullWidth);

// As on the cards of the collection.
std::string NameOf(const wire::DiceInfo& info);

// A dice that has levels, and how far it is to the next one.
class DiceCard : public Component {
 public:
  // Whether the player can raise its level.
  bool SetDiceInfo(const wire::DiceInfo& info, bool infoBtnActive);
  void SetAsComingSoon();
  void OpenDiceInfo();
  void PlayUpgrade();

 private:
  bool SetDiceData(const wire::DiceData& data);
  void ShowBar(const std::string& words, float fill, bool isReady);

  Ref<Object> found, notFound, animation;
  Ref<Image> cardBase, dicePoster, fillerBar;
  Ref<Object> fillerBase;
  Ref<Label> count, diceName, cardLevel, notFoundText;
  Ref<Button> diceInfoBtn;
  Ref<Particles> upgradeEffect;
  std::string diceId_;

 public:
  static constexpr auto scene = Scene(
      Needs<&DiceCard::found>, Needs<&DiceCard::notFound>, Needs<&DiceCard::animation>,
      Needs<&DiceCard::cardBase>, Needs<&DiceCard::dicePoster>, Needs<&DiceCard::fillerBar>,
      Needs<&DiceCard::fillerBase>, Needs<&DiceCard::count>, Needs<&DiceCard::diceName>,
      Needs<&DiceCard::cardLevel>, Needs<&DiceCard::notFoundText>, Needs<&DiceCard::diceInfoBtn>,
      Needs<&DiceCard::upgradeEffect>, Tap<&DiceCard::OpenDiceInfo>);
};

}  // namespace game
