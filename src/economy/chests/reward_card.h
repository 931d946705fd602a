#pragma once

#include <string>

#include "engine/binding.h"
#include "engine/image.h"
#include "engine/label.h"

namespace wire {
struct ChestRewardData;
}

namespace game {

using namespace engine;

// A card out of a chest: what it is, its picture, and how much of it.
class RewardCard : public Component {
 public:
  void Show(const wire::ChestRewardData& reward);
  // Lies face down, where the layout has a back.
  void ShowBack(bool isShown);

 private:
  static std::string AmountOf(const wire::ChestRewardData& reward);
  void SetColor(const std::string& color);
  void ShowDice(const wire::ChestRewardData& reward);
  void ShowAmmo(const std::string& eventId);

  Ref<Image> card;  // takes the colour of the kind
  Ref<Object> back;
  Ref<Image> icon;
  Ref<Label> type, detail, count;

 public:
  static constexpr auto scene =
      Scene(Optional<&RewardCard::card>, Optional<&RewardCard::back>, Needs<&RewardCard::icon>,
            Needs<&RewardCard::type>, Needs<&RewardCard::detail>, Needs<&RewardCard::count>);
};

// None for a dice that is not known: what is shown stays.
Sprite DiceFace(const std::string& diceId);
// The picture that an event brings for its ammunition; without one, what is shown stays.
void ShowAmmoPicture(Image& picture, const std::string& bundleID);

}  // namespace game
