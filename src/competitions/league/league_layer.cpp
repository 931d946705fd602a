/*
 * Runs the league as a strip of pages that slides sideways, where the page index sets the offset.
 * Initialize shows the data at hand or fetches it, and the league-data event leads to
 * OnLeagueData, which fills the rows, the header and the state. If a season result is waiting when
 * that event comes, the layer slides to the result page. OpenPage records the page in pageActive_,
 * which the buttons, the pinned own row and the delayed rule buttons read.
 */
#include "competitions/league/league_layer.h"

#include <cmath>

#include "account/user_manager.h"
#include "competitions/own_row.h"
#include "engine/component_type.h"
#include "engine/tween.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "foundation/number_formatter.h"
#include "foundation/scale_adjuster.h"
#include "foundation/yr_time.h"

namespace game {
namespace {

const Components<LeagueLayer> components;

constexpr float kPageWidth = 800;
constexpr float kSlideSeconds = 0.35f;

}  // namespace

void LeagueLayer::OnCreated() {
  ListenWhileShown("league-data", this, &LeagueLayer::OnLeagueData);
  if (!ScaleAdjuster::IsTablet()) return;
  constexpr float kTablet = 0.88f;
  // The pages are scaled one by one and not through the wrapper, so their spacing stays in line
  // with the steps of kPageWidth.
  for (size_t i = 0; i < pageWrapper->ChildCount(); ++i) pageWrapper->Child(i).SetScale(kTablet);
}

// --- The standings ---

void LeagueLayer::Initialize(int page) {
  auto& league = The<LeagueManager>();
  myCardPos_ = -1;
  ruleModeBtns->SetActive(false);
  lastLeaguePage->HideElements();
  optionLastLeague->SetActive(page != kResult);
  // The result page uses what the manager already holds and starts no fetch.
  if (page == kResult) return OpenPage(page, false);
  if (league.ShouldRefresh()) {
    SetPageOneState(PageOneState::Loading);
    league.FetchData();
  } else {
    OnLeagueData();
  }
  ShowHeader();
  OpenPage(page, false);
}

void LeagueLayer::OnLeagueData() {
  // The event can come while there is no user, and CurrentUser is needed below.
  if (!The<UserManager>().GetUser()) return;
  auto& league = The<LeagueManager>();
  const wire::LeagueData* own = league.GetLeagueData(CurrentUser().id);
  myCardPos_ = own ? own->rank : -1;
  if (own) myCard->SetDisplay(*own, true);
  scrollView->SetData(LeagueRows());
  ShowHeader();
  SetPageOneState(league.GetState());
  if (league.GetLeagueResult()) OpenPage(kResult, true);
}

void LeagueLayer::ShowHeader() {
  auto& league = The<LeagueManager>();
  leagueBadge->SetSprite(league.GetLeagueBadgeSprite());
  leagueText->SetText(league.GetLeagueText());
  lastLeagueBtn->SetActive(league.HasLastLeagueResult());
}

// Each state but LeagueList turns the message on. Locked gets its own text and the others share
// the one about winning a game.
void LeagueLayer::SetPageOneState(PageOneState state) {
  bool isList = state == PageOneState::LeagueList;
  leagueSpinner->SetActive(state == PageOneState::Loading);
  leagueBoard->SetActive(state != PageOneState::Loading);
  leagueList->SetActive(isList);
  timer->Owner().SetActive(isList);
  endsTag->SetActive(isList);
  leagueMessage->Owner().SetActive(!isList);
  leagueMessage->SetTag(state == PageOneState::Locked ? "LEAGUE_UNLOCK" : "LEAGUE_WIN_1");
}

void LeagueLayer::OnUpdate() {
  // Halves go to the even second.
  float left = std::nearbyint(The<LeagueManager>().GetTimeLeft());
  // 2.5 seconds left reads as 2 and 3.5 as 4. At 0.5 the rounded value is already 0, so the timer
  // says it has ended.
  if (left > 0) {
    timer->SetText(YRTime::FormatTime(int32_t(left), 2, false));
  } else {
    timer->SetTag("ENDED");
  }
  // Away from the standings the place is given as -1, the same as for a player without a row.
  PinOwnRow(myCard->Owner(), *scrollView, pageActive_ == kBoard ? myCardPos_ : -1);
}

// --- The pages ---

void LeagueLayer::OpenPage(int page, bool animated) {
  pageActive_ = page;
  if (page == kResult) ShowResult();
  // The exchange sets the flag and returns its old value, so the prizes are filled in once, on the
  // first page past kRules.
  if (page > kRules && !std::exchange(prizeInit_, true)) ShowPrizes();
  // Page 2 puts the wrapper at x = -1600. A duration of 0 stands for a move without a slide.
  MoveLocalX(*pageWrapper, -kPageWidth * float(page), animated ? kSlideSeconds : 0)
      .SetEase(Ease::kInCubic);
  pageButtons->SetActive(page >= kRules);
  prevBtn->SetEnabled(true);
  nextBtn->SetEnabled(page < kLastPage);
}

void LeagueLayer::ShowResult() {
  constexpr float kUntilClose = 4;
  auto& league = The<LeagueManager>();
  // A new result keeps the close button hidden for four seconds, while the sound and the gems
  // follow at 0.5 and 1 second. The page gets its own copy of the result.
  if (const wire::LeagueResult* result = league.GetLeagueResult()) {
    closeBtn->SetActive(false);
    After(kUntilClose, [this] { closeBtn->SetActive(true); });
    lastLeaguePage->SwooshSound();
    After(0.5f, [this] { lastLeaguePage->ResultSound(); });
    After(1, [this] { lastLeaguePage->GemsBurst(); });
    // It is gone once it is shown.
    return lastLeaguePage->Initialize(wire::LeagueResult(*result));
  }
  // An older result is shown without the delay, the sounds or the gems. With neither result, the
  // standings open.
  const wire::LeagueLastResult* last = league.GetLastResult();
  if (last) return lastLeaguePage->Initialize(*last);
  OpenPage(kBoard, false);
}

void LeagueLayer::OpenLastLeagueResult() {
  Click();
  optionLastLeague->SetActive(true);
  OpenPage(kResult, true);
}

void LeagueLayer::CloseLastLeagueResult() {
  Click();
  OpenPage(kBoard, true);
}

void LeagueLayer::OpenLeagueRules() {
  Click();
  OpenPage(kRules, true);
  // The buttons wait for the slide to end, and the page is tested again because the player may
  // have left the rules by then.
  After(kSlideSeconds, [this] { ruleModeBtns->SetActive(pageActive_ == kRules); });
}

void LeagueLayer::CloseLeagueRules() {
  Click();
  ruleModeBtns->SetActive(false);
  OpenPage(kBoard, true);
}

void LeagueLayer::OpenNext() {
  if (pageActive_ == kLastPage) return;
  Click();
  OpenPage(pageActive_ + 1, true);
}

void LeagueLayer::OpenPrev() {
  // From the first rules page, back leads through CloseLeagueRules, which also hides the mode
  // buttons. From page 4 it leads to page 3.
  if (pageActive_ <= kRules) return CloseLeagueRules();
  Click();
  OpenPage(pageActive_ - 1, true);
}

// --- The prizes ---

void LeagueLayer::SetPrizeRow(const std::string& child, int64_t first, int64_t second,
                              int64_t third) {
  Object* row = prizePage->Find(child);
  // A row or label that the scene lacks is skipped, and the rest are still filled.
  if (!row) return;
  int number = 0;
  for (int64_t prize : {first, second, third}) {
    Object* text = row->Find("prize" + std::to_string(++number));
    if (text) text->Get<Label>()->SetText(NumberFormatter::ToSimpleK(double(prize)));
  }
}

void LeagueLayer::ShowPrizes() {
  for (int league = int(wire::League::Bronze); league <= int(wire::League::Ruby); ++league) {
    auto prize = [&](int place) {
      return The<LeagueManager>().GetReward(wire::GameCurrencyType::Gold, wire::League(league),
                                            place);
    };
    // The row's name ends in the number of the league. The prize for place 10 goes to the child
    // prize3, since those names count columns and not places.
    SetPrizeRow("row" + std::to_string(league), prize(1), prize(2), prize(10));
  }
}

}  // namespace game
