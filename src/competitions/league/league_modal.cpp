/*
 * Runs the league window by states: SetState stores one and turns the parts of the window on or
 * off to match. Initialize prefers a waiting season result, then data that is still fresh, and
 * otherwise shows Loading and fetches, after which the league-data event leads to OnLeagueData.
 * Gifts go their own way: one event readies the box and the spinner, the next opens the box, and
 * its done callback redraws the track and updates the hud.
 */
#include "competitions/league/league_modal.h"

#include "account/config_manager.h"
#include "account/user_manager.h"
#include "competitions/modals.h"
#include "competitions/own_row.h"
#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "foundation/locale_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/number_formatter.h"
#include "foundation/yr_time.h"
#include "play/modals.h"

namespace game {
namespace {

const Components<LeagueModal> components;

using wire::GameCurrencyType;

}  // namespace

void LeagueModal::OnCreated() {
  myCard->onTap = [this] { OnClickMyCard(); };
  ListenWhileShown("league-data", this, &LeagueModal::OnLeagueData);
  ListenWhileShown("league-milestone", this, &LeagueModal::MilestoneUpdate);
  ListenWhileShown("league-tooltip-open", this, &LeagueModal::OpenLeagueEarningTooltip);
  ListenWhileShown("league-gift-tooltip", this, &LeagueModal::OpenLeagueGiftTooltip);
  ListenWhileShown("league-gift-icon", this, &LeagueModal::LeagueGiftIcon);
  scrollView->PointerClickHandler =
      scrollView->BeginDragHandler = [this](const Touch&) { HideTooltips(); };
  // Runs on the tap that ends the gift, so the track and the hud catch up once the player has seen
  // it.
  gift->done = [this] {
    ShowTrack();
    Raise("hud-update");
  };
}

void LeagueModal::Initialize() {
  auto& league = The<LeagueManager>();
  HideTooltips();
  gift->Owner().SetActive(false);
  // Comes before the check for fresh data, so a waiting result is shown without a fetch.
  if (league.GetLeagueResult()) return SetState(PageOneState::LeagueResult);
  if (!league.ShouldRefresh()) return OnLeagueData();
  ShowHeader();
  SetState(PageOneState::Loading);
  league.FetchData();
}

bool LeagueModal::MayBeginAnew() const {
  return state_ != PageOneState::LeagueResult && state_ != PageOneState::LastLeagueResult &&
         !gift->Owner().IsActive();
}

void LeagueModal::OnLeagueData() {
  if (!The<UserManager>().GetUser()) return;
  auto& league = The<LeagueManager>();
  ShowHeader();
  // New standings must not push aside a result that is still to be collected, so the rows and the
  // own card are left alone here.
  if (league.GetLeagueResult()) return SetState(PageOneState::LeagueResult);
  SetState(league.GetState());
  const auto* own = league.GetLeagueData(CurrentUser().id);
  // A player missing from the standings gets -1, and the card keeps what it showed before.
  myCardPos_ = own ? own->rank : -1;
  if (own) myCard->SetDisplay(*own, true);
  scrollView->SetData(LeagueRows());
}

void LeagueModal::ShowHeader() {
  auto& league = The<LeagueManager>();
  leagueBadge->SetSprite(league.GetLeagueBadgeSprite());
  leagueText->SetTag("X_LEAGUE", {{"X", league.GetLeagueText()}});
  lastLeagueBtn->SetActive(league.HasLastLeagueResult());
}

void LeagueModal::SetState(PageOneState state) {
  state_ = state;
  auto& league = The<LeagueManager>();
  bool isLocked = state == PageOneState::Locked || state == PageOneState::WinOneGame;
  bool isResult = state == PageOneState::LeagueResult;
  bool isLast = state == PageOneState::LastLeagueResult;
  spinner->SetActive(state == PageOneState::Loading);
  // Both result pages have their own way out, through collecting or their own close button.
  closeBtn->SetActive(!isResult && !isLast);
  // The list stays on during Loading, together with the spinner.
  leagueList->SetActive(!isLocked && !isResult && !isLast);
  leagueLock->SetActive(isLocked);
  leagueResult->Owner().SetActive(isResult);
  lastLeague->Owner().SetActive(isLast);
  if (state == PageOneState::LeagueList) ShowTrack();
  if (isLocked) ShowLock(state);
  // Both results are dereferenced without a test. Callers that ask for one of these states check
  // first that the result exists.
  if (isResult) leagueResult->Show(*league.GetLeagueResult());
  if (isLast) lastLeague->Show(*league.GetLastResult());
}

// What the best one of the highest league wins, and what is missing.
void LeagueModal::ShowLock(PageOneState state) {
  auto& league = The<LeagueManager>();
  const UserData& player = CurrentUser();
  auto best = [&](GameCurrencyType type) {
    return NumberFormatter::ToSimpleK(double(league.GetReward(type, wire::League::Ruby, 1)));
  };
  topGold->SetText(best(GameCurrencyType::Gold));
  topGems->SetText(best(GameCurrencyType::Gem));
  // WinOneGame offers the play button. Otherwise the text says that the league is unavailable,
  // with a spinner, or names the level that unlocks it.
  bool canPlay = state == PageOneState::WinOneGame;
  playBtn->SetActive(canPlay);
  lockedSpinner->SetActive(!canPlay && !player.leagueEnabled);
  if (canPlay) return info->SetTag("LEAGUE_WIN_1");
  if (!player.leagueEnabled) return info->SetTag("LEAGUE_UNAVAILABLE");
  // The requirement is kept as experience, and the player is told the level that it amounts to.
  int level = The<ConfigManager>().GetLevelForXp(player.leagueMinXp);
  info->SetTag("UNLOCK_LEVEL", {{"LVL", std::to_string(level)}});
}

void LeagueModal::ShowTrack() {
  const wire::LeagueSelf* self = The<LeagueManager>().GetSelf();
  if (self) leagueProgress->SetInfo(self->coins, self->milestone);
}

void LeagueModal::OnUpdate() {
  // The timer and the pinned card belong to the list, so the other states need no work per frame.
  if (state_ != PageOneState::LeagueList) return;
  float left = The<LeagueManager>().GetTimeLeft();
  if (left > 0) {
    timer->SetText(Localized("ENDS_IN") + " " + YRTime::FormatTime(int32_t(left), 2, true));
  } else {
    timer->SetTag("ENDED");
  }
  // Pins the parent of the card and not the card itself.
  PinOwnRow(*myCard->Owner().Parent(), *scrollView, myCardPos_);
}

// --- The end of a season ---

void LeagueModal::OnCollectReward() {
  auto& league = The<LeagueManager>();
  if (!league.GetLeagueResult()) return;
  Click();
  // Dropped before Collect starts, so a second tap or a back press in the meantime finds no result
  // and stops at the test above.
  league.RemoveLeagueResult();
  leagueResult->Collect([this] { CloseModal(false); });
}

void LeagueModal::OnBackBtn(const EventData* data) {
  // With another modal on top, the back button is not meant for this one.
  if (!The<ModalManager>().IsTopModal(*this)) return;
  // On the two result pages, back does the same as the page's own button; the base class handles
  // it in the other states.
  if (state_ == PageOneState::LeagueResult) return OnCollectReward();
  if (state_ == PageOneState::LastLeagueResult) return OnClickLastLeagueCloseBtn();
  BaseModal::OnBackBtn(data);
}

// --- Buttons ---

void LeagueModal::OnClickPlayBtn() {
  CloseModal();
  modals::OpenGameStartModal(wire::GameMode::OneVsOne, "", false, {});
}

void LeagueModal::OnClickInfoBtn() {
  Click();
  HideTooltips();
  modals::OpenLeagueInfoModal();
}

void LeagueModal::OnClickLastLeagueBtn() {
  // Needed because SetState dereferences the last result.
  if (!The<LeagueManager>().HasLastLeagueResult()) return;
  Click();
  HideTooltips();
  SetState(PageOneState::LastLeagueResult);
}

void LeagueModal::OnClickLastLeagueCloseBtn() {
  Click();
  SetState(PageOneState::LeagueList);
}

void LeagueModal::OnClickMyCard() {
  HideTooltips();
  scrollView->ScrollToCard(myCardPos_);
}

// --- Scores and gifts ---

void LeagueModal::HideTooltips() {
  tooltip->Hide();
  giftTooltip->Hide();
}

void LeagueModal::OpenLeagueEarningTooltip(const EventLeagueTooltip& row) {
  fullScore->SetText(NumberFormatter::WithThousands(row.score));
  tooltip->ShowAt(row.worldPos);
}

void LeagueModal::OpenLeagueGiftTooltip(const EventLeagueTooltip& gift) {
  const wire::LeagueMilestone* track = The<LeagueManager>().GetMilestones();
  // In this event score holds the index of a gift on the track, counted from 0, and not a number
  // of coins.
  if (!track || gift.score < 0 || size_t(gift.score) >= track->points.size()) return;
  int64_t threshold = track->points[size_t(gift.score)];
  // Rewards are keyed by their threshold written as text: with points 100 and 500, index 1 looks
  // up the key 500.
  const auto* content = track->reward.Get(std::to_string(threshold));
  // The tooltip has room for the first reward alone, and stays closed if that is missing or null.
  if (!content || content->empty() || !content->front()) return;
  giftScore->SetText(NumberFormatter::ToSimpleK(double(threshold)));
  ShowGift(content->front()->type, content->front()->count, true, *giftIcon, *giftAmount);
  giftTooltip->Toggle(gift.worldPos);
}

void LeagueModal::LeagueGiftIcon(int index) {
  const wire::LeagueMilestone* track = The<LeagueManager>().GetMilestones();
  // On a track of 5 points, index 4 is the last gift. Without a track no gift counts as last.
  gift->Prepare(index, track && index + 1 == int(track->points.size()));
  // Stays on until MilestoneUpdate brings the reward or SetState sets it by the state.
  spinner->SetActive(true);
}

void LeagueModal::MilestoneUpdate(const EventDataCurrency& won) {
  HideTooltips();
  spinner->SetActive(false);
  // Open leaves the box sprites as they are, so LeagueGiftIcon has to run first for the box to
  // match the gift.
  gift->Open(won.type, won.count);
}

}  // namespace game
