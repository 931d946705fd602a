#pragma once

#include <memory>
#include <vector>

#include "dice/collection/dice_collection_page.h"
#include "engine/button.h"
#include "foundation/widgets/count_handler.h"
#include "lobby/table_item.h"

namespace game {

// The dice collection, a page of the lobby: the dice in use above, and all others by kind.
class DiceCollectionLayer : public TableItem {
 public:
  void Initialize() override;
  // 0 is for basic dice, 1 for those to craft and 2 for special ones.
  void OnClickPage(int page);
  void OnClickUseBasicDice();
  void OnClickInfo();
  // The older dice, whose levels make undo cheaper.
  void OnClickLevels();

  void OnCreated() override;
  void OnDisabled() override;

 private:
  void SlideTo(int page);
  void ShowTabs(int page);
  void ShowActiveDice();
  void DiceNotifUpdate();
  void UseDiceAckEvent(const EventDataUseDice& answer);
  void CraftDiceAckEvent(const EventDataCraftDice& answer);

  // --- The first dice: its last face arrives, and then the player opens it ---
  void CheckTutorial();
  void ShowTutorialDice(bool isWhole);
  // Once a face that the server gave has been shown.
  void PointAtDice(bool shown);
  void HideTutorial();

  Ref<Image> activeDice;
  Ref<Locale> activeDiceName;
  Ref<Button> useBasic;
  Ref<Object> twoBtnView, threeBtnView, genericInfo, pageContainer;
  Ref<Label> genericText;
  // The tabs of the view for two, then those of the view for three.
  std::vector<Ref<Object>> tabsOn, tabsOff;
  std::vector<Ref<CountHandler>> readyNotif;
  std::vector<Ref<DiceCollectionPage>> pages;
  Ref<Object> tutorialObj, tutorialArrowPointer;
  Ref<NewDiceCard> tutorialDiceCard;
  std::shared_ptr<void> pause_;  // of all popups, as long as the tutorial runs

 public:
  static constexpr auto scene =
      Scene(Extends<TableItem>, Needs<&DiceCollectionLayer::activeDice>,
            Needs<&DiceCollectionLayer::activeDiceName>, Needs<&DiceCollectionLayer::useBasic>,
            Needs<&DiceCollectionLayer::twoBtnView>, Needs<&DiceCollectionLayer::threeBtnView>,
            Needs<&DiceCollectionLayer::genericInfo>, Needs<&DiceCollectionLayer::genericText>,
            Needs<&DiceCollectionLayer::pageContainer>, Needs<&DiceCollectionLayer::tabsOn>,
            Needs<&DiceCollectionLayer::tabsOff>, Needs<&DiceCollectionLayer::readyNotif>,
            Needs<&DiceCollectionLayer::pages>, Needs<&DiceCollectionLayer::tutorialObj>,
            Needs<&DiceCollectionLayer::tutorialArrowPointer>,
            Needs<&DiceCollectionLayer::tutorialDiceCard>, Tap<&DiceCollectionLayer::OnClickPage>,
            Tap<&DiceCollectionLayer::OnClickUseBasicDice>, Tap<&DiceCollectionLayer::OnClickInfo>,
            Tap<&DiceCollectionLayer::OnClickLevels>);
};

}  // namespace game
