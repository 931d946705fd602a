#pragma once

#include <vector>

#include "engine/label.h"
#include "foundation/widgets/count_handler.h"
#include "lobby/table_item.h"

namespace game {

// A free game of the rewards page: how often it can be played now, or when it can again.
class RewardsPageCard : public Component {
 public:
  void SetNotifActive(int count);
  void SetNotifInactive();
  void OnClick();

  void OnUpdate() override;

  int cardType = 0;  // a RewardsCardType

 private:
  Ref<Object> collectBtn, countdown;
  Ref<Label> countdownText, infoText;
  Ref<CountHandler> badge;

 public:
  static constexpr auto scene =
      Scene(Needs<&RewardsPageCard::collectBtn>, Needs<&RewardsPageCard::countdown>,
            Needs<&RewardsPageCard::countdownText>, Needs<&RewardsPageCard::infoText>,
            Needs<&RewardsPageCard::badge>, Setting<&RewardsPageCard::cardType>,
            Tap<&RewardsPageCard::OnClick>);
};

// The lobby's page of free games: magic roll, magic pick and the cinema.
class RewardsPage : public TableItem {
 public:
  void Initialize() override { ShowCards(); }

  void OnCreated() override;

 private:
  void ShowCards();

  Ref<Object> active, locked;
  std::vector<Ref<RewardsPageCard>> cards;

 public:
  static constexpr auto scene = Scene(Extends<TableItem>, Needs<&RewardsPage::active>,
                                      Needs<&RewardsPage::locked>, Needs<&RewardsPage::cards>);
};

}  // namespace game
