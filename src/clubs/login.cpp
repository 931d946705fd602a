#include "account/answer_tools.h"
#include "account/moments.h"
#include "clubs/club_league_manager.h"
#include "clubs/modals.h"
#include "foundation/yr_time.h"
#include "wire/account/user_payload.h"

// The club of a player who logs in or out.
namespace game {
namespace {

void ShowDonations(const wire::List<wire::Box<wire::DonationsReceived>>& received) {
  if (received.IsNull()) return;
  ShowInLobby(WaitlistType::DiceReceive,
              [donations = Filled(received)] { modals::OpenDonationRecieveModal(donations); });
}

void ShowLeagueResult(const wire::Box<wire::ClubLeagueResult>& result) {
  if (!result || result->coins == -1 || result->gems == -1) return;
  CurrentUser().Expect(result->coins, result->gems);
  // The league's table tells no more of it than this.
  wire::ClubLeagueResult prize{.gems = result->gems, .coins = result->coins};
  if (!NoteNews(prize)) return CurrentUser().Take(prize.coins, prize.gems);
  ShowInLobby(WaitlistType::DiceReceive, [result = *result] {
    modals::OpenClubLeagueResultModal(result.gems, result.coins, int(result.oldLeague),
                                      int(result.league), result.rank);
  });
}

const Hearer takeClub(playerFetched, [](const wire::UserPayload& payload) {
  if (const auto& club = payload.userClubData) {
    auto& league = The<ClubLeagueManager>();
    league.SetLeagueEndTime(YRTime::UnixTimeNow() + int64_t(club->LeagueTimeLeft));
    league.SetCurrentLeague(club->clubLeague);
    league.SetLeaderBoardRefreshTime(club->LBRefreshTime);
    // It may have given up asking while there was no connection.
    league.ForceRefresh();
  }
  ShowDonations(payload.donationReceived);
  ShowLeagueResult(payload.clubLeagueResult);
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
