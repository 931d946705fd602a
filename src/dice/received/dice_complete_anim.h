#pragma once

#include <string>

#include "engine/image.h"
#include "foundation/event_payloads.h"
#include "foundation/locale.h"

namespace game {

// Plays over the lobby when a face from the club has completed a dice: what that pays, and the dice
// on its way to the others.
class DiceCompleteAnim : public Component {
 public:
  // Lets the animation wait for its turn.
  void ShowDiceComplete(const EventDataDiceComplete& dices);
  void ShowDiceCompleteAnim(const std::string& diceId, int clubPoints);

  void OnCreated() override;

 private:
  void ShowReward(Object& reward, float x);
  void FlyToCollection();

  Ref<Object> background, dice, coins, gems, cp;
  Ref<Label> coinCount, gemCount, cpCount;
  Ref<Image> diceImage;
  Ref<Locale> diceName;

 public:
  static constexpr auto scene =
      Scene(Needs<&DiceCompleteAnim::background>, Needs<&DiceCompleteAnim::dice>,
            Needs<&DiceCompleteAnim::coins>, Needs<&DiceCompleteAnim::gems>,
            Needs<&DiceCompleteAnim::cp>, Needs<&DiceCompleteAnim::coinCount>,
            Needs<&DiceCompleteAnim::gemCount>, Needs<&DiceCompleteAnim::cpCount>,
            Needs<&DiceCompleteAnim::diceImage>, Needs<&DiceCompleteAnim::diceName>);
};

}  // namespace game
