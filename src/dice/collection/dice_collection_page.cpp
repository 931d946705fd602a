/*
 * Fills one page with the cards of one kind. SetupCards settles the order and rewinds filled_;
 * OnUpdate then fills a few cards in each frame until the list is done. Cards are kept and reused,
 * so a refresh rebinds them in place and creates new ones only when the list has grown.
 */
#include "dice/collection/dice_collection_page.h"

#include "account/config_manager.h"
#include "dice/collection/dice_order.h"
#include "engine/component_type.h"
#include "engine/tween.h"
#include "foundation/event_manager.h"

namespace game {
namespace {

const Components<DiceCollectionPage> components;

constexpr size_t kCardsAFrame = 2;

}  // namespace

void DiceCollectionPage::OnCreated() {
  ListenWhileShown("craft-dice-ack", this, &DiceCollectionPage::OnCrafted);
  ListenWhileShown("update_dice_collection_ui", this, &DiceCollectionPage::SetupCards);
  ListenWhileShown("user-get", this, &DiceCollectionPage::SetupCards);
  ListenWhileShown("back-from-chest-box", this, &DiceCollectionPage::SetupCards);
}

void DiceCollectionPage::Show(NewDiceInfoType type) {
  type_ = type;
  SetupCards();
  // Going back to the start belongs to Show alone; a plain refresh keeps the player's place.
  scroll->SetNormalisedPosition({0, 1});
}

void DiceCollectionPage::SetupCards() {
  UserData& user = CurrentUser();
  sortedList_ = SortedDice(The<ConfigManager>().GetDiceCollectionConfig(), user, type_);
  if (type_ == NewDiceInfoType::Basic) {
    // The order is shared through the user: the layer picks its tutorial dice from it, and locked
    // cards count the dice before them.
    user.sortedBasicDiceIds = {};
    for (const std::string& id : sortedList_) user.sortedBasicDiceIds.push_back(id);
  }
  for (size_t i = sortedList_.size(); i < cards_.size(); ++i) cards_[i]->Owner().SetActive(false);
  filled_ = 0;
}

void DiceCollectionPage::OnUpdate() {
  for (size_t i = 0; i < kCardsAFrame && filled_ < sortedList_.size(); ++i) ShowCard(filled_++);
}

void DiceCollectionPage::ShowCard(size_t place) {
  // Places are filled in turn from 0 and cards are never removed, so a place is at most one past
  // the last card.
  bool isNew = place == cards_.size();
  if (isNew) {
    cards_.push_back(Instantiate(diceCardPrefab, diceCardHolder.get()).Get<NewDiceCard>());
  }
  Object& card = cards_[place]->Owner();
  card.SetActive(true);
  cards_[place]->SetNewDiceInfo(sortedList_[place], type_);
  if (isNew) PunchScale(card, {0.05f, 0.05f}, 0.1f);
}

void DiceCollectionPage::OnCrafted(const EventDataCraftDice& answer) {
  if (answer.errorCode != 0) return;
  // Marked before the list is sorted, since the mark moves a made dice ahead of the others.
  SetNewDice(answer.craftDiceID, true);
  Show(type_);
}

}  // namespace game
