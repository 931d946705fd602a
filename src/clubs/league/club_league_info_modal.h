#pragma once

#include <vector>

#include "clubs/league/club_league_badge.h"
#include "engine/page_scroller.h"
#include "foundation/base_modal.h"
#include "foundation/widgets/page_indicator.h"
#include "wire/social/club_config.h"

namespace game {

// A tier with what the best club of a group wins there.
class ClubLeaguePrizeItem : public Component {
 public:
  void Initialize(wire::ClubLeague league, const wire::ClubReward& best);
  void OnClickInfo();

 private:
  Ref<ClubLeagueBadge> league;
  Ref<Label> gems, coins;
  Ref<Object> own;  // marks the tier of the player's club
  wire::ClubLeague league_{};

 public:
  static constexpr auto scene =
      Scene(Needs<&ClubLeaguePrizeItem::league>, Needs<&ClubLeaguePrizeItem::gems>,
            Needs<&ClubLeaguePrizeItem::coins>, Needs<&ClubLeaguePrizeItem::own>,
            Tap<&ClubLeaguePrizeItem::OnClickInfo>);
};

// The tiers of the club league with their prizes, and the rules, a page for each.
class ClubLeagueInfoModal : public BaseModal {
 public:
  // Pages count from 1.
  void Initialize(int pageNumber);
  void OnSwipeLeft() { pages->GoTo(pages->Page() + 1); }
  void OnSwipeRight() { pages->GoTo(pages->Page() - 1); }
  void OnPage(int page);

 private:
  void ShowPrizes();

  Ref<PageScroller> pages;
  std::vector<Ref<PageIndicator>> dots;
  Ref<Object> prevBtn, nextBtn;
  Ref<Object> kickBelowMinimum, kickFreely;  // the rule for removing members
  Ref<Object> prizeHolder;
  Template prizePrefab;
  std::vector<Ref<ClubLeaguePrizeItem>> prizes_;

 public:
  static constexpr auto scene =
      Scene(Extends<BaseModal>, Needs<&ClubLeagueInfoModal::pages>,
            Needs<&ClubLeagueInfoModal::dots>, Needs<&ClubLeagueInfoModal::prevBtn>,
            Needs<&ClubLeagueInfoModal::nextBtn>, Needs<&ClubLeagueInfoModal::kickBelowMinimum>,
            Needs<&ClubLeagueInfoModal::kickFreely>, Needs<&ClubLeagueInfoModal::prizeHolder>,
            Needs<&ClubLeagueInfoModal::prizePrefab>, Tap<&ClubLeagueInfoModal::OnSwipeLeft>,
            Tap<&ClubLeagueInfoModal::OnSwipeRight>, Tap<&ClubLeagueInfoModal::OnPage>);
};

// What each place is worth in one tier.
class ClubLeaguePrizeInfoModal : public BaseModal {
 public:
  // Tiers count from 0 here.
  void Initialize(int index);

 private:
  Ref<ClubLeagueBadge> league;
  std::vector<Ref<Label>> coins, gems;  // for each prize

 public:
  static constexpr auto scene =
      Scene(Extends<BaseModal>, Needs<&ClubLeaguePrizeInfoModal::league>,
            Needs<&ClubLeaguePrizeInfoModal::coins>, Needs<&ClubLeaguePrizeInfoModal::gems>);
};

}  // namespace game
