#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/animator.h"
#include "engine/binding.h"
#include "engine/image.h"
#include "foundation/fps_boost.h"

namespace engine {
class Bundle;
}

namespace game {

using namespace engine;

enum class DiceState { None, Rolling, Undoing, Animating };

// One die of a seat. A roll takes 0.7 seconds; its value can come before, while it rolls or after.
// A special one can have an animated object of its own, which shows the value once it has landed.
class Dice : public Component {
 public:
  static constexpr float ROLL_DUR = 0.7f;

  std::function<void()> onResult;  // it lies still and shows a value
  std::function<void()> onLook;    // its own faces have come

  // 0 when the value follows by SetDice. Gives the time that the roll takes.
  float RollDice(int showNum);
  void SetDice(int num);
  // Shows a value at once, without telling anybody.
  void SetLastDice(int num);
  void SetBlankDice();
  // Ends a roll where it is.
  void Stop();
  void SetDiceState(DiceState state) { state_ = state; }
  bool IsUndoing() const { return state_ == DiceState::Undoing; }

  void GrayOut();
  void WhiteOut();
  bool IsNonGrayNShowing(int num) const { return rollEndNum_ == num && !grey_; }
  bool HasValidEndNum() const { return rollEndNum_ > 0; }

  // The faces that the player chose; none or "0" are the usual ones.
  void LoadDice(const std::string& diceId);
  Sprite Face(int num) const;

  void OnCreated() override;
  void OnEnabled() override;
  void OnUpdate() override;

 private:
  void Show(const Sprite& sprite) { face->SetSprite(sprite); }
  void Colour();
  void Land();
  void Tell();

  // --- The animated object ---
  void LoadDiceAnimation(const Bundle& bundle);
  void DropAnimation();
  // Makes it ready for a roll, out of sight.
  void AnimateReady();
  void AnimateRoll();
  // Shows the value that lies there, used or not.
  void AnimateNumber();
  void ShowAnimation(bool shown) { face->SetEnabled(!shown); }

  Ref<Image> face, shadow;
  Ref<FPSBoost> boost;
  Ref<Object> diceAnimatorObject;
  Ref<Animator> animator_;
  std::string diceId_;
  std::vector<Sprite> faces_, rollFrames_;  // of the player's own die, if any
  DiceState state_ = DiceState::None;
  float stateTime_ = 0;
  int rollEndNum_ = 0;
  int firstFrame_ = 0;  // so that two dice do not roll alike
  float height_ = 0.4f;
  bool grey_ = false;

 public:
  static constexpr auto scene = Scene(Needs<&Dice::face>, Optional<&Dice::shadow>,
                                      Needs<&Dice::boost>, Optional<&Dice::diceAnimatorObject>);
};

}  // namespace game
