/*
 * Checks the league: first the rules for who moves up or down and how gifts open along a track of
 * points, then the screen with a logged-in player. The screen tests build an "LM" answer that puts
 * the player last of ten, hand it to the client, open the modal and look at what is shown and
 * sent. The manager keeps standings and a waiting result apart from the modal, so an answer can
 * come before the screen is opened, and several tests rely on that.
 */
#include "competitions/league_manager.h"
#include "competitions/modals.h"

#include <gmock/gmock.h>

#include "competitions/league/league_rules.h"
#include "foundation/event_payloads.h"
#include "tests/support/game/player.h"

namespace game {
namespace {

using testing::ElementsAre;
using wire::League;

// --- Rules ---

TEST(LeagueRules, ZonesOfAGroup) {
  // One sign for each rank from the top: + moves up, = stays, - moves down. Four players are too
  // few for anyone to move, Ruby has no way up and Bronze no way down.
  struct {
    int players;
    League league;
    std::string zones;
  } cases[] = {{4, League::Gold, "===="},        {5, League::Gold, "+===-"},
               {7, League::Gold, "+====--"},     {10, League::Gold, "++======--"},
               {10, League::Ruby, "========--"}, {10, League::Bronze, "++========"}};
  for (const auto& c : cases) {
    std::string zones;
    for (int rank = 1; rank <= c.players; ++rank) {
      // ZoneOf gives -1, 0 or 1, and adding 1 makes it an index into the three signs. Rank 1 of 5
      // in Gold gives 1, so index 2, a plus.
      zones += "-=+"[ZoneOf(rank, c.players, c.league) + 1];
    }
    EXPECT_EQ(zones, c.zones);
  }
  EXPECT_EQ(LeagueOfZone(League::Silver, 1), League::Gold);
  EXPECT_EQ(LeagueOfZone(League::Silver, -1), League::Bronze);
  // At either end of the leagues the zone has no effect.
  EXPECT_EQ(LeagueOfZone(League::Ruby, 1), League::Ruby);
  EXPECT_EQ(LeagueOfZone(League::Bronze, -1), League::Bronze);
}

TEST(LeagueRules, NamesAndBadges) {
  EXPECT_STREQ(LeagueText(League::None), "None");
  EXPECT_STREQ(LeagueText(League::Ruby), "Ruby");
  // Numbers outside the known leagues must not be used as an index into names or badges; they fall
  // back to "NONE" and badge 0.
  for (int unknown : {-1, 7}) {
    EXPECT_STREQ(LeagueText(League(unknown)), "NONE");
    EXPECT_EQ(LeagueBadge(League(unknown)), "Sprites/Badges/badge_0");
  }
}

TEST(LeagueRules, TheTrackFillsBetweenItsGifts) {
  const wire::List<int64_t> points = {1000, 3000, 6000};
  // Gifts stand at equal distances whatever their points, so each gap takes 100 of the 300 units.
  // A score of 2000 is halfway from 1000 to 3000: one full gap and half of the next, 150. Scores
  // below zero and beyond the last gift are held at the ends.
  const std::pair<int64_t, float> cases[] = {
      {-5, 0}, {0, 0}, {500, 50}, {2000, 150}, {3000, 200}, {6000, 300}, {int64_t{1} << 40, 300}};
  for (auto [score, width] : cases) {
    EXPECT_NEAR(FilledTrack(points, score) * 300, width, 0.01) << score;
  }
  EXPECT_EQ(FilledTrack({}, 10), 0);

  using enum GiftState;
  std::vector<GiftState> states;
  // A score of 3500 has passed 1000 and 3000 but not 6000. The last argument says that one gift
  // has been taken, which leaves the second one to claim.
  for (int gift : {0, 1, 2}) states.push_back(StateOfGift(points, gift, 3500, 1));
  EXPECT_THAT(states, ElementsAre(kOpened, kClaimable, kLocked));
}

// --- The screen ---

class LeagueTest : public LoggedIn {
 protected:
  LeagueTest() { LogIn(Payload()); }
  static wire::UserPayload Payload() {
    wire::UserPayload payload = RichPayload();
    payload.xp = 20'000;
    return payload;
  }
  // The player is the last one of ten.
  static wire::LeagueMember Group(League league = League::Silver, int64_t score = 12'500) {
    wire::LeagueMember answer{
        .self = wire::LeagueSelf{.coins = score, .rank = 10, .league = league, .timeLeft = 100}};
    for (int rank = 1; rank <= 10; ++rank) {
      wire::Text id = rank == 10 ? "user-1" : "rival-" + std::to_string(rank);
      // Scores fall by one with each rank, from score + 9 down to exactly score at rank 10, so the
      // player's row agrees with the coins given for the player.
      answer.members.push_back(wire::LeagueData{
          .userId = id, .name = "Somebody", .score = score + 10 - rank, .rank = rank});
    }
    return answer;
  }
  void OpenLeague() {
    modals::OpenLeagueModal();
    game.Run(1);
  }

