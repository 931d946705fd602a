/*
 * Declares the lobby page that sells packs and boosters. Cards for gems, coins and boosters live
 * on the shelf, while club packs are shown on pages that belong to the scene. Taps and swipes go
 * through ShowPack and ShownPack, which work with the scroller's page numbers.
 */
#pragma once

#include <vector>

#include "economy/store/buy_option.h"
#include "engine/page_scroller.h"
#include "engine/scroll_view.h"
#include "foundation/widgets/page_indicator.h"
#include "lobby/table_item.h"

namespace game {

// The store, a page of the lobby: packs for the club, gems, coins, and boosters for experience and
// for chests.
class StoreItem : public TableItem {
 public:
  void Initialize() override;
  void Show() override;
  // Neither swipe checks its range, as ShowPack ignores a page that does not exist.
  void OnSwipeLeft() { ShowPack(packs->Page() - 1); }
  void OnSwipeRight() { ShowPack(packs->Page() + 1); }
  void ClubOfferBuyClicked();
  void OnClubOfferInfoClicked();

  void OnCreated() override;

 private:
  void FillSection(Object& section, StoreType type, const std::string& catalogue, size_t most);
  void ShowClubOffers();
  void TokenBoostCardsUpdate();
  void ShowPack(int page);
  // 0 coins, 1 gems, 2 boosters, 3 the top.
  void OpenSection(int section);
  // Null when the scroller's page has no offered pack.
  const wire::ClubOfferStoreOption* ShownPack() const;

  Ref<ScrollView> scrollView;
  Ref<StoreShelf> shelf;
  Ref<Object> CoinsShop, GemsShop, XPBoosterShop, ChestBoosterShop, ClubOfferShop;
  Ref<PageScroller> packs;
  // Pages, the three label lists and the dots share one index, the pack's place in the catalogue,
  // so the scene must fill them in the same order and length.
  std::vector<Ref<Object>> pages;
  std::vector<Ref<Label>> clubPackUserGems, clubPackMemberText, clubPackCost;
  std::vector<Ref<PageIndicator>> dots;
  Ref<Object> prevBtn, nextBtn;
  Ref<Label> boosterInfo;

  // Rebuilt by ShowClubOffers in rising order; {0, 2} means that page 1 shows pack 2.
  std::vector<int> limitedClubOffer_;  // the packs that this player is offered, by page
  // Kept so that OpenSection can stop a running scroll before it starts the next.
  Tween scroll_;

 public:
  static constexpr auto scene = Scene(
      Extends<TableItem>, Needs<&StoreItem::scrollView>, Needs<&StoreItem::shelf>,
      Needs<&StoreItem::CoinsShop>, Needs<&StoreItem::GemsShop>, Needs<&StoreItem::XPBoosterShop>,
      Needs<&StoreItem::ChestBoosterShop>, Needs<&StoreItem::ClubOfferShop>,
      Needs<&StoreItem::packs>, Needs<&StoreItem::pages>, Needs<&StoreItem::clubPackUserGems>,
      Needs<&StoreItem::clubPackMemberText>, Needs<&StoreItem::clubPackCost>,
      Needs<&StoreItem::dots>, Needs<&StoreItem::prevBtn>, Needs<&StoreItem::nextBtn>,
      Needs<&StoreItem::boosterInfo>, Tap<&StoreItem::OnSwipeLeft>, Tap<&StoreItem::OnSwipeRight>,
      Tap<&StoreItem::ClubOfferBuyClicked>, Tap<&StoreItem::OnClubOfferInfoClicked>);
};

}  // namespace game
