// How a tournament starts, and its bracket to the end, between the real client and server.
#include <gmock/gmock.h>

#include "competitions/league_manager.h"
#include "competitions/tournament/final_rows.h"
#include "competitions/tournament/tournament_layer.h"
#include "engine/label.h"
#include "engine/layout.h"
#include "examples/example.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "foundation/yr_time.h"
#include "play/modals.h"
#include "server/chance.h"
#include "tests/server/table_client.h"
#include "tests/support/game/served_table.h"

namespace game {
namespace {

using rules::TournamentState;

// The list gives a rank for each seat, and the rows come out in order of place. A rank from 1 to 4
// claims the row of that place. 0 means no rank, and such a seat fills a row left free, in seat
// order.
TEST(FinalRows, EverySeatHasALine) {
  auto seats = [](wire::List<int32_t> ranks) {
    std::vector<int> order;
    for (const FinalRow& row : FinalRows(ranks)) order.push_back(row.seat);
    return order;
  };
  EXPECT_THAT(seats({2, 0, 1, 0}), testing::ElementsAre(2, 0, 1, 3));
  // Seat 3 has rank 1 and takes the first row, seat 1 has rank 4 and keeps the last, so seats 0
  // and 2 land between them.
  EXPECT_THAT(seats({0, 4, 0, 1}), testing::ElementsAre(3, 0, 2, 1));
  // Three seats claim the fourth place: the first of them, seat 0, gets it, and seats 1 and 3 fill
  // rows two and three.
  EXPECT_THAT(seats({4, 4, 1, 4}), testing::ElementsAre(2, 1, 3, 0));
  // 9 and -1 are no places, so these seats count as unranked and follow the winner in seat order.
  EXPECT_THAT(seats({9, 1, -1, 0}), testing::ElementsAre(1, 0, 2, 3));
  EXPECT_THAT(seats({}), testing::ElementsAre(0, 1, 2, 3));
  EXPECT_EQ(FinalRows({2, 0, 1, 0})[2].rank, 0);
}

using TournamentStart = LoggedIn;

TEST_F(TournamentStart, WaitsUntilItIsOpen) {
  const auto& started = The<GameManager>().gameConfiguration;
  Me().availableTournamentBets = {100};
  // The closed case has to come first: once a game is started the configuration stays set, and a
  // later round with 60 seconds left would find it there.
  for (float wait : {60, 0}) {
    Me().tournStartTimeLeft = wait;
    Me().tournStartTimeDisplay = YRTime::UtcAfter(wait);
    modals::OpenGameStartModal(wire::GameMode::OneVsOne, "", true, {});
    game.Run(1);
    game.Tap("Play");
    EXPECT_EQ(bool(started), wait == 0);
  }
  ASSERT_TRUE(started);
  EXPECT_EQ(started->matchType, wire::MatchType::Tournament);
}

// Nothing lies over the button that shows it, nor over the way out.
TEST_F(TournamentStart, ShowsWhatAChestHoldsAndHidesItAgain) {
  examples::Examples::Find("TournamentGameStartModal")->open();
  game.Run(1);
  for (bool isShown : {true, false, true}) {
    game.Tap("Button");
    EXPECT_EQ(game.IsShown("popup"), isShown);
  }
  game.Tap("close");
  game.Run(1);
  EXPECT_FALSE(Modals().IsModalOpen());
}

// Puts a real client at a served table, with a scene that has little more than the bracket in it.
// A test calls Start or StartAs, lets time go by with Pass or Wait, and then compares what the
// client holds with what the server keeps in account.
class TournamentScreen : public ServedTable {
 protected:
  TournamentScreen() {
    game.world.DefineScene("GameScene", [](World&) {
      Instantiate(layout::Parse(R"(
        <GameScene fill="true">
          <Box id="board"/>
          <Include id="tournamentMatch" src="Competitions/TournamentLayer" active="false"/>
          <Box tag="ModalLayer" fill="true"/>
        </GameScene>)",
                                "scene"));
    });
  }

