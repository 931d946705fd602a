/*
 * Declares the league window, which shows one PageOneState at a time and reacts to taps, league
 * events and its update per frame. The state decides which parts are visible, whether the timer
 * runs and whether the window may begin anew. The player's place is kept beside it, so that the
 * own card can be pinned and scrolled to. Results, tooltips and the opening of a gift are left to
 * components of their own, which this class fills and switches on.
 */
#pragma once

#include "competitions/league/league_gift_opening.h"
#include "competitions/league/league_outcome.h"
#include "competitions/league/league_progress.h"
#include "competitions/league/league_scroll_item.h"
#include "competitions/league_manager.h"
#include "competitions/timed_tooltip.h"
#include "engine/binding.h"
#include "foundation/base_modal.h"
#include "foundation/dynamic_scroll_view.h"
#include "foundation/event_payloads.h"
#include "foundation/follows_player.h"

namespace game {

// The player's league: the group's standings and the gifts of the season, or why there are none
// yet; and how the season before ended.
class LeagueModal : public BaseModal, public FollowsPlayer {
 public:
  // Hides tooltips and a gift left over from an earlier showing before it picks the state.
  void Initialize();
  void OnCollectReward();
  void OnClickPlayBtn();
  void OnClickInfoBtn();
  void OnClickLastLeagueBtn();
  void OnClickLastLeagueCloseBtn();
  void OnClickMyCard();

  void OnCreated() override;
  // Not while it shows a result or a gift.
  bool MayBeginAnew() const override;
  void OnUpdate() override;
  void OnBackBtn(const EventData* data) override;

 private:
  // The one place that writes state_, so the visible parts and the stored state change together.
  void SetState(PageOneState state);
  void OnLeagueData();
  void ShowHeader();
  // Expects Locked or WinOneGame; another state would be treated as Locked.
  void ShowLock(PageOneState state);
  void ShowTrack();
  void HideTooltips();
  // Takes the index of the gift on the track, from 0, and comes before MilestoneUpdate, which
  // brings what the gift holds.
  void LeagueGiftIcon(int gift);
  void MilestoneUpdate(const EventDataCurrency& gift);
  void OpenLeagueEarningTooltip(const EventLeagueTooltip& row);
  void OpenLeagueGiftTooltip(const EventLeagueTooltip& gift);

  // spinner serves both the loading of data and the wait for a gift, while lockedSpinner belongs
  // to the page that explains why the league is closed.
  Ref<Object> leagueList, leagueLock, closeBtn, lastLeagueBtn, playBtn, spinner, lockedSpinner;
  Ref<DynamicScrollView> scrollView;
  Ref<LeagueScrollItem> myCard;
  Ref<Image> leagueBadge;
  Ref<Label> leagueText, timer, info, topGold, topGems;
  Ref<LeagueProgress> leagueProgress;
  // Two of the same type: leagueResult for the one still to be collected, lastLeague for one that
  // is looked at again.
  Ref<LeagueOutcome> leagueResult, lastLeague;
  Ref<TimedTooltip> tooltip, giftTooltip;
  Ref<Label> fullScore, giftScore, giftAmount;
  Ref<Image> giftIcon;
  Ref<LeagueGiftOpening> gift;
  // Begins as Loading, so OnUpdate does nothing until the list is shown.
  PageOneState state_ = PageOneState::Loading;
  // The player's rank from the last data, or -1 if the standings did not have the player.
  int myCardPos_ = 0;

 public:
  static constexpr auto scene = Scene(
      Extends<BaseModal>, Needs<&LeagueModal::leagueList>, Needs<&LeagueModal::leagueLock>,
      Needs<&LeagueModal::closeBtn>, Needs<&LeagueModal::lastLeagueBtn>,
      Needs<&LeagueModal::playBtn>, Needs<&LeagueModal::spinner>,
      Needs<&LeagueModal::lockedSpinner>, Needs<&LeagueModal::scrollView>,
      Needs<&LeagueModal::myCard>, Needs<&LeagueModal::leagueBadge>,
      Needs<&LeagueModal::leagueText>, Needs<&LeagueModal::timer>, Needs<&LeagueModal::info>,
      Needs<&LeagueModal::topGold>, Needs<&LeagueModal::topGems>,
      Needs<&LeagueModal::leagueProgress>, Needs<&LeagueModal::leagueResult>,
      Needs<&LeagueModal::lastLeague>, Needs<&LeagueModal::tooltip>,
      Needs<&LeagueModal::giftTooltip>, Needs<&LeagueModal::fullScore>,
      Needs<&LeagueModal::giftScore>, Needs<&LeagueModal::giftAmount>,
      Needs<&LeagueModal::giftIcon>, Needs<&LeagueModal::gift>, Tap<&LeagueModal::OnCollectReward>,
      Tap<&LeagueModal::OnClickPlayBtn>, Tap<&LeagueModal::OnClickInfoBtn>,
      Tap<&LeagueModal::OnClickLastLeagueBtn>, Tap<&LeagueModal::OnClickLastLeagueCloseBtn>);
};

}  // namespace game
