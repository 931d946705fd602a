/*
 * Lets the player pick a gift for one player or for all others, then pays for it and sends it.
 * Initialize settles the target and the switch, fills the cards and shows the receivers. Receivers
 * works the list out afresh from the active players, the switch and targetIndex_ each time, so
 * display, price and sending follow who is there at that moment. A card's tap ends in OpenGift,
 * which checks the stock before anything is sent.
 */
#include "play/gifts/gift_modal.h"

#include <algorithm>

#include "account/config_manager.h"
#include "account/user_manager.h"
#include "economy/modals.h"
#include "economy/store_type.h"
#include "engine/component_type.h"
#include "engine/tween.h"
#include "foundation/event_manager.h"
#include "foundation/number_formatter.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "rules/player_data.h"
#include "table/game_manager.h"
#include "wire/table/table_chat.h"

namespace game {
namespace {

const Components<GiftModal> components;

constexpr int kGems = 2;
constexpr float kHeight = 890, kHeightForOne = 776;  // for one there is no switch at the bottom

// Nobody gives away their stake, which is taken when the game begins.
int64_t CoinsToGive() {
  const GameManager& games = The<GameManager>();
  bool isWaiting = games.gameState == wire::GameState::Matching;
  int64_t stake = isWaiting ? games.gameConfiguration->roomCost : 0;
  // While matching, 500 gold with a stake of 200 leaves 300 to give; 100 gold leaves 0 and not
  // -100.
  return std::max(CurrentUser().gold - stake, int64_t{0});
}

}  // namespace

void GiftModal::OnCreated() {
  ListenWhileShown("gold-update", this, &GiftModal::ShowStocks);
  ListenWhileShown("gems-update", this, &GiftModal::ShowStocks);
  ListenWhileShown("hud-update", this, &GiftModal::ShowStocks);
}

void GiftModal::Initialize(int targetIndex) {
  Players others = Others();
  bool isOwnSeat = targetIndex == The<GameManager>().gameData->GetSelfIndex();
  // From the player's own seat the first of the others becomes the target, so there is somebody to
  // fall back on when the switch is turned off.
  targetIndex_ = isOwnSeat && !others.empty() ? others[0]->index : targetIndex;
  sendAll->SetActive(others.size() > 1);
  container->SetSize({container->Size().x, others.size() > 1 ? kHeight : kHeightForOne});
  sendAllText->SetTag("GIFT_SEND_ALL", {{"COUNT", std::to_string(others.size())}});
  // Has to be set before ShowReceivers, which reads it.
  sendAllToggle->SetWithoutNotice(isOwnSeat && others.size() > 1);
  ShowStocks();
  FillCards();
  // After FillCards, because SetGiftInfo prices each card for one player and this sets the price
  // for the real number.
  ShowReceivers();
}

// --- Who gets it ---

GiftModal::Players GiftModal::Others() {
  GameManager& games = The<GameManager>();
  Players others = games.GetActivePlayers();
  std::erase_if(others, [self = games.gameData->GetSelfIndex()](const rules::PlayerData* player) {
    return player->index == self;
  });
  return others;
}

GiftModal::Players GiftModal::Receivers() const {
  Players chosen = Others();
  // With the switch off at most one remains, and none if the target is no longer active.
  if (!sendAllToggle->IsOn()) {
    std::erase_if(chosen, [this](auto* player) { return player->index != targetIndex_; });
  }
  return chosen;
}

void GiftModal::OnSendAllToggle(bool) { ShowReceivers(); }

void GiftModal::ShowReceivers() {
  // The partition below is stable: with target 2, players 0, 2, 3 become 2, 0, 3.
  Players chosen = Receivers();
  // The one who was chosen stays in the middle.
  std::ranges::stable_partition(chosen, [this](auto* p) { return p->index == targetIndex_; });
  for (size_t i = 0; i < receivers.size(); ++i) {
    receivers[i]->Owner().SetActive(i < chosen.size());
    if (i < chosen.size()) receivers[i]->Show(*chosen[i]);
  }
  pawns->SetActive(chosen.size() == 1);
  if (chosen.size() == 1) {
    heading->SetTag("GIFT_FOR", {{"NAME", chosen[0]->name}});
  } else {
    heading->SetTag("GIFT_FOR_ALL");
  }
  // With nobody left the cards still show the price for one instead of 0.
  for (auto& [name, card] : giftCards_) card->UpdateCost(std::max(1, int(chosen.size())));
}

// --- What there is ---

void GiftModal::ShowStocks() {
  goldText->SetText(NumberFormatter::ToSimpleK(double(CoinsToGive())));
  gemsText->SetText(NumberFormatter::ToSimpleK(double(CurrentUser().gems)));
}

void GiftModal::FillCards() {
  std::vector<std::pair<std::string, wire::Gift>> gifts;
  for (const auto& [id, gift] : The<ConfigManager>().GetGiftConfig().gifts) {
    // Entries without a gift are skipped; the rest are copied so they can be sorted by their
    // order.
    if (gift) gifts.emplace_back(id, *gift);
  }
  std::ranges::stable_sort(gifts, {}, [](const auto& entry) { return entry.second.order; });
  for (const auto& [id, gift] : gifts) {
    // Cards are found by name, so filling again reuses them, while the tap passes on the id. The
    // id is copied into the function because the list ends with this method.
    GiftCard& card = GetGiftCard(gift.name);
    card.SetGiftInfo(gift);
    card.onOpen = [this, id = id] { OpenGift(id); };
  }
}

GiftCard& GiftModal::GetGiftCard(const std::string& giftName) {
  // Looking it up already adds an empty entry, so the size below counts the new card: the first
  // waits 0.04 seconds, the second 0.08.
  Ref<GiftCard>& card = giftCards_[giftName];
  if (!card) {
    card = Instantiate(giftCardPrefab, giftCardHolder.get()).Get<GiftCard>();
    // One shortly after the other.
    PunchScale(card->Owner(), {0.05f, 0.05f}, 0.1f).SetDelay(0.04f * float(giftCards_.size()));
  }
  return *card;
}

// --- Giving ---

// The price is taken here at once. The server takes the same, unless somebody is just leaving.
void GiftModal::OpenGift(const std::string& giftId) {
  Players chosen = Receivers();
  if (chosen.empty()) return CloseModal();  // they have left
  const wire::Gift& gift = The<ConfigManager>().GetGiftById(giftId);
  UserData& player = CurrentUser();
  bool isForGems = gift.costType == kGems;
  // Widened before multiplying: a cost of 250 for three players is 750, and large products do not
  // overflow.
  int64_t price = int64_t{gift.cost} * int64_t(chosen.size());
  // Gems count in full, coins only beyond the stake.
  if ((isForGems ? player.gems : CoinsToGive()) < price) {
    return modals::OpenStoreModal(isForGems ? StoreType::Gem : StoreType::Gold, -1, false);
  }
  // Before the modal closes, since SendGift still reads the switch.
  SendGift(giftId, chosen);
  CloseModal();
  isForGems ? player.UpdateGem(-price) : player.UpdateGold(-price);
  The<UserManager>().Renew();
  Raise(isForGems ? "gems-update" : "gold-update");
}

void GiftModal::SendGift(const std::string& giftId, const Players& chosen) {
  GameManager& games = The<GameManager>();
  int self = games.gameData->GetSelfIndex();
  // The board gets one gift per receiver, whereas the message below goes out once and covers them
  // all through sendAll.
  for (const rules::PlayerData* player : chosen) games.Board().NewGift(giftId, self, player->index);
  YRPlayerPrefs::SetBool(Prefs::SentFirstGift, true);
  games.Send("GM", wire::GiftPayload{.receiver = targetIndex_,
                                     .sender = self,
                                     .giftId = giftId,
                                     .sendAll = sendAllToggle->IsOn()});
}

}  // namespace game