  // The game of a seed goes the same way each time: in some the player reaches the final.
  void Start(uint32_t seed) {
    // Server and client have a random source each, and both must be seeded before Join for a run
    // to repeat.
    server::Chance().Seed(seed);
    game.world.random.Seed(seed);
    Join({.gameMode = rules::GameMode::OneVsOne,
          .gameType = rules::GameType::Ludo,
          .matchType = rules::MatchType::Tournament,
          .roomCost = 500});
  }
  // With a player who wins the qualifier or loses it.
  void StartAs(bool winner) {
    board.races = winner;
    // Who wins depends on the seed, so seeds 1 to 59 are tried in turn until selfWon is what the
    // test asked for. A wrong outcome is left through the lobby before the next Start.
    for (uint32_t seed = 1; seed < 60; ++seed) {
      Start(seed);
      // The wait ends in two cases: the tournament has moved past the qualifier, or the player's
      // own game is over while the tournament is still in it.
      ASSERT_TRUE(Wait([&] { return IsOutOf(TournamentState::Qualifier) || IsDecided(); }));
      if (games.selfWon == winner) return;
      games.MoveToLobby();
      Pass(1);
    }
    FAIL() << "no seed fits";
  }
  bool IsDecided() const {
    return games.tournamentState == TournamentState::Qualifier &&
           games.gameState == rules::GameState::InActive;
  }
  // Relies on the order of the enum's values: a later stage must have a greater value.
  bool IsOutOf(TournamentState state) const { return games.tournamentState > state; }
  bool IsOver() const { return games.tournamentState == TournamentState::Over; }
  bool IsBracketShown() const { return games.Bracket().Owner().IsActive(); }
  // The second between Cut and Connect makes the client live through the break, and the two after
  // it give it time to catch up before a test looks.
  void Interrupt() {
    Cut();
    Pass(1);
    Connect();
    Pass(2);
  }
  void ExpectSameBalance() {
    EXPECT_EQ(Me().gold, account->user.coins);
    EXPECT_EQ(Me().gems, account->user.gems);
  }
};

TEST_F(TournamentScreen, LeadsAFinalistThroughEveryStage) {
  Me().clubData = account->user.userClubData = wire::UserClubData{.clubCode = "CLUB1"};
  Start(1);
  ASSERT_TRUE(Wait([&] { return games.gameState == rules::GameState::Active; }));
  Pass(6);  // until the rules no longer cover the bracket
  // Nobody plays or watches the other rooms, so these end together.
  server.tables.GuestOf(*account).room->Decide();
  Pass(3);
  EXPECT_TRUE(IsBracketShown());
  game.Tap("closeBtn");
  EXPECT_TRUE(game.Shows("You can't leave the final"));
  std::string counted;
  // Runs at each poll of the waits below. A number stays on screen for several polls but is added
  // once, when the collected text does not end with it yet: 3, 3, 2, 2, 1 gives 321.
  auto count = [&] {
    if (!game.IsShown("countdown")) return;
    std::string shown = game.Get<Label>("countdownText").GetText();
    if (!counted.ends_with(shown)) counted += shown;
  };
  // The comma runs count first and then yields the condition, so the countdown is read while
  // waiting.
  ASSERT_TRUE(Wait([&] { return count(), games.tournamentState == TournamentState::Finals; }, 600));
  ASSERT_TRUE(Wait([&] { return count(), !IsBracketShown(); }, 10)) << "it covers the final";
  EXPECT_EQ(counted, "321");
  ASSERT_TRUE(Wait([&] { return IsOver(); }));
  Pass(8);
  EXPECT_TRUE(IsBracketShown());
  EXPECT_TRUE(game.Shows("Champion!") || game.Shows("The final is over"));
  EXPECT_EQ(game.Get<Image>("curtain").GetColor().a, 0) << "nothing can be seen";
  ExpectSameBalance();
  EXPECT_GT(Me().clubData->clubPoints, 0) << "every finalist brings some home";
  EXPECT_EQ(Me().clubData->clubPoints, account->user.userClubData->clubPoints);
  if (game.IsShown("collectBtn")) {
    game.Tap("collectBtn");
    Pass(1);
    EXPECT_TRUE(game.IsShown("ChestBoxNew(Clone)"));
    ExpectSameBalance();
  }
}

TEST_F(TournamentScreen, WaitsOnWhenSomebodyLeavesJustBeforeTheStart) {
  Start(1);
  ASSERT_TRUE(Wait([&] { return games.gameBoard && !IsBracketShown(); }));
  ASSERT_EQ(games.tournamentState, TournamentState::Matching);
  games.Bracket().RemovePlayer(3, 2);
  EXPECT_TRUE(IsBracketShown());
  Pass(0.5f);
  game.Tap("closeBtn");
  Pass(1);
  EXPECT_FALSE(games.gameConfiguration);
}

TEST_F(TournamentScreen, TheSecondOpensTheChestOfTheirPlace) {
  Start(1);
  Pass(1);
  // Whatever seat the player has gets rank 2: in seat 0 the list becomes 2, 3, 1, 4, in seat 1 it
  // becomes 1, 2, 1, 4.
  wire::List<int32_t> ranks = {1, 3, 1, 4};
  ranks[size_t(games.gameData->GetSelfIndex())] = 2;
  // Without an ad in between, the reward is there before the places are.
  games.Bracket().ShowReward({wire::ChestRewardData{.type = wire::GameCurrencyType::Gold}}, false,
                             false);
  games.Bracket().SetWinner(false, ranks, false);
  Pass(6);
  game.Tap("collectBtn");
  EXPECT_EQ(game.Get<Image>("chestClose").GetSprite(), FindSprite("Sprites/chests/metal"));
}

// While the players gather, some leave, and others take their places.
TEST_F(TournamentScreen, ShowsTheCardOfWhoeverSitsThereNow) {
  Start(1);
  Pass(1);
  // Eve keeps index 6 through both rounds, while index 7 beside her goes from Ada to Ben.
  games.Bracket().AddPlayer({.index = 6, .name = "Eve"}, false, false);
  for (const char* name : {"Ada", "Ben"}) {
    games.Bracket().AddPlayer({.index = 7, .name = name}, false, false);
    game.Find(name).GetInParents<TournamentSeat>()->OnClick();
    games.Bracket().UpdateStat({.name = name, .index = 7});
    Pass(1);
    EXPECT_EQ(game.Get<Label>("profileName").GetText(), name);
    EXPECT_TRUE(game.Shows("Eve")) << "beside them";
    Modals().CloseTopModal();
    Pass(1);
    games.Bracket().RemovePlayer(3, 2);
  }
}

TEST_F(TournamentScreen, ShowsWhoWasThereBefore) {
  tests::TableClient first(server, clock, "Ada", 1);
  first.player->user.name = "Ada";
  first.Join({.roomCost = 500,
              .gameMode = rules::GameMode::OneVsOne,
              .gameType = rules::GameType::Ludo,
              .matchType = rules::MatchType::Tournament});
  clock.Pass(1);
  account->user.name = "Ben";
  Start(1);
  Pass(1);
  EXPECT_TRUE(game.Shows("Ada") && game.Shows("Ben"));
}

TEST_F(TournamentScreen, AnnouncesTheFinalWhenAllItsPlayersAreKnown) {
  Start(1);
  Pass(1);
  Cut();  // else the qualifier begins meanwhile
  games.selfWon = true;
  // The banner is checked before each winner is added, so even with three of the four known it
  // must still be hidden.
  for (int room = 0; room < 4; ++room) {
    EXPECT_FALSE(game.IsShown("banner")) << room;
    games.Bracket().PlayerWon(0, room, true, false, false);
    Pass(2);
  }
  EXPECT_TRUE(game.IsShown("banner"));
}

// A break during the countdown builds the bracket anew.
TEST_F(TournamentScreen, CountsDownOnceAfterABreak) {
  Start(1);
  Pass(1);
  // The second round clears the queue 2.5 seconds after the first start and starts the countdown
  // again. One second later, 3.5 after the first start, none may be left on the screen.
  for (float seconds : {2.5f, 1.0f}) {
    games.Bracket().ClearAnimationQueue();
    games.Bracket().TimerFinal(false);
    Pass(seconds);
  }
  EXPECT_FALSE(game.IsShown("countdown"));
}

// The message with the result is lost with the connection.
TEST_F(TournamentScreen, ShowsTheResultToWhoWasAwayAtTheEnd) {
  for (bool isFinalist : {true, false}) {
    SCOPED_TRACE(isFinalist);
    StartAs(isFinalist);
    bool isLost = false;
    // The hook gets a message on its way to the client and returns what is to arrive. It cuts the
    // line at the end message of the final, drops everything until the client is connected again,
    // and passes messages on unchanged after that.
    spoil = [&](const std::string& json) {
      bool isEnd = json.find("\"PU\":\"GE\"") != json.npos &&
                   games.tournamentState == TournamentState::Finals;
      // The exchange sets isLost and returns its old value, so the line is cut once and an end
      // that is sent again after Connect gets through.
      if (isEnd && !std::exchange(isLost, true)) Cut();
      return isLost && !IsConnected() ? std::vector<std::string>() : std::vector{json};
    };
    ASSERT_TRUE(Wait([&] { return isLost; }));
    Pass(2);
    Connect();
    Pass(8);
    EXPECT_TRUE(IsOver());
    EXPECT_TRUE(game.Shows("Champion!") || game.Shows("The final is over"));
    EXPECT_NE(game.Get<Label>("rows/playerName").GetText(), "");
    ExpectSameBalance();
    // The hook refers to isLost, which ends with this round of the loop, so it must be removed
    // first.
    spoil = nullptr;
    games.MoveToLobby();
    Pass(1);
  }
}

// The application is killed while the result is shown; the lobby asks for the tournament.
TEST_F(TournamentScreen, ShowsTheResultAgainAfterARestart) {
  StartAs(true);
  ASSERT_TRUE(Wait([&] { return IsOver(); }));
  Pass(1);
  Cut();
  games.Reload();
  game.LoadScene("HomeScene");
  // The balance is brought level with the account before the result is asked for, so a prize added
  // again on showing it would be noticed.
  Me().SetGold(account->user.coins);
  Me().SetGem(account->user.gems);
  Connect();
  GoBack(AskFor({.tournamentId = YRPlayerPrefs::GetString(Prefs::TournamentId)}));
  Pass(8);
  EXPECT_TRUE(game.Shows("Champion!") || game.Shows("The final is over"));
  ExpectSameBalance();
}

TEST_F(TournamentScreen, GoesOnAfterABreakAtEveryStage) {
  for (bool isFinalist : {true, false}) {
    SCOPED_TRACE(isFinalist);
    Start(1);
    Pass(4);
    Interrupt();
    EXPECT_TRUE(IsBracketShown());
    ASSERT_TRUE(Wait([&] { return games.tournamentState == TournamentState::Qualifier; }, 60));
    Pass(1);
    Interrupt();
    EXPECT_FALSE(IsBracketShown()) << "it covers the qualifier";
    games.MoveToLobby();
    Pass(1);

    StartAs(isFinalist);
    Interrupt();
    EXPECT_TRUE(IsBracketShown());
    ASSERT_TRUE(Wait([&] { return games.tournamentState == TournamentState::Finals; }, 600));
    Pass(7);
    Interrupt();
    // A finalist is playing by now and must see the board, while a loser stays at the bracket.
    EXPECT_EQ(IsBracketShown(), !isFinalist);
    ASSERT_TRUE(Wait([&] { return IsOver(); }));
    Pass(8);
    EXPECT_TRUE(IsBracketShown());
    EXPECT_TRUE(game.IsShown("lobbyBtn") || game.IsShown("collectBtn"));
    games.MoveToLobby();
    Pass(1);
  }
}

TEST_F(TournamentScreen, CountsForTheLeagueAlsoWhenTheFinalIsLost) {
  hearsAccount = true;
  StartAs(true);
  ASSERT_TRUE(Wait([&] { return games.tournamentState == TournamentState::Finals; }, 600));
  Pass(1);
  account->league.score = 1500;
  wire::ChestRewardData prize{.type = wire::GameCurrencyType::Gold, .count = 1500};
  // Ranks go by seat, and room 4 is the final, after the qualifiers in rooms 0 to 3. The end is
  // handed straight to the client, without waiting for the server's game.
  games.GameEnd({.ranks = {2, 1, 3, 4}, .roomIndex = 4, .tournWinReward = {prize}});
  Pass(1);
  EXPECT_EQ(The<LeagueManager>().GetSelf()->coins, 1500);
}

TEST_F(TournamentScreen, LetsALoserWatchTheFinal) {
  StartAs(false);
  ASSERT_TRUE(Wait([&] { return games.tournamentState == TournamentState::Finals; }, 600));
  Pass(3);
  ASSERT_TRUE(Wait([&] { return game.IsShown("finalSpectateBtn"); }, 10));
  Pass(4);
  game.Tap("finalSpectateBtn");
  Pass(2);
  EXPECT_TRUE(games.gameConfiguration->isSpectator);
  EXPECT_FALSE(IsBracketShown());
  ASSERT_TRUE(Wait([&] { return IsOver(); }));
  Pass(10);
  EXPECT_TRUE(IsBracketShown());
  EXPECT_TRUE(game.IsShown("lobbyBtn"));
  EXPECT_FALSE(game.IsShown("collectBtn"));
  EXPECT_EQ(Me().gold, account->user.coins);
  // There is no game to leave any more.
  games.FollowInvite("a friend", false, [] {});
  Pass(1);
  game.Tap("lobbyBtn");
  Pass(1);
  EXPECT_EQ(game.world.ActiveScene(), "HomeScene");
}

TEST_F(TournamentScreen, LetsALoserWatchTheFinalThatBeganWhileThePhoneWasPutAway) {
  StartAs(false);
  ASSERT_TRUE(Wait([&] { return game.IsShown("finalSpectateBtn"); }, 600));
  Cut();
  // Just the clock moves here, so the server goes on for 20 seconds while the client is cut off.
  // The button from before must still work afterwards.
  clock.Pass(20);
  Connect();
  Pass(2);
  game.Tap("finalSpectateBtn");
  Pass(2);
  EXPECT_TRUE(games.gameConfiguration->isSpectator);
  // An end without a winner has nothing to show, but they can go. It waits for the last move.
  ASSERT_TRUE(Wait([&] { return games.readQueue; }, 5));
  games.GameEnd({.roomIndex = 4});
  Network::Send("ga", "RS", wire::Text());
  Pass(2);
  EXPECT_TRUE(IsBracketShown());
}

}  // namespace
}  // namespace game
