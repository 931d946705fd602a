#include <utility>

#include "account/user_manager.h"
#include "clubs/club_league_manager.h"
#include "clubs/club_manager.h"
#include "engine/layout.h"
#include "examples/example.h"
#include "foundation/modal_manager.h"
#include "foundation/yr_time.h"
#include "wire/competitions/club_league.h"

namespace examples {
namespace {

using game::The;
using wire::ClubLeague;

constexpr std::pair<const char*, int> kClubs[] = {
    {"Red Embers", 111}, {"River Kings", 6},     {"Grey Wolves", 108},  {"Lucky Sixes", 104},
    {"Old Oaks", 103},   {"Midnight Pawns", 5},  {"Pink Dragons", 109}, {"Two Towers", 101},
    {"Blue Comets", 110}, {"Garden Club", 113},  {"Lion Hearts", 106},  {"Night Shift", 9}};

// The player's club in the middle of its group.
void FillClubLeague() {
  game::UserData& player = game::CurrentUser();
  player.clubData = wire::UserClubData{.clubCode = "Midnight Pawns",
                                       .designation = wire::ClubMemDesignation::LEADER,
                                       .clubPoints = 240,
                                       .ClubName = "Midnight Pawns",
                                       .BadgeID = 5};
  player.clubLeagueDuration = 7 * 86'400;
  wire::ClubLeagueMember standings{.currentLeague = ClubLeague::Gold2,
                                   .ClubLeagueTimeLeft = 194'400,
                                   .gems = -1,
                                   .coins = -1,
                                   .groupCount = std::size(kClubs)};
  int points = 18'350;
  for (const auto& [name, badge] : kClubs) {
    standings.members.push_back(wire::ClubLeagueData{
        .clubCode = name, .clubName = name, .badgeID = badge, .clubPoints = points});
    points -= 1'160;
  }
  standings.lastResult = wire::ClubLeagueLastResult{
      .clubPoints = 14'210, .rank = 1, .league = ClubLeague::Gold1, .selfClubPoints = 315};
  auto& league = The<game::ClubLeagueManager>();
  league.SetLeaderBoardRefreshTime(60);
  league.Reload();
  league.OnClubLeagueMember(standings);
}

const Examples clubLeague = {
    {"ClubLeagueResultModal",
     [] {
       FillClubLeague();
       The<game::ModalManager>().OpenClubLeagueResultModal(60, 25'000, 5, 6, 1);
     }},
    {"ClubLastLeagueResultModal",
     [] {
       FillClubLeague();
       The<game::ModalManager>().OpenLastLeagueModal(
           *The<game::ClubLeagueManager>().GetLastResult());
     }},
    {"ClubLeagueInfoModal",
     [] {
       FillClubLeague();
       The<game::ModalManager>().OpenClubLeagueInfoModal(1);
     }},
    {"ClubLeaguePrizeInfoModal",
     [] { The<game::ModalManager>().OpenClubLeaguePrizeInfoModal(4); }},
};

}  // namespace
}  // namespace examples
