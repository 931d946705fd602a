/*
 * Asks for confirmation before the player leaves a club and sends the request. Initialize chooses
 * the message: a plain question, or one that tells whether the club points are kept, which depends
 * on the days spent in the club. OnClickLeave checks membership and network, sends "CLR", raises
 * the spinner layer and closes.
 */
#include "clubs/info/club_leave_modal.h"

#include "account/user_manager.h"
#include "clubs/modals.h"
#include "engine/component_type.h"
#include "foundation/event_manager.h"
#include "foundation/number_formatter.h"
#include "foundation/yr_time.h"
#include "net/modals.h"
#include "net/network.h"
#include "social/club_manager.h"
#include "wire/social/club_roles.h"

namespace game {
namespace {

const Components<ClubLeaveModal> components;

constexpr int kLastPage = 6;
// Counted in full days as DaysInClub measures them; the fourth one is enough.
constexpr int64_t kDaysToKeepPoints = 4;

// A season of the club league has seven days, however long it takes.
int64_t DaysInClub(const UserData& player) {
  // With a season of 700 seconds a day lasts 100, so a stay of 450 gives 4 days and one of 399
  // gives 3. The player must be in a club, as clubData is read unchecked.
  auto day = int64_t(player.clubLeagueDuration / 7);
  int64_t stay = YRTime::UnixTimeNow() - int64_t(player.clubData->ClubJoinTime);
  // A season shorter than 7 seconds makes the day 0; the test avoids dividing by it, and the stay
  // then counts as 0 days.
  return day > 0 ? stay / day : 0;
}

}  // namespace

void ClubLeaveModal::Initialize() {
  const UserData& player = CurrentUser();
  const auto& club = The<ClubManager>().GetClubData();
  // The test of clubData belongs here because both DaysInClub and the points below read it.
  bool concernsPoints = club && club->LeaveLogic == 1 && player.clubData;
  pointsLine->SetActive(concernsPoints);
  if (!concernsPoints) return message->SetTag("LEAVE_CLUB_SURE");
  bool keepsPoints = DaysInClub(player) >= kDaysToKeepPoints;
  std::string all = NumberFormatter::ToSimpleK(double(player.clubData->clubPoints));
  message->SetTag(keepsPoints ? "CLUB_LEAVE_INFO_2" : "CLUB_LEAVE_INFO_1");
  // Shows what is kept out of the whole: all of it or "0", never a part.
  points->SetText((keepsPoints ? all : "0") + "/" + all);
}

void ClubLeaveModal::OnClickLeave() {
  const UserData& player = CurrentUser();
  if (!player.clubData || modals::CanShowNetworkError(true)) return;
  Network::Send("us", "CLR",
                wire::ClubLeaveRequest{.clubCode = player.clubData->clubCode, .userID = player.id});
  Raise("full-spinner-layer");
  CloseModal();
}

void ClubLeaveModal::OnClickMoreInfo() { modals::OpenClubLeagueInfoModal(kLastPage); }

}  // namespace game
