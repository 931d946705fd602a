#pragma once

#include <cstdint>

#include "engine/binding.h"
#include "engine/image.h"
#include "engine/label.h"

namespace game {

using namespace engine;

// Lists what a reward can hold: a row for each kind, with its range.
class RewardInfoPopUp : public Component {
 public:
  // Kinds of 0 have no row; club points need a club, and ammunition an event.
  void Initialize(int64_t coinMax, int64_t coinMin, int gemMax, int gemMin, int diceMax,
                  int diceMin, int cp, int ammo);

 private:
  // The number of rows that it shows: one or none.
  static int ShowRange(Object& row, Label& value, int64_t most, int64_t least);
  static int ShowAmount(Object& row, Label& value, int amount);

  Ref<Object> coinContainer, gemContainer, diceContainer, cpContainer, ammoContainer;
  Ref<Label> coinVal, gemVal, diceVal, cpVal, ammoVal;
  Ref<Image> ammoImg;
  Ref<Object> container;

 public:
  static constexpr auto scene =
      Scene(Needs<&RewardInfoPopUp::coinContainer>, Needs<&RewardInfoPopUp::gemContainer>,
            Needs<&RewardInfoPopUp::diceContainer>, Needs<&RewardInfoPopUp::cpContainer>,
            Needs<&RewardInfoPopUp::ammoContainer>, Needs<&RewardInfoPopUp::coinVal>,
            Needs<&RewardInfoPopUp::gemVal>, Needs<&RewardInfoPopUp::diceVal>,
            Needs<&RewardInfoPopUp::cpVal>, Needs<&RewardInfoPopUp::ammoVal>,
            Needs<&RewardInfoPopUp::ammoImg>, Needs<&RewardInfoPopUp::container>);
};

}  // namespace game
