#pragma once

#include <string>
#include <vector>

#include "dice/new_dice_info_type.h"
#include "engine/scroll_view.h"
#include "foundation/event_payloads.h"
#include "foundation/locale.h"
#include "foundation/widgets/count_handler.h"
#include "lobby/table_item.h"

namespace game {

// One dice of the collection, as far as the player has it.
class NewDiceCard : public Component {
 public:
  void SetNewDiceInfo(const std::string& id, NewDiceInfoType type);
  void OpenDiceInfo();

  void OnCreated() override;

 private:
  void ShowBasic();
  void ShowCraft();
  void OnCollected(const EventDataCollectDice& answer);

  Ref<Image> card, dicePoster, fillerBar;
  Ref<Locale> diceName;
  Ref<Label> count, notFoundText;
  Ref<Object> progress, checkMark, anim, newBanner, lockIcon;

  std::string diceId_;
  NewDiceInfoType diceType_ = NewDiceInfoType::Basic;

 public:
  static constexpr auto scene = Scene(
      Needs<&NewDiceCard::card>, Needs<&NewDiceCard::dicePoster>, Needs<&NewDiceCard::fillerBar>,
      Needs<&NewDiceCard::diceName>, Needs<&NewDiceCard::count>, Needs<&NewDiceCard::notFoundText>,
      Needs<&NewDiceCard::progress>, Needs<&NewDiceCard::checkMark>, Needs<&NewDiceCard::anim>,
      Needs<&NewDiceCard::newBanner>, Needs<&NewDiceCard::lockIcon>,
      Tap<&NewDiceCard::OpenDiceInfo>);
};

// The dice of one kind. They come a few in each frame, so that a hundred open without a pause.
class DiceCollectionPage : public Component {
 public:
  void Show(NewDiceInfoType type);
  void SetupCards();

  void OnCreated() override;
  void OnUpdate() override;

 private:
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

// The dice collection, a page of the lobby: the dice in use above, and all others by kind.
class DiceCollectionLayer : public TableItem {
 public:
  void Initialize() override;
  void OnClickPage(int page);
  void OnClickUseBasicDice();
  void OnClickInfo();

  void OnCreated() override;

 private:
  void ShowPage(int page);
  void ShowActiveDice();
  void DiceNotifUpdate();
  // Points at the first dice with a prize, until it is collected.
  void ShowTutorial();
  void UseDiceAckEvent(const EventDataUseDice& answer);
  void CraftDiceAckEvent(const EventDataCraftDice& answer);

  Ref<Image> activeDice;
  Ref<Locale> activeDiceName;
  Ref<Object> useBasic, specialTab, tutorialHand;
  std::vector<Ref<Object>> tabsOn, tabsOff;
  std::vector<Ref<DiceCollectionPage>> pages;
  std::vector<Ref<CountHandler>> readyNotif;

 public:
  static constexpr auto scene =
      Scene(Extends<TableItem>, Needs<&DiceCollectionLayer::activeDice>,
            Needs<&DiceCollectionLayer::activeDiceName>, Needs<&DiceCollectionLayer::useBasic>,
            Needs<&DiceCollectionLayer::specialTab>, Needs<&DiceCollectionLayer::tutorialHand>,
            Needs<&DiceCollectionLayer::tabsOn>, Needs<&DiceCollectionLayer::tabsOff>,
            Needs<&DiceCollectionLayer::pages>, Needs<&DiceCollectionLayer::readyNotif>,
            Tap<&DiceCollectionLayer::OnClickPage>, Tap<&DiceCollectionLayer::OnClickUseBasicDice>,
            Tap<&DiceCollectionLayer::OnClickInfo>);
};

}  // namespace game
