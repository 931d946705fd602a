/*
 * Shows the club league and the modals about a single club, with a made-up group of twelve clubs.
 * FillClubLeague prepares the user and the ClubLeagueManager; FillClub builds on it and adds a
 * club with seven members for the ClubManager. The examples then open a modal directly, or load
 * the lobby through OpenLobby and look at the page or tile there. Data goes in before anything is
 * opened, so that the screens find it when they start.
 */
#include <utility>

#include "account/user_manager.h"
#include "clubs/club_league_manager.h"
#include "clubs/modals.h"
#include "examples/example.h"
#include "foundation/yr_time.h"
#include "lobby/table_manager.h"
#include "social/club_manager.h"
#include "wire/competitions/club_league.h"

namespace examples {
namespace {

using game::The;
using wire::ClubLeague;

// Name and badge, from first to last place: FillClubLeague gives out points in this order, so
// moving a club changes its rank.
constexpr std::pair<const char*, int> kClubs[] = {
    {"Red Embers", 111},  {"River Kings", 6},    {"Grey Wolves", 108},  {"Lucky Sixes", 104},
    {"Old Oaks", 103},    {"Midnight Pawns", 5}, {"Pink Dragons", 109}, {"Two Towers", 101},
    {"Blue Comets", 110}, {"Garden Club", 113},  {"Lion Hearts", 106},  {"Night Shift", 9}};

// The name has to match an entry of kClubs exactly, otherwise no row gets the player's club code.
constexpr std::string_view kOwnClub = "Midnight Pawns", kOwnCode = "K7PD2";

// The player's club in the middle of its group.
void FillClubLeague() {
  game::UserData& player = game::CurrentUser();
  player.clubData = wire::UserClubData{.clubCode = kOwnCode,
                                       .designation = wire::ClubMemDesignation::LEADER,
                                       .clubPoints = 240,
                                       .ClubName = "Midnight Pawns",
                                       .BadgeID = 5};
  // A full league lasts a week, 604,800 seconds. The 194,400 seconds left below are two and a
  // quarter days.
  player.clubLeagueDuration = 7 * 86'400;
  wire::ClubLeagueMember standings{.currentLeague = ClubLeague::Gold2,
                                   .ClubLeagueTimeLeft = 194'400,
                                   .gems = -1,
                                   .coins = -1,
                                   .groupCount = std::size(kClubs)};
  // Points fall by 1,160 a place: 18,350 for the first, 12,550 for the player's club in sixth and
  // 5,590 for the last.
  int points = 18'350;
  for (const auto& [name, badge] : kClubs) {
    // Other clubs use their name as code, which keeps codes distinct. The player's club gets the
    // same code as in the user's clubData, which ties the row to the player.
    standings.members.push_back(wire::ClubLeagueData{.clubCode = name == kOwnClub ? kOwnCode : name,
                                                     .clubName = name,
                                                     .badgeID = badge,
                                                     .clubPoints = points});
    points -= 1'160;
  }
  // Last week's league and this week's differ, Gold1 and Gold2. The last result example reads this
  // back from the manager.
  standings.lastResult = wire::ClubLeagueLastResult{
      .clubPoints = 14'210, .rank = 1, .league = ClubLeague::Gold1, .selfClubPoints = 315};
  auto& league = The<game::ClubLeagueManager>();
  league.SetLeaderBoardRefreshTime(60);
  // Reload comes before the standings are handed over, so it cannot undo them.
  league.Reload();
  league.OnClubLeagueMember(standings);
}

// The frame of zero length lets the new scene set itself up without time passing. Callers may then
// use TableManager::InScene().
void OpenLobby() {
  engine::World& world = *engine::World::Current();
  world.LoadScene("HomeScene");
  world.Frame(0);
}

// A club as its members see it.
void FillClub(wire::ClubMemDesignation role) {
  // Must come first: it creates the clubData that is changed below, and it sets the role to
  // LEADER, which the role asked for then replaces.
  FillClubLeague();
  game::UserData& player = game::CurrentUser();
  player.clubMaxMembers = 50;
  player.clubData->designation = role;
  // Joined five days ago, 432,000 seconds before now.
  player.clubData->ClubJoinTime = static_cast<float>(game::YRTime::UnixTimeNow() - 5 * 86'400);
  wire::ClubData club{.name = "Midnight Pawns",
                      .clubCode = kOwnCode,
                      .badgeID = 5,
                      .languageCode = "EN",
                      .countryCode = "DE",
                      .minimumLevel = 10,
                      .size = 7,
                      .description = "Late players, good manners. New friends welcome!",
                      .donation = 312,
                      .weeklyClubPoints = 6'480,
                      .LeaveLogic = 1};
  constexpr const char* kNames[] = {"Leo", "Mariam", "Rahim", "Omar", "Sofia", "Noah", "Nour"};
  int points = 1'240;
  for (int i = 0; i < std::ssize(kNames); ++i) {
    // The last name stands for the player and takes the player's game code and role, though it is
    // shown as "Nour". That row has 1,240 - 6 * 135 = 430 points and 52 - 42 = 10 donations. The
    // first name is always the co-leader.
    bool isPlayer = i == std::ssize(kNames) - 1;
    club.memberData.push_back(
        wire::MemberData{.userID = std::to_string(i),
                         .gameCode = isPlayer ? player.gameCode : wire::Text(kNames[i]),
                         .name = kNames[i],
                         .Designation = isPlayer ? role
                                        : i == 0 ? wire::ClubMemDesignation::COLEADER
                                                 : wire::ClubMemDesignation::MEMBER,
                         .ClubPoints = points,
                         .Donations = 52 - 7 * i,
                         .AvatarID = "avatar_" + std::to_string(i + 1)});
    points -= 135;
  }
  The<game::ClubManager>().SetClubData(club);
}

const Examples clubLeague = {
    {"ClubInfoModal",
     [] {
       FillClub(wire::ClubMemDesignation::LEADER);
       game::modals::OpenClubInfoModal(std::string(kOwnCode));
     }},
    {"ClubLeaveModal",
     [] {
       FillClub(wire::ClubMemDesignation::MEMBER);
       game::modals::OpenClubLeaveModal();
     }},
    {"ClubEditModal",
     [] {
       FillClub(wire::ClubMemDesignation::LEADER);
       game::modals::OpenClubEditModal();
     }},
    {"ClubCreateSuccessModal",
     [] {
       FillClubLeague();
       game::modals::OpenClubCreateSuccesModal();
     }},
    {"ChooseClubBadgeModal", [] { game::modals::OpenChooseClubBadgeModal(); }},
    {"ChooseLanguageModal", [] { game::modals::OpenChooseLanguageModal(); }},
    {"ClubLeagueSubPage",
     [] {
       // The club and league are filled before the lobby loads, and the page is opened only once
       // the scene is there.
       FillClub(wire::ClubMemDesignation::LEADER);
       OpenLobby();
       game::TableManager::InScene()->OpenClub(true);
     }},
    {"ClubLeagueLobbyTile",
     [] {
       FillClubLeague();
       // The layout of the tiles is set before the scene loads, so the lobby starts with this
       // single entry.
       game::CurrentUser().lobbyTileLayout = {0};
       OpenLobby();
     }},
    {"ClubLeagueResultModal",
     [] {
       FillClubLeague();
       game::modals::OpenClubLeagueResultModal(60, 25'000, 5, 6, 1);
     }},
    {"ClubLastLeagueResultModal",
     [] {
       FillClubLeague();
       // The result is dereferenced, so FillClubLeague has to run first to supply one.
       game::modals::OpenLastLeagueModal(*The<game::ClubLeagueManager>().GetLastResult());
     }},
    {"ClubLeagueInfoModal",
     [] {
       FillClubLeague();
       game::modals::OpenClubLeagueInfoModal(1);
     }},
    {"ClubLeaguePrizeInfoModal", [] { game::modals::OpenClubLeaguePrizeInfoModal(4); }},
};

}  // namespace
}  // namespace examples
