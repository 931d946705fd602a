/*
 * Fills the collection with one card for each configured dice and a last one for what is to come.
 * Initialize only settles the order and the count; OnUpdate then makes or refreshes the cards, a
 * few in each frame. An upgrade event refreshes its card at once through the same ShowCard.
 */
#include "dice/levels/collection_modal.h"

#include "account/config_manager.h"
#include "account/user_manager.h"
#include "economy/modals.h"
#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "wire/account/documents.h"

namespace game {
namespace {

const Components<CollectionModal> components;

constexpr int kCardsAFrame = 2;
constexpr const char* kComingSoon = "";

}  // namespace

void CollectionModal::OnCreated() {
  ListenWhileShown("dice-upgrade", this, &CollectionModal::ShowCard);
}

void CollectionModal::Initialize() {
  const auto& dices = The<ConfigManager>().GetDiceConfig().dices;
  order_.clear();
  int owned = 0;
  for (const wire::DiceInfo& dice : dices) {
    bool isOwned = CurrentUser().GetDiceDataById(dice.id).level > 0;
    // Owned dice go in at the front, so they end up in reverse: A, B, C with A and C owned becomes
    // C, A, B.
    order_.insert(isOwned ? order_.begin() : order_.end(), dice.id);
    owned += isOwned;
  }
  collectionCount->SetTag("CARD_COLLECTED",
                          {{"COUNT", std::to_string(owned) + "/" + std::to_string(dices.size())}});
  // Added after the count, which takes its total from the configuration and so leaves this card
  // out.
  order_.push_back(kComingSoon);
  shown_ = 0;
}

void CollectionModal::OnUpdate() {
  for (int i = 0; i < kCardsAFrame && shown_ < order_.size(); ++i, ++shown_) {
    const std::string& id = order_[shown_];
    // An event may have made the card before its turn, so its place is set here and not when it is
    // made.
    CardOf(id).Owner().SetSiblingIndex(int(shown_));
    ShowCard(id);
  }
}

DiceCard& CollectionModal::CardOf(const std::string& diceId) {
  Ref<DiceCard>& card = diceCards_[diceId];
  if (!card) card = Instantiate(diceCardPrefab, diceCardHolder.get()).Get<DiceCard>();
  return *card;
}

void CollectionModal::ShowCard(const std::string& diceId) {
  DiceCard& card = CardOf(diceId);
  if (diceId == kComingSoon) return card.SetAsComingSoon();
  card.SetDiceInfo(The<ConfigManager>().GetDiceInfoById(diceId), true);
}

void CollectionModal::OpenQuests() {
  Click();
  modals::OpenQuestModal();
}

}  // namespace game
