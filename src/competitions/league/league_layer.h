/*
 * Declares a modal whose pages share one sliding wrapper and whose contents come from
 * LeagueManager. Initialize takes the page to start on, the tap handlers move between pages, and
 * league data that arrives while the layer is shown refreshes it. Three plain fields carry the
 * page, the player's place and the filled prizes from one call to the next.
 */
#pragma once

#include "competitions/league/page_last_league.h"
#include "competitions/league_manager.h"
#include "engine/button.h"
#include "foundation/instant_modal.h"
#include "foundation/simple_scroll_view.h"

namespace game {

// The league as pages side by side: the last result, the standings, and the rules with the prizes.
class LeagueLayer : public InstantModal {
 public:
  // The values are positions in the strip, so they must match the order in which the pages lie in
  // pageWrapper. Pages 3 and 4 have no name and are reached by stepping with OpenNext and
  // OpenPrev.
  enum Page { kResult = 0, kBoard = 1, kRules = 2, kLastPage = 5 };

  void Initialize(int page);
  void OpenLastLeagueResult();
  void CloseLastLeagueResult();
  void OpenLeagueRules();
  void CloseLeagueRules();
  void OpenNext();
  void OpenPrev();

  void OnCreated() override;
  void OnUpdate() override;

 private:
  void OnLeagueData();
  void ShowHeader();
  void SetPageOneState(PageOneState state);
  // Takes any index from kResult to kLastPage and does no range check; OpenNext and OpenPrev stop
  // at the ends.
  void OpenPage(int page, bool animated);
  void ShowResult();
  void SetPrizeRow(const std::string& child, int64_t first, int64_t second, int64_t third);
  void ShowPrizes();

  Ref<SimpleScrollView> scrollView;
  Ref<LeagueScrollItem> myCard;
  Ref<Object> pageWrapper, closeBtn, lastLeagueBtn, pageButtons, ruleModeBtns, optionLastLeague,
      prizePage;
  Ref<Object> leagueList, leagueBoard, leagueSpinner, endsTag;
  Ref<Button> prevBtn, nextBtn;
  Ref<PageLastLeague> lastLeaguePage;
  Ref<Label> leagueMessage, timer, leagueText;
  Ref<Image> leagueBadge;
  // Written by OpenPage alone.
  int pageActive_ = kBoard;
  // The player's rank in the standings, or -1 when there is no row to pin.
  int myCardPos_ = -1;
  // Stays true once set, so later visits to the prize pages keep the rows as first filled.
  bool prizeInit_ = false;

 public:
  static constexpr auto scene = Scene(
      Extends<InstantModal>, Needs<&LeagueLayer::scrollView>, Needs<&LeagueLayer::myCard>,
      Needs<&LeagueLayer::pageWrapper>, Needs<&LeagueLayer::closeBtn>,
      Needs<&LeagueLayer::lastLeagueBtn>, Needs<&LeagueLayer::ruleModeBtns>,
      Needs<&LeagueLayer::pageButtons>, Needs<&LeagueLayer::optionLastLeague>,
      Needs<&LeagueLayer::prizePage>, Needs<&LeagueLayer::leagueList>,
      Needs<&LeagueLayer::leagueBoard>, Needs<&LeagueLayer::leagueSpinner>,
      Needs<&LeagueLayer::endsTag>, Needs<&LeagueLayer::prevBtn>, Needs<&LeagueLayer::nextBtn>,
      Needs<&LeagueLayer::lastLeaguePage>, Needs<&LeagueLayer::leagueMessage>,
      Needs<&LeagueLayer::timer>, Needs<&LeagueLayer::leagueText>, Needs<&LeagueLayer::leagueBadge>,
      Tap<&LeagueLayer::OpenLastLeagueResult>, Tap<&LeagueLayer::CloseLastLeagueResult>,
      Tap<&LeagueLayer::OpenLeagueRules>, Tap<&LeagueLayer::CloseLeagueRules>,
      Tap<&LeagueLayer::OpenNext>, Tap<&LeagueLayer::OpenPrev>);
};

}  // namespace game
