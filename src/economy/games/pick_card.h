#pragma once

#include <functional>

#include "engine/binding.h"
#include "engine/image.h"
#include "engine/label.h"
#include "wire/common.h"

namespace game {

using namespace engine;

// A card that lies face down until it is turned: how it looks and how it moves.
class PickCard : public Component {
 public:
  std::function<void()> onPick;

  void SetCardInfo(int quantity, wire::GameCurrencyType type);
  wire::GameCurrencyType Type() const { return type_; }
  // Flies to its place, face down.
  void Deal(float delay, bool isPaid);
  // Changes places with the card in the middle, which may be itself, and lies in front of all.
  void ComeForward(PickCard& middle);
  void Turn(bool isPicked);
  // Leaves the light to another card.
  void StepBack();
  bool IsOpen() const { return isOpen_; }
  void OnClick() { onPick(); }

  void OnCreated() override { home_ = {Owner().LocalPosition(), Owner().Rotation()}; }

 private:
  struct Place {
    Vec2 position;
    float turn = 0;
  };

  Ref<Object> face, back, glow;
  Ref<Image> backPicture, picture;
  Ref<Label> rewardType, amount;
  wire::GameCurrencyType type_{};
  Place home_, place_;
  bool isOpen_ = false;

 public:
  static constexpr auto scene =
      Scene(Calls<&PickCard::onPick>, Needs<&PickCard::face>, Needs<&PickCard::back>,
            Needs<&PickCard::glow>, Needs<&PickCard::backPicture>, Needs<&PickCard::picture>,
            Needs<&PickCard::rewardType>, Needs<&PickCard::amount>, Tap<&PickCard::OnClick>);
};

}  // namespace game
