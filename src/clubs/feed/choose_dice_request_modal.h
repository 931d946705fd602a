#pragma once

#include "dice/collection/dice_collection_layer.h"
#include "foundation/base_modal.h"

namespace game {

// The player's dice, to ask the club for a face of one.
class ChooseDiceRequestModal : public BaseModal {
 public:
  void Initialize();

  void OnCreated() override;

 private:
  void RequestDice() { CloseModal(); }

  Ref<DiceCollectionPage> diceCollectionPage;

 public:
  static constexpr auto scene =
      Scene(Extends<BaseModal>, Needs<&ChooseDiceRequestModal::diceCollectionPage>);
};

}  // namespace game
