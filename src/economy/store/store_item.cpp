/*
 * Fills the store page from the configured catalogues and moves the player around in it.
 * Initialize clears the shelf and builds all sections anew, also when local prices or the language
 * change, while the chest boosters can be refreshed alone. Club packs are not shelf cards: they
 * use fixed pages of the scene, and limitedClubOffer_ turns a page number back into a place in the
 * catalogue. Buying and the info modal rely on that step.
 */
#include "economy/store/store_item.h"

#include <algorithm>

#include "account/config_manager.h"
#include "account/user_data.h"
#include "economy/modals.h"
#include "economy/store/store_prices.h"
#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "foundation/locale_manager.h"
#include "wire/economy/vault_config.h"

namespace game {
namespace {

const Components<StoreItem> components;

constexpr size_t kBoosters = 3;
constexpr float kUnderAwning = 162;  // where a section's sheet comes to stand
constexpr const char* kClubOffers = "club_offer_store";

// The server may name another catalogue for a player, but only one that exists.
std::string Catalogue(const std::string& wanted, const char* usual) {
  // For "gem_store" the one other name accepted is "gem_store_exp_1"; anything else, an empty name
  // too, falls back to the usual catalogue.
  bool known = wanted == std::string(usual) + "_exp_1";
  return known ? wanted : usual;
}

std::string BoosterText(const wire::TokenBoostOption& option) {
  // Kills alone stay a bare number, because BuyOption compares the text with "1" and puts it into
  // its own phrase. Counts of 3 and 2 give "3", the word for KILL, " + ", "2" and the words for
  // GOAL_BOOST.
  std::string kills = std::to_string(option.killBoosterCount);
  std::string goals = std::to_string(option.goalBoosterCount) + " " + Localized("GOAL_BOOST");
  if (option.goalBoosterCount == 0) return kills;
  return option.killBoosterCount == 0 ? goals : kills + " " + Localized("KILL") + " + " + goals;
}

}  // namespace

void StoreItem::OnCreated() {
  TableItem::OnCreated();
  ListenWhileShown("open-shop-type", this, &StoreItem::OpenSection);
  ListenWhileShown("show-weekly-booster", this, &StoreItem::TokenBoostCardsUpdate);
  ListenWhileShown("user-get", this, &StoreItem::TokenBoostCardsUpdate);
  ListenWhileShown("local-prize-fetched", this, &StoreItem::Initialize);
  ListenWhileShown("locale-change", this, &StoreItem::Initialize);
  // The page passed on is already the current one, so ShowPack just brings arrows and dots into
  // line and does not scroll.
  packs->onPage = [this](int) { ShowPack(packs->Page()); };
}

void StoreItem::Show() {
  TableItem::Show();
  // Its sections have their sizes by then.
  After(0.1f, [this] { OpenSection(option); });
}

void StoreItem::Initialize() {
  const UserData& user = CurrentUser();
  // Initialize runs again on later events; without this the cards would pile up.
  shelf->Clear();
  FillSection(*GemsShop, StoreType::Gem, Catalogue(user.expGemShop, "gem_store"), SIZE_MAX);
  FillSection(*CoinsShop, StoreType::Gold, Catalogue(user.expGoldShop, "gold_store"), SIZE_MAX);
  FillSection(*XPBoosterShop, StoreType::Boost, "boost_store", kBoosters);
  TokenBoostCardsUpdate();
  ShowClubOffers();
}

void StoreItem::FillSection(Object& section, StoreType type, const std::string& catalogue,
                            size_t most) {
  const auto& options = The<ConfigManager>().GetStoreConfig(catalogue).options;
  size_t count = std::min(most, options.size());
  for (size_t i = 0; i < count; ++i) {
    // The last card shown is the best one, not the last in the catalogue: of five options with a
    // limit of three, the third gets the gold card.
    shelf->Add(section, type, options[i]).ShowAsBest(i + 1 == count);
  }
}

// Which of two free packages is on depends on the week.
void StoreItem::TokenBoostCardsUpdate() {
  shelf->Clear(*ChestBoosterShop);
  const UserData& user = CurrentUser();
  boosterInfo->SetText(
      Localized("EARN_X_KILL_TOKENS", "X", std::to_string(user.killBoosterMul) + "x"));
  const auto& elements = The<ConfigManager>().GetTokenBoostStoreConfig().elements;
  int slot = 0;
  for (size_t i = 0; i < elements.size() && slot < int(kBoosters); ++i) {
    // The value doubles as the index to leave out: at 1, elements 0, 2 and 3 are shown. Slot
    // counts shown cards alone, so their pictures still run 1, 2, 3.
    if (i == size_t(user.showWeeklyBooster) || !elements[i]) continue;
    wire::StoreOption option{
        .giveaway = BoosterText(*elements[i]), .seq = ++slot, .pkgId = elements[i]->packageID};
    shelf->Add(*ChestBoosterShop, StoreType::ChestBooster, option)
        .ShowGemCost(elements[i]->gemCost);
  }
  if (!user.showWeeklyBooster) Raise("free-boost-claim");
}

// --- Packs for the club ---

void StoreItem::ShowClubOffers() {
  // Without a choice for this player all are on offer.
  std::vector<int32_t> chosen = CurrentUser().GetClubOfferCount();
  const auto& options = The<ConfigManager>().GetClubOfferConfig(kClubOffers).options;
  limitedClubOffer_.clear();
  for (size_t i = 0; i < pages.size(); ++i) {
    // The size test comes first and keeps options[i] within the catalogue. With packs 0 and 2
    // chosen, limitedClubOffer_ becomes {0, 2}, so the scroller's page 1 is pack 2.
    bool offered = i < options.size() && (chosen.empty() || std::ranges::count(chosen, int(i)) > 0);
    pages[i]->SetActive(offered);
    if (!offered) continue;
    limitedClubOffer_.push_back(int(i));
    const auto& option = options[i];
    clubPackUserGems[i]->SetText(option.giveaway);
    clubPackMemberText[i]->SetText(
        The<LocaleManager>().GetLocaleReplace("CLUB_PACK_SHARE", "GEMS", option.clubGiveaway,
                                              "MATES", std::to_string(option.totalShares)));
    clubPackCost[i]->SetText(prices::TextOf(option.pkgId, option.cost, option.currency));
  }
  for (size_t i = 0; i < dots.size(); ++i) {
    // A single offer needs no dots.
    dots[i]->Owner().SetActive(pages[i]->IsActiveSelf() && limitedClubOffer_.size() > 1);
  }
  ClubOfferShop->SetActive(!limitedClubOffer_.empty());
  // The set of active pages has changed, so a new layout is requested before ShowPack asks for the
  // page count.
  packs->Owner().RequestLayout();
  ShowPack(0);
}

void StoreItem::ShowPack(int page) {
  int last = packs->PageCount() - 1;
  // Swipes at either end ask for -1 or for one page too many, and end here.
  if (page < 0 || page > last) return;
  if (page != packs->Page()) {
    Click();
    packs->GoTo(page);
  }
  prevBtn->SetActive(page > 0);
  nextBtn->SetActive(page < last);
  int shown = 0;
  for (auto& dot : dots) {
    // Page numbers count offered packs, so hidden dots must not be counted. With pages 0 and 2
    // offered, page 1 lights the third dot.
    if (!dot->Owner().IsActiveSelf()) continue;
    shown++ == page ? dot->ActiveTransition() : dot->InactiveTransition();
  }
}

const wire::ClubOfferStoreOption* StoreItem::ShownPack() const {
  const auto& options = The<ConfigManager>().GetClubOfferConfig(kClubOffers).options;
  size_t page = size_t(packs->Page());
  // A page with no pack behind it gives null, which both callers test for.
  return page < limitedClubOffer_.size() ? &options[limitedClubOffer_[page]] : nullptr;
}

void StoreItem::ClubOfferBuyClicked() {
  Click();
  const auto* pack = ShownPack();
  if (pack && BuyButton::HasClub()) BuyButton::Buy(pack->pkgId);
}

void StoreItem::OnClubOfferInfoClicked() {
  Click();
  const auto* pack = ShownPack();
  const auto& options = The<ConfigManager>().GetClubOfferConfig(kClubOffers).options;
  // The pointer leads into the same options list, so the difference is the pack's place in the
  // catalogue, not its page.
  if (pack) modals::OpenClubOfferInfoModal(int(pack - options.data()));
}

// --- Sections ---

void StoreItem::OpenSection(int section) {
  // The order is that of the section numbers in the header. Section 3, the top, has no entry and
  // is kept out by the test below.
  Object* const sections[] = {CoinsShop.get(), GemsShop.get(), XPBoosterShop.get()};
  if (section < 0 || section > 3) return;
  float to = 1;
  if (section < 3) {
    Object& content = scrollView->Content();
    // The height that does not fit into the view, which is the whole way the content can scroll.
    float hidden = content.Size().y - scrollView->Owner().Size().y;
    // From the content's upper edge to that of the section's sheet.
    Object& sheet = *sections[section]->Parent();
    float depth = -(content.ToLocal(sheet.Position()).y + sheet.Size().y / 2);
    // Position 1 is the top and 0 the bottom. With 1000 hidden and a sheet 662 down, 1 - (662 -
    // 162) / 1000 gives 0.5. Content that fits stays at 1, which also avoids dividing by zero.
    to = hidden > 0 ? std::clamp(1 - (depth - kUnderAwning) / hidden, 0.0f, 1.0f) : 1;
  }
  // An earlier scroll that is still running would pull the view towards its own target.
  scroll_.Kill();
  scroll_ = ScrollTo(*scrollView, to, section == 3 ? 0.75f : 0.5f).SetEase(Ease::kLinear);
}

}  // namespace game
