#pragma once

#include <string>

#include "dice/dice_picture.h"
#include "foundation/event_payloads.h"
#include "foundation/locale.h"

namespace game {

// One dice that can be made from a basic one.
class CraftDiceCard : public Component {
 public:
  void SetupCards(const std::string& baseDiceId, const std::string& craftDiceId, int count);
  void OnClickStart();
  // Asks for the list of what it pays.
  void OnClickGiftIcon();

  void OnCreated() override;
  void OnDisabled() override;

 private:
  void CraftDiceAckEvent(const EventDataCraftDice& answer);

  Ref<Image> basicDice, craftDice, button;
  Ref<Label> count, copy;
  Ref<Locale> diceName;
  Ref<Object> spinnerStart, rewards;

  std::string basicDiceID_, craftDiceID_;
  int countRequired_ = 0;

 public:
  static constexpr auto scene =
      Scene(Needs<&CraftDiceCard::basicDice>, Needs<&CraftDiceCard::craftDice>,
            Needs<&CraftDiceCard::button>, Needs<&CraftDiceCard::count>,
            Needs<&CraftDiceCard::copy>, Needs<&CraftDiceCard::diceName>,
            Needs<&CraftDiceCard::spinnerStart>, Needs<&CraftDiceCard::rewards>,
            Tap<&CraftDiceCard::OnClickStart>, Tap<&CraftDiceCard::OnClickGiftIcon>);
};

// All that can still be made from a basic dice.
class CraftList : public Component {
 public:
  void Show(const std::string& baseDiceId);

 private:
  Ref<Object> scrollContent, crafted_info;
  Template craftCardPrefab;

 public:
  static constexpr auto scene =
      Scene(Needs<&CraftList::scrollContent>, Needs<&CraftList::crafted_info>,
            Needs<&CraftList::craftCardPrefab>);
};

}  // namespace game
