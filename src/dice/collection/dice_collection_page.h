#pragma once

#include <string>
#include <vector>

#include "dice/collection/new_dice_card.h"
#include "engine/scroll_view.h"

namespace game {

// The dice of one kind. They come a few in each frame, so that a hundred open without a pause.
class DiceCollectionPage : public Component {
 public:
  void Show(NewDiceInfoType type);
  void SetupCards();
  int DiceCount() const { return int(sortedList_.size()); }

  void OnCreated() override;
  void OnUpdate() override;

 private:
  void ShowCard(size_t place);
  void OnCrafted(const EventDataCraftDice& answer);

  Ref<ScrollView> scroll;
  Ref<Object> diceCardHolder;
  Template diceCardPrefab;
  NewDiceInfoType type_ = NewDiceInfoType::Basic;
  std::vector<Ref<NewDiceCard>> cards_;
  std::vector<std::string> sortedList_;
  size_t filled_ = 0;

 public:
  static constexpr auto scene =
      Scene(Needs<&DiceCollectionPage::scroll>, Needs<&DiceCollectionPage::diceCardHolder>,
            Needs<&DiceCollectionPage::diceCardPrefab>);
};

}  // namespace game