  LeagueManager& league = The<LeagueManager>();
};

TEST_F(LeagueTest, OpensWithWhatThereIsToSee) {
  // The payload brings 20,000 xp, so a minimum of a million locks the league and a minimum of 0
  // opens it.
  Me().leagueMinXp = 1'000'000;
  OpenLeague();
  EXPECT_TRUE(game.IsShown("leagueLock"));
  EXPECT_FALSE(game.IsShown("playBtn"));
  Me().leagueMinXp = 0;
  modals::OpenLeagueModal();
  EXPECT_TRUE(game.IsShown("playBtn"));

  // Stale standings are fetched first.
  league.SetSelfData(League::Silver, 100, 0, 0, nullptr);
  modals::OpenLeagueModal();
  EXPECT_TRUE(game.IsShown("spinner"));
  EXPECT_EQ(SentCodes(), "LM");
  wire::LeagueMember group = Group();
  // The list can hold null entries, and the screen has to skip them.
  group.members.insert(group.members.begin(), nullptr);  // a gap
  Answer("LM", group);
  game.Run();
  EXPECT_FALSE(game.IsShown("spinner"));
  EXPECT_TRUE(game.Shows("Silver league"));
  EXPECT_TRUE(game.Shows("Somebod"));
}

TEST_F(LeagueTest, StandingsComeOnceTheServerCanBeReached) {
  league.SetSelfData(League::Silver, 100, 0, 0, nullptr);
  auto server = std::exchange(Network::standIn, nullptr);
  OpenLeague();
  Network::standIn = server;
  game.Run(4);
  EXPECT_EQ(SentCodes(), "LM");
}

// The lobby shows it after a game, when the player may just have been described anew.
TEST_F(LeagueTest, TheScoreOutlivesANewLogin) {
  Answer("LM", Group(League::Silver, 12'500));
  // This call brings no score of its own, so the one from the last answer has to stay.
  league.SetSelfData(League::Silver, 100, 0, 9, nullptr);
  EXPECT_EQ(league.GetSelf()->coins, 12'500);
}

TEST_F(LeagueTest, TheOwnRowAtTheEdgeLeadsToItsPlace) {
  Answer("LM", Group());
  modals::OpenLeagueModal();
  game.Run(1);
  ASSERT_TRUE(game.IsShown("myCard"));
  game.Tap("myCard");
  game.Run(1);
  // The card stands for a row that is out of view. The tap brings that row into view, which makes
  // the card needless, and must not open a profile as well.
  EXPECT_FALSE(game.IsShown("myCard"));
  EXPECT_FALSE(The<ModalManager>().IsModalOpenByName("ProfileModal"));
}

TEST_F(LeagueTest, GiftsAreClaimedOneAfterTheOther) {
  Answer("LM", Group(League::Silver, 12'500));
  OpenLeague();
  sent.clear();
  // Looks the icons up anew at each call, so that no pointer found before an answer is used after
  // it.
  auto gifts = [&] {
    std::vector<Object*> found;
    for (size_t i = 0; i < game.Find("iconContainer").ChildCount(); ++i) {
      found.push_back(&game.Find("iconContainer").Child(i));
    }
    return found;
  };
  // The second one is ready as well, but tells only what is in it.
  game.TapAt(gifts()[1]->Position());
  EXPECT_EQ(SentCodes(), "");
  EXPECT_TRUE(game.IsShown("giftTooltip"));
  game.TapAt(gifts()[0]->Position());
  // The second tap comes before the answer and must not send a second claim.
  game.TapAt(gifts()[0]->Position());
  EXPECT_EQ(SentCodes(), "LME");
  int64_t gold = Me().gold;
  Answer("LMA", wire::LeagueMilestoneAck{.leagueMilestone = 1,
                                         .league = League::Silver,
                                         .count = 1000,
                                         .currencyType = wire::GameCurrencyType::Gold});
  EXPECT_EQ(Me().gold, gold + 1000);
  game.Run(1);
  game.TapAt({0, 0});
  game.TapAt(gifts()[0]->Position());
  EXPECT_FALSE(game.IsShown("giftTooltip")) << "it is empty";
  // The answer has marked the first gift as taken, so now the second one can be claimed and sends
  // its own request.
  game.TapAt(gifts()[1]->Position());
  EXPECT_EQ(SentCodes(), "LME, LME");
}

TEST_F(LeagueTest, AResultIsCreditedOnceAndThenShown) {
  wire::LeagueMember answer = Group(League::Gold);
  answer.result = wire::LeagueResult{
      .oldLeague = League::Silver, .league = League::Gold, .gems = 100, .coins = 20'000, .rank = 1};
  int64_t gold = Me().gold;
  Answer("LM", answer);
  // The gold is added when the answer comes, not when the player collects it; the tap on Collect
  // later must leave the sum alone.
  EXPECT_EQ(Me().gold, gold + 20'000);
  EXPECT_EQ(Waiting(WaitlistType::League), 1);
  OpenLeague();
  EXPECT_TRUE(game.Shows("Up you go! You reached Gold"));
  std::vector<int64_t> shown;
  Listen("currency-value",
         [&](const EventData* data) { shown.push_back(data->As<EventDataCurrency>()->count); });
  game.Tap("Collect");
  // A second tap must not start the coins again: twenty values are expected, not forty.
  game.Tap("Collect");
  EXPECT_FALSE(league.GetLeagueResult());
  game.RunUntil([] { return !The<ModalManager>().IsModalOpen(); });
  ASSERT_EQ(shown.size(), 20u) << "ten coins and ten gems fly";
  // Ten coins share 20,000, so each one adds 2,000 to the number shown. The first lands at 18,000
  // below the true balance, which was complete all along.
  EXPECT_EQ(shown[0], Me().gold - 18'000);
  EXPECT_EQ(shown.back(), Me().gems);
  EXPECT_EQ(Me().gold, gold + 20'000);

  // Without a reward there is nothing to wait for. It also waits for who played while the season
  // ended, although the end of the game asks for the standings once more.
  answer.result =
      wire::LeagueResult{.oldLeague = League::Silver, .league = League::Bronze, .rank = 30};
  Answer("LM", answer);
  Answer("LM", Group(League::Bronze));
  OpenLeague();
  game.Tap("Okay");
  game.Run(0.5f);
  EXPECT_FALSE(The<ModalManager>().IsModalOpen());
}

TEST_F(LeagueTest, ThePrizeOfTheSeasonBeforeIsAmongWhatThePlayerHas) {
  wire::LeagueMember answer = Group(League::Gold);
  answer.lastResult = wire::LeagueLastResult{.score = 9000, .rank = 1, .league = League::Silver};
  Answer("LM", answer);
  // Set after the answer, so the screen has to show these balances as they are, without adding the
  // old prize to them.
  Me().gold = 444'000;
  Me().gems = 777;
  OpenLeague();
  game.Tap("lastLeagueBtn");
  game.Run();
  EXPECT_TRUE(game.Shows("444K") && game.Shows("777")) << testing::PrintToString(game.Texts());
}

TEST_F(LeagueTest, ASeasonThatEndsIsFollowedByOneRequest) {
  Answer("LM", Group());
  sent.clear();
  // The group has 100 seconds left. Nothing may be sent at 99, and the ten seconds after that must
  // bring one request, not one for each frame past the end.
  game.Run(99);
  EXPECT_EQ(SentCodes(), "");
  game.Run(10);
  EXPECT_EQ(SentCodes(), "LM");
}

}  // namespace
}  // namespace game
