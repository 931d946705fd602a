/*
 * Feeds group standings to ClubLeagueManager and checks what becomes of them: ranks and zones, the
 * rhythm of asking again, prizes, the result of a season and the table on the page. Nearly all of
 * it starts with a CLM answer built by Group, while prizes and the points needed for them come
 * from ConfigManager. The manager is shared with the screens, so an answer given to it shows up in
 * an open table or as a result modal. Ranks inside the code count from 0; the player's own record
 * and the texts on display count from 1.
 */
#include "clubs/club_league_manager.h"
#include "clubs/modals.h"

#include <gmock/gmock.h>

#include "account/config_manager.h"
#include "clubs/league/club_league_sub_page.h"
#include "foundation/awaited.h"
#include "foundation/yr_time.h"
#include "tests/support/game/player.h"
#include "wire/social/club_directory.h"
#include "wire/social/club_join.h"
#include "wire/social/club_prizes.h"
#include "wire/social/club_roles.h"

namespace game {
namespace {

using wire::ClubLeague;

class ClubLeagueTest : public LoggedIn {
 protected:
  ClubLeagueTest() { Me().clubLeagueDuration = 7 * 86'400; }

  // A group whose last club is the player's.
  static wire::ClubLeagueMember Group(int clubs, ClubLeague tier = ClubLeague::Silver1) {
    // Coins and gems of -1 say that there is no result to show, so a plain Group opens no modal.
    // Tests about results put in values from 0 up.
    wire::ClubLeagueMember answer{.currentLeague = tier,
                                  .ClubLeagueTimeLeft = 3600,
                                  .gems = -1,
                                  .coins = -1,
                                  .groupCount = clubs};
    for (int i = 1; i <= clubs; ++i) {
      // CLUB1 goes to the end and the others move up: Group(3) gives CLUB2, CLUB3, CLUB1 with
      // 8999, 8998 and 8997 points.
      std::string code = "CLUB" + std::to_string(i == clubs ? 1 : i + 1);
      answer.members.push_back(
          wire::ClubLeagueData{.clubCode = code, .clubName = code, .clubPoints = 9000 - i});
    }
    return answer;
  }
  // One sign for each club in order of rank: + goes up, = stays, - goes down. The zone's number is
  // the index, so it has to lie between 0 and 2.
  std::string Zones() {
    std::string zones;
    for (const auto& club : league.GetMembers()) zones += "-=+"[static_cast<int>(club->zone)];
    return zones;
  }

  ClubLeagueManager& league = The<ClubLeagueManager>();
};

TEST_F(ClubLeagueTest, ZonesOfAGroup) {
  // Three go up and three go down, but going up comes first in a small group: of five clubs only
  // two are left to fall, and of two both rise. Nobody falls from Bronze.
  struct {
    int clubs;
    ClubLeague tier;
    std::string zones;
  } cases[] = {{20, ClubLeague::Silver1, "+++==============---"},
               {20, ClubLeague::Bronze, "+++================="},
               {5, ClubLeague::Titan, "+++--"},
               {2, ClubLeague::Silver1, "++"}};
  for (const auto& c : cases) {
    Answer("CLM", Group(c.clubs, c.tier));
    EXPECT_EQ(Zones(), c.zones);
    // The same place counted in two ways: the last of 20 has rank 20 in the player's record and 19
    // in the manager.
    EXPECT_EQ(Me().clubData->rank, c.clubs);
    EXPECT_EQ(league.GetSelfRank(), c.clubs - 1);
  }
  EXPECT_EQ(league.GetLeagueData("CLUB2")->clubRank, 0);
  EXPECT_EQ(league.GetLeagueEndTime(), YRTime::UnixTimeNow() + 3600);
}

TEST_F(ClubLeagueTest, TiersHaveNamesAndBadges) {
  EXPECT_EQ(ClubLeagueManager::GetLeagueText(ClubLeague::None), "No club");
  EXPECT_EQ(ClubLeagueManager::GetLeagueText(ClubLeague::Gold2), "GOLD II");
  EXPECT_EQ(ClubLeagueManager::GetLeagueText(ClubLeague(11)), "NONE");
  // Runs past the tiers at both ends. Tiers 2 to 10 have a badge other than bronze, while -1, 0, 1
  // and 11 share the bronze one, so no value is left without a picture.
  for (int tier = -1; tier <= 11; ++tier) {
    std::string badge = ClubLeagueManager::GetLeagueBadgePath(ClubLeague(tier));
    EXPECT_TRUE(FindSprite(badge)) << badge;
    EXPECT_EQ(badge.ends_with("/bronze"), tier < 2 || tier > 10);
  }
  EXPECT_EQ(ClubLeagueManager::GetLeagueTextColor(ClubLeague(11)).top,
            (Color{0.5f, 0.5f, 0.5f, 1}));
}

// Without an answer it gives up, until there is news of a change or a new connection.
TEST_F(ClubLeagueTest, AsksUntilItIsAnswered) {
  league.SetLeaderBoardRefreshTime(60);
  EXPECT_TRUE(league.FetchData());
  game.Run(60);
  // The first request and ten repeats. After that even a direct FetchData sends nothing more.
  EXPECT_EQ(sent.size(), 11u);
  EXPECT_THAT(sent[0], testing::StartsWith(R"({"PY":null,"RH":"us","PU":"CLM")"));
  league.FetchData();
  game.Run(5);
  EXPECT_EQ(sent.size(), 11u);
  for (bool isConnection : {true, false}) {
    // Either way lifts the giving up. The list is cleared afterwards, so that only what FetchData
    // sends is counted.
    isConnection ? Answer("UG", RichPayload()) : league.ForceRefresh();
    sent.clear();
    EXPECT_TRUE(league.FetchData());
    game.Run(0.1f);
    Answer("CLM", Group(3));
    // An answer ends the repeating: ten seconds later there is still just the one CLM.
    game.Run(10);
    EXPECT_EQ(SentCodes(), "CLM");
  }
  EXPECT_FALSE(league.FetchData()) << "still fresh";
  game.Run(60);
  EXPECT_TRUE(league.FetchData());
  // Without a club there are no standings to ask for, not even after ForceRefresh.
  Me().clubData = nullptr;
  league.ForceRefresh();
  EXPECT_FALSE(league.FetchData());
}

TEST_F(ClubLeagueTest, WhoChangesClubsLearnsOfTheNewLeague) {
  for (bool isFounder : {false, true}) {
    // Leaves the manager with fresh standings, which alone would give no reason to ask. The CLM
    // expected below therefore comes from the change of club.
    Answer("CLM", Group(3));
    Answer("CLRA", wire::ClubLeaveRequestAck{.userID = Me().id});
    sent.clear();
    wire::UserClubData next{.clubCode = "CLUB2"};
    if (isFounder) {
      Answer("CGA", wire::ClubGetAck{.ucd = next});
    } else {
      Answer("CJRA", wire::ClubJoinRequestAck{.usercClubData = next});
    }
    game.Run(0.1f);
    EXPECT_THAT(SentCodes(), testing::HasSubstr("CLM")) << isFounder;
  }
}

TEST_F(ClubLeagueTest, PrizesBelongToPlaces) {
  std::string coins;
  // Ranks count from 0: the first three places have prizes of their own, 3 to 10 share 3000, and
  // from 11 on there is nothing. A rank of -1 or an unknown tier also gives 0.
  for (int rank : {-1, 0, 1, 2, 3, 10, 11, 99}) {
    coins +=
        std::to_string(
            ClubPrize(The<ConfigManager>().GetClubLeagueConfig(), ClubLeague::Gold2, rank).coins) +
        " ";
  }
  EXPECT_EQ(coins, "0 15000 10500 7500 3000 3000 0 0 ");
  EXPECT_EQ(ClubPrize(The<ConfigManager>().GetClubLeagueConfig(), ClubLeague(11), 0).coins, 0);
  EXPECT_EQ(MinClubPoints(The<ConfigManager>().GetClubLeagueConfig(), ClubLeague::Gold2), 150);
  EXPECT_EQ(MinClubPoints(The<ConfigManager>().GetClubLeagueConfig(), ClubLeague(11)), 0);
}

// --- The end of a season ---

TEST_F(ClubLeagueTest, AResultIsShownAndCollectedOnce) {
  // A value of 0 is a result without a prize and gets "Okay"; one value above 0 is enough for
  // "Collect". Only -1 in both means that there is nothing to tell.
  struct {
    int coins, gems;
    bool isShown;
    const char* button;
  } cases[] = {{-1, -1, false, ""},      {0, -1, true, "Okay"},
               {-1, 0, true, "Okay"},    {2'000, -1, true, "Collect"},
               {0, 45, true, "Collect"}, {2'000, 45, true, "Collect"}};
  WaitlistManager::Instance()->Resume();
  for (const auto& c : cases) {
    SCOPED_TRACE(testing::Message() << c.coins << " " << c.gems);
    Me().gold = Me().gems = 100;
    wire::ClubLeagueMember answer = Group(3);
    answer.coins = c.coins;
    answer.gems = c.gems;
    Answer("CLM", answer);
    game.Run(2);
    ASSERT_EQ(The<ModalManager>().IsModalOpenByName("ClubLeagueResultModal"), c.isShown);
    EXPECT_EQ(Me().gold, 100) << "not before it is collected";
    if (!c.isShown) continue;
    EXPECT_TRUE(game.Shows("Your club did not take part")) << "the last season is not known";
    game.Tap(c.button);
    // Going back after the tap must not pay a second time.
    game.Back();
    game.Run(1);
    // A -1 counts as nothing here: adding it as it stands would take a coin or a gem away.
    EXPECT_EQ(Me().gold, 100 + std::max(c.coins, 0));
    EXPECT_EQ(Me().gems, 100 + std::max(c.gems, 0));
    game.Run(8);
    EXPECT_FALSE(The<ModalManager>().IsModalOpen());
  }
  // A game that begins sweeps it away.
  Me().gold = 100;
  wire::ClubLeagueMember missed = Group(3);
  missed.coins = 3'000;
  Answer("CLM", missed);
  game.Run(2);
  ASSERT_TRUE(The<ModalManager>().IsModalOpen());
  // Changing the scene closes the modal before any tap, and the prize is paid all the same: 100 +
  // 3,000 = 3,100.
  game.LoadScene("HomeScene");
  EXPECT_EQ(Me().gold, 3'100);
  // Told once more after a break, it is missing in what the player owns, but was seen.
  Me().gold = 100;
  wire::ClubLeagueMember again = Group(3);
  again.coins = 2'000;
  again.gems = 45;
  // After a new connection the sum is paid without a modal or a tap: 100 + 2,000 = 2,100.
  Awaited::OnConnected();
  Answer("CLM", again);
  game.Run(2);
  EXPECT_FALSE(The<ModalManager>().IsModalOpen());
  EXPECT_EQ(Me().gold, 2'100);
}

TEST_F(ClubLeagueTest, AResultTellsWhereTheClubGoes) {
  // The message follows from comparing the two tiers. The rank is shown one higher, so 99 reads as
  // #100, and 100 is already outside the places and counts as not taking part.
  struct {
    int before, now, rank;
    const char* message;
    const char* place;
  } cases[] = {{4, 5, 0, "Up you go, all together!", "Rank #1"},
               {4, 4, 99, "Your club holds its league", "Rank #100"},
               {4, 3, 100, "Down one league. You will be back!", "Your club did not take part"}};
  for (const auto& c : cases) {
    modals::OpenClubLeagueResultModal(1, 1, c.before, c.now, c.rank);
    game.Run();
    EXPECT_TRUE(game.Shows(c.message));
    EXPECT_TRUE(game.Shows(c.place));
  }
}

TEST_F(ClubLeagueTest, TheLastSeasonTellsWhatThePlayerHasWon) {
  // A prize needs both a place and enough points of the player's own. Rank 10 with 150 points gets
  // 3K; rank 11 is one place too low, and 149 is one point short of Gold2's 150 even for the first
  // club.
  struct {
    wire::ClubLeagueLastResult last;
    std::vector<std::string> shown;
  } cases[] = {{{9'000, 10, ClubLeague::Gold2, 150}, {"Rank #11", "3K", "8"}},
               {{9'000, 11, ClubLeague::Gold2, 150}, {"Rank #12", "0"}},
               {{9'000, 0, ClubLeague::Gold2, 149}, {"Rank #1", "149", "0"}},
               {{0, 100, ClubLeague::Gold2, 0}, {"Your club did not take part"}},
               {{0, 0, ClubLeague::None, 500}, {"Your club did not take part", "500", "0"}}};
  for (const auto& c : cases) {
    modals::OpenLastLeagueModal(c.last);
    game.Run();
    for (const std::string& text : c.shown) EXPECT_TRUE(game.Shows(text)) << text;
    // Only the first case pays 3K. The remainder keeps the index inside the list: with a single
    // text, 1 % 1 is 0, and that text is compared instead.
    EXPECT_EQ(game.Shows("3K"), c.shown[1 % c.shown.size()] == "3K");
  }
}

// --- The table ---

TEST_F(ClubLeagueTest, TheTableFollowsTheGroup) {
  Object& page = game.OpenXml("<Box size='800 900'><Include src='Clubs/ClubLeagueSubPage'/></Box>");
  // Counts active items only, since rows no longer needed may remain as inactive objects. The 3
  // taken off are the items for the first three places, which are there besides the rows.
  auto rows = [&] {
    int count = 0;
    std::vector<ClubLeagueScrollItem*> items;
    page.CollectInChildren(items);
    for (auto* item : items) count += item->Owner().IsActive();
    return count - 3;
  };
  EXPECT_EQ(rows(), 3) << "free places";
  // Few, many and fewer again, so the table has to grow and also to shrink: 2 clubs keep the three
  // free rows, 30 need 27 and 8 need 5.
  for (int clubs : {2, 30, 8}) {
    Answer("CLM", Group(clubs));
    game.Run(0.2f);
    EXPECT_EQ(rows(), std::max(clubs - 3, 3));
    EXPECT_TRUE(game.Shows("CLUB1")) << "the player's own";
    EXPECT_EQ(game.Shows("No club"), clubs == 2);
  }
}

TEST_F(ClubLeagueTest, AnOpenTableIsAskedForAnewWhenItIsOld) {
  league.SetLeaderBoardRefreshTime(60);
  league.ForceRefresh();
  game.OpenXml("<Box size='800 900'><Include src='Clubs/ClubLeagueSubPage'/></Box>");
  // The second round shows that the 60 seconds start anew with each answer: after 45 the table is
  // still quiet, after 65 it has asked.
  for (int asked : {1, 2}) {
    game.Run(10);
    Answer("CLM", Group(8));
    sent.clear();
    game.Run(45);
    EXPECT_EQ(SentCodes(), "") << asked;
    game.Run(20);
    EXPECT_THAT(SentCodes(), testing::StartsWith("CLM")) << asked;
  }
}

TEST_F(ClubLeagueTest, TheRulesHaveSixPages) {
  modals::OpenClubLeagueInfoModal(6);
  game.Run(1.5f);
  EXPECT_FALSE(game.IsShown("nextBtn"));
  // Five taps lead from page 6 to page 1. The pause after each lets the page settle before the
  // next tap.
  for (int page = 5; page >= 1; --page) {
    game.Tap("prevBtn");
    game.Run(0.5f);
  }
  EXPECT_FALSE(game.IsShown("prevBtn"));
  EXPECT_TRUE(game.IsShown("nextBtn"));
}

}  // namespace
}  // namespace game
