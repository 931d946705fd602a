// Whole tournaments between the real client and the real server.
#include <gmock/gmock.h>

#include "server/chance.h"
#include "tests/support/game/served_table.h"

namespace game {
namespace {

using rules::GameState;
using rules::TournamentState;

// Plays tournaments on the client while a server in the same process deals and keeps its own
// books. Most tests join through Start and then use Wait or Pass to let both sides run on.
class Tournaments : public ServedTable {
 protected:
  // Seeds the chance of the server and that of the client's world, so that one number settles both
  // sides and a failing seed can be played again. It has to come before Join, which lets the first
  // draws happen.
  void Start(uint32_t seed) {
    server::Chance().Seed(seed);
    game.world.random.Seed(seed);
    Join({.gameMode = rules::GameMode::OneVsOne,
          .gameType = rules::GameType::Ludo,
          .roomType = rules::RoomType::Classic,
          .matchType = rules::MatchType::Tournament,
          .roomCost = 500});
  }
  bool IsOver() const { return games.tournamentState == TournamentState::Over; }
};

TEST_F(Tournaments, EndAlikeOnBothSides) {
  board.undoEvery = 3;
  int finals = 0, checks = 0;
  board.races = true;
  // Hands each message on unchanged as the one element of the vector, so nothing is spoilt here;
  // the hook merely counts. A message adds 1 at most, since the comparison with npos gives a bool.
  spoil = [&](const std::string& json) {
    finals += json.find("\"PU\":\"TFJ\"") != json.npos;
    checks += json.find("\"PU\":\"RCA\"") != json.npos;
    return std::vector{json};
  };
  // Until the player, who taps anything, has been in a final.
  for (uint32_t seed = 1; seed <= 4 || finals == 0; ++seed) {
    // The loop goes on past seed 4 for as long as no final was seen, so this bound is what ends it
    // if none ever comes.
    ASSERT_LT(seed, 1000u);
    SCOPED_TRACE(seed);
    Start(seed);
    ASSERT_TRUE(Wait([&] { return IsOver(); })) << "it stands still";
    // The client may be over before the last news has arrived on both sides; the purses are
    // compared after this pause.
    Pass(5);
    EXPECT_EQ(Me().gold, account->user.coins);
    EXPECT_EQ(Me().gems, account->user.gems);
    games.MoveToLobby();
    Pass(1);
  }
  EXPECT_EQ(checks, 0) << "it lost its way";
}

TEST_F(Tournaments, AreJoinedOnceTheLineIsBack) {
  // The line is cut before the wish to join is made, so the wish has to outlast the cut and reach
  // the server after Connect.
  Cut();
  Start(1);
  Pass(1);
  Connect();
  EXPECT_TRUE(Wait([&] { return games.tournamentState == TournamentState::Matching; }, 10));
}

TEST_F(Tournaments, KeepTheirUndosWhenTheLineBreaksBeforeTheStart) {
  Start(1);
  ASSERT_TRUE(Wait([&] { return games.tournamentState == TournamentState::Matching; }));
  // Taken while still matching, before the cut, to be compared once the game has become active on
  // the new line.
  int undos = games.gameData->maxUndoCount;
  Cut();
  Pass(1);
  Connect();
  ASSERT_TRUE(Wait([&] { return games.gameState == GameState::Active; }));
  EXPECT_EQ(games.gameData->maxUndoCount, undos);
}

// Who is out watches the others, and hears of the final.
TEST_F(Tournaments, GoOnForWhoWatchesThem) {
  int checks = 0;
  spoil = [&](const std::string& json) {
    checks += json.find("\"PU\":\"RCA\"") != json.npos;
    return std::vector{json};
  };
  Start(1);
  ASSERT_TRUE(Wait([&] { return games.gameState == GameState::Active; }));
  // Read before GameQuit, while the server still has the guest in a room.
  std::string room = server.tables.GuestOf(*account).room->Kind().roomId;
  games.GameQuit();
  Pass(1);
  game.Tap("redBtn");
  Pass(5);
  // Changes the last character alone: an id that ends in 3 would now end in 1.
  room.back() = '1';
  // The first round looks away again and must no longer be a spectator; the second keeps watching,
  // and that is how the finals are heard of.
  for (bool looksAway : {true, false}) {
    Network::Send("ga", "AS", wire::AddSpectator{.roomId = room});
    ASSERT_TRUE(Wait([&] { return games.gameState == GameState::Active; }, 5));
    if (looksAway) Network::Send("ga", "RS", wire::Text());
    Pass(1);
    EXPECT_EQ(games.gameConfiguration->isSpectator, !looksAway);
  }
  EXPECT_TRUE(Wait([&] { return games.tournamentState == TournamentState::Finals; }));
  EXPECT_EQ(checks, 0) << "it lost its way";
}

TEST_F(Tournaments, CanBeLeftByAFinalist) {
  Start(1);
  ASSERT_TRUE(Wait([&] { return games.tournamentState == TournamentState::Qualifier; }));
  ASSERT_TRUE(Wait([&] { return games.gameState == GameState::InActive; }));
  games.selfWon = true;  // a real win would take many games: the bots play better
  games.GameQuit();
  Pass(1);
  game.Tap("redBtn");
  EXPECT_TRUE(Wait([&] { return !games.gameConfiguration; }, 10)) << "it waits for ever";
}

TEST_F(Tournaments, LeadHomeWhenTheServerHasForgottenThem) {
  Start(1);
  ASSERT_TRUE(Wait([&] { return games.tournamentState == TournamentState::Qualifier; }));
  Cut();
  auto& guest = server.tables.GuestOf(*account);
  // Done between Cut and Connect, so the client comes back believing in a tournament that the
  // server no longer links to this guest.
  guest.room = nullptr;
  guest.tournament = nullptr;
  Connect();
  Pass(2);
  game.Tap("greenBtn");
  EXPECT_TRUE(Wait([&] { return !games.gameConfiguration; }, 10)) << "an empty bracket is shown";
}

// A gift that is thrown as the game ends costs its price, and no more.
TEST_F(Tournaments, TellTheResultAlsoToWhoThrowsAGift) {
  Start(1);
  auto& guest = server.tables.GuestOf(*account);
  ASSERT_TRUE(Wait([&] { return games.gameState == GameState::Active; }));
  // The server has let go of the room while the client was last seen playing, which is the moment
  // a late gift needs.
  ASSERT_TRUE(Wait([&] { return !guest.room; }));
  // The price is taken from the client's purse by hand, so the purses can agree at the end if the
  // server takes the same 100.
  Me().gold -= 100;
  games.Send("GM", wire::GiftPayload{.receiver = 2, .giftId = "1"});
  int played = Me().gameStat.gamesPlayed;
  Pass(8);
  EXPECT_EQ(Me().gameStat.gamesPlayed, played + 1);
  EXPECT_EQ(Me().gold, account->user.coins);
}

TEST_F(Tournaments, SurviveCuts) {
  // Made once, outside the loop, so the cuts differ from round to round but are the same in each
  // run.
  engine::Random random(2);
  for (uint32_t seed = 1; seed <= 6; ++seed) {
    SCOPED_TRACE(seed);
    Start(seed);
    auto isLeft = [&] { return IsOver() || games.gameConfiguration == nullptr; };
    for (int cuts = 0; cuts < 500 && !isLeft(); ++cuts) {
      // Returns early when the player is out. The cut below still follows, so a finished
      // tournament is cut once too.
      Wait(isLeft, random.Float(1, 40));
      Cut();
      Pass(random.Float(0.1f, 3));
      Connect();
    }
    ASSERT_TRUE(isLeft()) << "it stands still";
    Pass(5);
    if (games.gameConfiguration) games.MoveToLobby();
    Pass(1);
  }
}

}  // namespace
}  // namespace game
