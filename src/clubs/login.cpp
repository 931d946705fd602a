/*
 * Carries club data from the login payload into ClubLeagueManager, then shows donations and last
 * season's result. The same manager is refreshed when club points change and cleared on logout.
 */
#include "account/moments.h"
#include "clubs/club_league_manager.h"
#include "clubs/modals.h"
#include "foundation/yr_time.h"
#include "lobby/popups.h"
#include "wire/account/user_payload.h"

// The club of a player who logs in or out.
namespace game {
namespace {

void ShowDonations(const wire::List<wire::Box<wire::DonationsReceived>>& received) {
  if (received.IsNull()) return;
  ShowInLobby(WaitlistType::DiceReceive,
              [donations = Filled(received)] { modals::OpenDonationRecieveModal(donations); });
}

const Hearer takeClub(playerFetched, [](const wire::UserPayload& payload) {
  if (const auto& club = payload.userClubData) {
    auto& league = The<ClubLeagueManager>();
    // The payload tells how much time is left, but the manager keeps a moment: with 3600 left at
    // 10000, the end is 13600.
    league.SetLeagueEndTime(YRTime::UnixTimeNow() + int64_t(club->LeagueTimeLeft));
    league.SetCurrentLeague(club->clubLeague);
    league.SetLeaderBoardRefreshTime(club->LBRefreshTime);
    // It may have given up asking while there was no connection.
    league.ForceRefresh();
  }
  ShowDonations(payload.donationReceived);
  const auto& result = payload.clubLeagueResult;
  // A -1 in either coins or gems means there is nothing to show.
  if (result && result->coins != -1 && result->gems != -1) ClubLeagueManager::ShowResult(*result);
});

const Hearer askAnew(clubPointsChanged, [] { The<ClubLeagueManager>().ForceRefresh(); });

const Hearer forgetClub(loggedOut, [] {
  auto& league = The<ClubLeagueManager>();
  league.Reload();
  league.ForceRefresh();
  league.selfData = nullptr;
  league.leagueEndTime = 0;
});

}  // namespace
}  // namespace game
