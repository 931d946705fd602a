/*
 * Fills three dialogs that sell packages. The two store dialogs turn a store type into a lit tab
 * and a catalogue, then put that catalogue's options on a shelf, whose purchase callback closes
 * the dialog. StoreModalNew also remembers which big bet it was opened for, and uses that memory
 * to refill itself when the bets change, to return from the gem tab and to run its countdown.
 * ClubOfferInfoModal describes one club offer and keeps its package id from Initialize until the
 * buy tap.
 */
#include "economy/store/store_modals.h"

#include <algorithm>

#include "account/config_manager.h"
#include "account/user_data.h"
#include "economy/store/store_prices.h"
#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "foundation/locale_manager.h"
#include "foundation/yr_time.h"
#include "wire/competitions/big_bet.h"

namespace game {
namespace {

const Components<StoreModal, StoreModalNew, ClubOfferInfoModal> components;

constexpr size_t kShown = 2;

const char* CatalogueOf(StoreType type) {
  switch (type) {
    case StoreType::Gem:
      return "gem_store";
    case StoreType::Boost:
      return "boost_store";
    case StoreType::BigBet:
      return "big_bet_store";
    default:
      return "gold_store";
  }
}

// The two lists run in parallel: entry i of both belongs to the same tab, so off needs at least as
// many entries as on. A selected value of -1 matches no tab and leaves them all in their off look.
void SelectTab(std::vector<Ref<Object>>& on, std::vector<Ref<Object>>& off, int selected) {
  for (int i = 0; i < int(on.size()); ++i) {
    on[i]->SetActive(i == selected);
    off[i]->SetActive(i != selected);
  }
}

// Tabs follow the enum from Gem on: Gem (1) gives 0, Gold (2) gives 1, Boost (3) gives 2. BigBet
// (7) would land at 6, so it shares the coin tab.
int TabOf(StoreType type) {
  return type == StoreType::BigBet ? 1 : int(type) - int(StoreType::Gem);
}

}  // namespace

// --- StoreModal ---

void StoreModal::OnCreated() {
  shelf->onBought = [this] { CloseModal(false); };
}

void StoreModal::Initialize(StoreType storeType) {
  SelectTab(tabsOn, tabsOff, storeType == StoreType::BigBet ? -1 : TabOf(storeType));
  shelf->Clear();
  // A big bet shows the ordinary coin catalogue here, but the shelf is still given BigBet as the
  // kind of card.
  const char* catalogue = storeType == StoreType::BigBet ? "gold_store" : CatalogueOf(storeType);
  const auto& options = The<ConfigManager>().GetStoreConfig(catalogue).options;
  for (const auto& option : options) {
    // The last option is found by comparing addresses, so the loop has to take options by
    // reference; a copy would never match.
    shelf->Add(*mainContent, storeType, option).ShowAsBest(&option == &options.back());
  }
}

// --- StoreModalNew ---

void StoreModalNew::OnCreated() {
  shelf->onBought = [this] { Close(); };
  ListenWhileShown("big-bet-config-update", this, &StoreModalNew::OnBigBets);
}

void StoreModalNew::OnBigBets() {
  // The bet is looked up at the old index. Only another id there refills the dialog; an update
  // that leaves the same bet in place changes nothing on screen.
  const wire::BigBetInfo* bet = SelectedBet();
  if (bet && bet->id != betId_) Initialize(storeType_, bigBetIndex_, sale_);
}

void StoreModalNew::Initialize(StoreType storeType, int bigBetIndex, bool sale) {
  storeType_ = storeType;
  bigBetIndex_ = bigBetIndex;
  sale_ = sale;
  const wire::BigBetInfo* bet = SelectedBet();
  betId_ = bet ? bet->id : wire::Text();
  bool isBigBet = storeType == StoreType::BigBet;
  SelectTab(tabsOn, tabsOff, TabOf(storeType));
  SetOptions();
  // Hidden until OnUpdate finds the bet running. Without a bet betId_ is empty, OnUpdate returns
  // at once and the timer stays hidden.
  timer->SetActive(false);
  glitterContainer->SetActive(isBigBet);
  bool isCoins = isBigBet || storeType == StoreType::Gold;
  heading->SetTag(isBigBet && sale ? "INCREDIBLE_DEAL" : isCoins ? "COINS_LOW" : "GEMS_LOW");
}

const wire::BigBetInfo* StoreModalNew::SelectedBet() const {
  const auto& bets = The<ConfigManager>().GetBigBetConfig();
  bool isKnown =
      storeType_ == StoreType::BigBet && bigBetIndex_ >= 0 && size_t(bigBetIndex_) < bets.size();
  // The entry itself can be null too, so callers have to test the result even for an index within
  // the list.
  return isKnown ? bets[size_t(bigBetIndex_)].get() : nullptr;
}

wire::List<wire::Text> StoreModalNew::Allowed() const {
  if (const wire::BigBetInfo* bet = SelectedBet()) return bet->packageIDs;
  const wire::StoreItemList& items = CurrentUser().storeItems;
  return storeType_ == StoreType::Gold ? items.coins : items.gems;
}

void StoreModalNew::SetOptions() {
  shelf->Clear();
  wire::List<wire::Text> allowed = Allowed();
  size_t shown = 0;
  for (const auto& option : The<ConfigManager>().GetStoreConfig(CatalogueOf(storeType_)).options) {
    bool fits = allowed.empty() || std::ranges::find(allowed, option.pkgId) != allowed.end();
    // The counter only advances for packages that fit. With a catalogue of a, b, c, d and b, c, d
    // allowed, b and c are shown.
    if (fits && shown++ < kShown) shelf->Add(*mainContent, storeType_, option);
  }
}

void StoreModalNew::OpenGoldStore() {
  // OpenGemStore passes the index on, so a player who looked at the gems comes back to the same
  // bet and its sale heading.
  bool isBigBet = bigBetIndex_ != -1;
  Initialize(isBigBet ? StoreType::BigBet : StoreType::Gold, bigBetIndex_, isBigBet && sale_);
}

void StoreModalNew::Close() {
  CloseModal();
  bigBetIndex_ = -1;
}

// The offer ends with the bet.
void StoreModalNew::OnUpdate() {
  if (betId_.empty()) return;
  const auto& bets = The<ConfigManager>().GetBigBetConfig();
  // Searched by id and not by index, so the countdown follows its bet when the list is reordered.
  auto bet = std::ranges::find_if(bets, [&](auto& each) { return each && each->id == betId_; });
  bool isOn = bet != bets.end() && (*bet)->time && (*bet)->time->startDuration == 0 &&
              (*bet)->time->playDuration > 0;
  timer->SetActive(isOn);
  if (!isOn) return;
  timerText->SetText(Localized("OFFER_ENDS") + " " +
                     YRTime::FormatTime(int32_t((*bet)->time->playDuration), 2, true));
}

// --- ClubOfferInfoModal ---

void ClubOfferInfoModal::Initialize(int itemIndex) {
  const auto& options = The<ConfigManager>().GetClubOfferConfig("club_offer_store").options;
  // This check has to come before the option is read; an index outside the catalogue closes the
  // dialog instead.
  if (itemIndex < 0 || size_t(itemIndex) >= options.size()) return CloseModal(false);
  const auto& option = options[itemIndex];
  auto& texts = The<LocaleManager>();
  std::string shares = std::to_string(option.totalShares);
  package_ = option.pkgId;
  gemCount->SetText(option.giveaway);
  gemCountInfo->SetText(option.giveaway + " " + texts.GetLocaleString("GEMS_FOR_YOU"));
  clanMemberCount->SetText(texts.GetLocaleReplace("CLAN_MATES_WILL_RECEIVE", "NUMBER1", shares,
                                                  "NUMBER2", option.clubGiveaway));
  gemPerMember->SetText(option.clubGiveaway);
  gemPerMemberInfo->SetText(
      texts.GetLocaleString("DESCRIPTION_AVAILABLE_FOR_YOUR_CLAN_MATES") + " " +
      texts.GetLocaleString("DESCRIPTION_WILL_RECEIVE_GIFT", "NUMBER", shares));
  cost->SetText(prices::TextOf(option.pkgId, option.cost, option.currency));
}

void ClubOfferInfoModal::BuyClicked() {
  Click();
  // Without a club nothing is bought and the dialog stays open.
  if (!BuyButton::HasClub()) return;
  BuyButton::Buy(package_);
  CloseModal(false);
}

}  // namespace game
