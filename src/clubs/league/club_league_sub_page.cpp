/*
 * Shows the group's table on a podium and in rows, with a clock for the season. Draw uses what
 * ClubLeagueManager holds; FetchData asks for more, and the club-league-data event draws again.
 * The clock and the user-get event ask through AskAnew, which sets keepsPlace_ so that the next
 * Draw leaves the scroll position alone; other draws go to the player's own club.
 */
#include "clubs/league/club_league_sub_page.h"

#include <algorithm>
#include <utility>

#include "account/config_manager.h"
#include "account/user_manager.h"
#include "clubs/club_league_manager.h"
#include "clubs/modals.h"
#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "foundation/locale_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/yr_time.h"
#include "wire/social/club_prizes.h"

namespace game {
namespace {

const Components<ClubLeagueSubPage> components;

constexpr const char* kClock = "clock";
constexpr size_t kFewestRows = 3;

}  // namespace

void ClubLeagueSubPage::OnCreated() {
  ListenWhileShown("club-league-data", this, &ClubLeagueSubPage::OnClubLeagueMemberList);
  ListenWhileShown("locale-change", this, &ClubLeagueSubPage::Draw);
  ListenWhileShown("user-get", this, &ClubLeagueSubPage::AskAnew);
}

void ClubLeagueSubPage::OnEnabled() {
  if (!The<UserManager>().GetUser()) return;
  // Cleared before drawing, so that opening the page scrolls to the player's club even if an
  // earlier request left it set.
  keepsPlace_ = false;
  Draw();
  // The table on hand is drawn first; the spinner turns above it if FetchData returns true.
  spinner->SetActive(The<ClubLeagueManager>().FetchData());
  Repeat(kClock, 0.01f, 1, [this] { UpdateTimeLeft(); });
}

void ClubLeagueSubPage::OnDisabled() { CancelRepeat(kClock); }

void ClubLeagueSubPage::AskAnew() {
  if (!The<ClubLeagueManager>().FetchData()) return;
  // Set only when FetchData returns true; the clock comes by at every tick, and would otherwise
  // keep each later draw from scrolling.
  keepsPlace_ = true;
  spinner->SetActive(true);
}

void ClubLeagueSubPage::OnClubLeagueMemberList() {
  spinner->SetActive(false);
  Draw();
}

void ClubLeagueSubPage::Draw() {
  auto& standings = The<ClubLeagueManager>();
  minPoints->SetTag(
      "EARN_MIN_CP_FOR_REWARDS",
      {{"CLUB_POINTS", std::to_string(MinClubPoints(The<ConfigManager>().GetClubLeagueConfig(),
                                                    standings.GetCurrentLeague()))}});
  league->Show(standings.GetCurrentLeague());
  const auto& clubs = standings.GetMembers();
  // The maximum is taken before subtracting, so the unsigned result can't wrap. With a podium of
  // 3, two clubs give max(2, 6) - 3 = 3 rows and twenty give 17.
  size_t rowCount = std::max(clubs.size(), podium.size() + kFewestRows) - podium.size();
  while (rows_.size() < rowCount) {
    rows_.push_back(Instantiate(rowPrefab, rowHolder.get()).Get<ClubLeagueScrollItem>());
  }
  // One index runs through podium and rows: with a podium of 3, place 3 is the first row. Places
  // past the last club are passed as null, and rows left from a longer table are hidden.
  for (size_t i = 0; i < podium.size() + rows_.size(); ++i) {
    auto& item = i < podium.size() ? podium[i] : rows_[i - podium.size()];
    item->SetInfo(i < clubs.size() ? clubs[i].get() : nullptr, int(i));
    item->Owner().SetActive(i < podium.size() + rowCount);
  }
  // Reads and clears the flag, so it holds for a single draw.
  if (std::exchange(keepsPlace_, false)) return;
  // New rows have no places yet.
  After(0.05f, [this] { GoToSelfCard(); });
}

// As far as it takes to see it with the next one.
void ClubLeagueSubPage::GoToSelfCard() {
  auto own = std::ranges::find_if(
      rows_, [](const auto& row) { return row->Owner().IsActive() && row->IsOwn(); });
  // A club on the podium has no row, so the list goes to its top, which is 1 on the vertical axis.
  if (own == rows_.end()) return scroll->SetNormalisedPosition({0, 1});
  const Object& row = (*own)->Owner();
  Object& content = scroll->Content();
  float top = content.LocalRect().Max().y - content.ToLocal(row.Position()).y;
  float hidden = content.Size().y - scroll->Owner().Size().y;
  // How far the list must move for the row and the one after it to fit. With the row 900 below the
  // top, 100 high, and a view of 600, that is 900 + 150 - 600 = 450. If the content is 2000 high,
  // 1400 are hidden, so the position becomes 1 - 450 / 1400, about 0.68.
  float below = top + 1.5f * row.Size().y - scroll->Owner().Size().y;
  // A row already in view gives a negative value, clamped to 0; content that fits avoids the
  // division.
  float passed = hidden > 0 ? std::clamp(below / hidden, 0.0f, 1.0f) : 0;
  scroll->SetNormalisedPosition({0, 1 - passed});
}

std::string ClubLeagueSubPage::TimeLeft() const {
  auto& standings = The<ClubLeagueManager>();
  std::string left = standings.GetTimeText(false);
  // Once time is up the manager's text stands alone, without the words before it.
  if (standings.GetTimeLeft() <= 0) return left;
  return Localized("ENDS_IN") + " " + left;
}

void ClubLeagueSubPage::UpdateTimeLeft() {
  if (!The<UserManager>().GetUser()) return;
  int left = The<ClubLeagueManager>().GetTimeLeft();
  float season = CurrentUser().clubLeagueDuration;
  timer->SetText(TimeLeft());
  // The bar shows the share of the season still left: 1 day of 4 fills a quarter. A duration of 0
  // leaves it empty.
  timerFill->SetFillAmount(season > 0 ? std::clamp(float(left) / season, 0.0f, 1.0f) : 0);
  if (left < 0) spinner->SetActive(true);
  AskAnew();
}

void ClubLeagueSubPage::OnClickTimer() { FloatMessage(TimeLeft()); }

void ClubLeagueSubPage::OpenClubLeagueLastResult() {
  Click();
  const auto& last = The<ClubLeagueManager>().GetLastResult();
  // There may be no last result, and then nothing opens.
  if (last) modals::OpenLastLeagueModal(*last);
}

void ClubLeagueSubPage::OpenClubLeagueInfo() {
  Click();
  modals::OpenClubLeagueInfoModal(1);
}

}  // namespace game
