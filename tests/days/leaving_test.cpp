#include <gtest/gtest.h>

#include "account/user_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/waitlist_manager.h"
#include "net/network.h"
#include "table/game_manager.h"
#include "table/table_parts.h"
#include "tests/days/busy_life.h"
#include "tests/server/table_client.h"
#include "tests/support/game/table_taps.h"
#include "wire/table/room_join.h"

// A table is left in any frame: by its buttons, for a friend's invite, by a broken line, by another
// phone, or as the game is killed. Nothing of it may stay behind.
//
// GAMES=500 SEED=2 build/days_test --gtest_filter=Leaving.* leaves so many.
namespace game {
namespace {

using rules::GameConfiguration;
using wire::GameMode;
using wire::GameState;
using wire::GameType;
using wire::RoomType;

class Leaving : public testing::Test, public BusyLife {
 protected:
  static std::vector<GameConfiguration> Kinds() {
    GameConfiguration tournament = GameFor(GameMode::OneVsOne);
    tournament.matchType = wire::MatchType::Tournament;
    return {GameFor(GameMode::OneVsOne),
            GameFor(GameMode::FourPlayer, RoomType::QuickArrow),
            GameFor(GameMode::Private, RoomType::Classic),
            GameFor(GameMode::OneVsOne, RoomType::Classic, GameType::SnakeAndLadder),
            GameFor(GameMode::OneVsOne, RoomType::Classic, GameType::Vesko),
            tournament,
            tournament};
  }
  GameConfiguration AnyGame() { return Kinds()[Any(Kinds().size())]; }

  // Others at the table finish it sooner or later.
  void PlayFor(double seconds) {
    auto& guest = server.tables.GuestOf(Account());
    for (double end = clock.Now() + seconds; clock.Now() < end; Pass(0.05)) {
      if (Any(8) == 0) tests::TapTable(*phone);
      bool isRunning = guest.room && guest.room->State() == GameState::Active;
      if (isRunning && Any(400) == 0) guest.room->Decide();
    }
  }
  void JoinElsewhere(const GameConfiguration& game) {
    PlayElsewhere([&] {
      Network::Send("ga", "RJ",
                    wire::RoomJoin{.roomCost = game.roomCost,
                                   .gameMode = game.gameMode,
                                   .gameType = game.gameType,
                                   .roomType = game.roomType,
                                   .matchType = game.matchType});
    });
  }
  void Confirm() {
    Pass(0.05 * double(Any(12)));
    if (phone->IsShown("redBtn")) phone->Tap("redBtn");
  }
  void LeaveTable() {
    auto& games = The<GameManager>();
    auto follow = [this] { The<GameManager>().Init(AnyGame()); };
    size_t way = Any(7);
    told += " by way " + std::to_string(way);
    if (way == 0) games.GameQuit();
    if (way == 1) phone->Back();
    if (way == 2 || way == 3)
      games.FollowInvite("friend", way == 2 && games.IsTournament(), follow);
    if (way < 4) Confirm();
    if (way == 4) Sleep(Any(2) ? 0.1 : 60);
    if (way == 5) PlayElsewhere([] {});
    if (way == 6) {
      CloseGame();
      clock.Pass(double(Any(30)));
      OpenGame();
    }
  }
};

TEST_F(Leaving, LeavesNothingBehind) {
  Begin();
  for (int i = 0; i < Given("GAMES", 12) && !HasFailure(); ++i) {
    if (i % 10 == 0) Enrich();
    GameConfiguration game = AnyGame();
    told = "game " + std::to_string(i) + " of type " + std::to_string(int(game.gameType));
    delay = Any(3) ? 0.03 : 0.6;
    The<GameManager>().Init(game);
    PlayFor(double(Any(Any(3) ? 60 : 400)));
    LeaveTable();
    SCOPED_TRACE(told);
    delay = 0.03;
    GoToLobby();
    if (HasFatalFailure()) return;
    Leave();
    // What was won may still be flying to its chest.
    PassUntil([] { return !The<WaitlistManager>().IsWaitlistPaused(); });
    EXPECT_FALSE(The<GameManager>().gameConfiguration);
    Pass(3);
    Leave();
    phone->Back();
    EXPECT_TRUE(The<ModalManager>().IsModalOpen()) << "the back key does nothing";
    Leave();
    EXPECT_EQ(WrongBelongings(), "");
    for (const std::string& error : phone->TakeErrors()) ADD_FAILURE() << error;
  }
}

TEST_F(Leaving, DoesNotWaitForTheRestOfTheOwnTurn) {
  Begin();
  Enrich();
  auto& games = The<GameManager>();
  GameConfiguration tournament = GameFor(GameMode::OneVsOne);
  tournament.matchType = wire::MatchType::Tournament;
  const std::pair<GameConfiguration, bool> cases[] = {{GameFor(GameMode::FourPlayer), false},
                                                      {GameFor(GameMode::FourPlayer), true},
                                                      {tournament, false}};
  for (const auto& [game, othersEndIt] : cases) {
    games.Init(game);
    PassUntil([&] {
      return games.gameState == GameState::Active &&
             games.gameData->activeIndex == games.gameData->GetSelfIndex();
    });
    delay = 0.6;
    games.GameQuit();
    Pass(0.5);
    phone->Tap("redBtn");
    if (othersEndIt) server.tables.GuestOf(Account()).room->Decide();
    // A pawn that was on its way arrives, with another roll to choose one for, and a further roll
    // comes together with the answer.
    rules::PlayerData& own = *games.gameData->GetPlayer(games.gameData->GetSelfIndex());
    for (int token : {0, 1}) own.GetToken(token)->SetPosition(5 + token, 99);
    own.SetState(rules::PlayerState::TokenMove);
    own.rolledDices = {2};
    games.gameEngine->TokenMoved(own.index, 0);
    games.With().queue.Add([&games, self = own.index] {
      games.With().turns.UpdateDice(
          {.activeIndex = self, .numDices = 1, .dices = {6}, .rollDice = true});
    });
    PassUntil([] { return !The<ModalManager>().IsModalOpenByName("LoaderModal"); }, 9);
    delay = 0.03;
    GoToLobby();
    Leave();
  }
}

// Who wakes the phone and leaves at once.
TEST_F(Leaving, DoesNotWaitForAMoveAtATableThatComesBackMeanwhile) {
  Begin();
  auto& games = The<GameManager>();
  games.Init(GameFor(GameMode::FourPlayer));
  PassUntil([&] {
    return games.gameState == GameState::Active &&
           games.gameData->activeIndex == games.gameData->GetSelfIndex();
  });
  delay = 1;
  games.Reconnect();
  games.GameQuit();
  Pass(0.5);
  phone->Tap("redBtn");
  PassUntil([this] { return IsInLobby(); }, 6);
}

// Whoever says yes before the table is back is still asked when it is. And a slow answer makes
// impatient.
TEST_F(Leaving, ForAFriendLeadsThereAlsoAfterASleep) {
  Begin();
  auto& games = The<GameManager>();
  games.Init(GameFor(GameMode::FourPlayer));
  PassUntil([&] { return games.gameState == GameState::Active; });
  bool isThere = false;
  games.FollowInvite("friend", false, [&] { isThere = true; });
  Pass(0.5);
  delay = 0.3;
  Sleep(20);
  Pass(1);
  EXPECT_EQ(games.gameState, GameState::Reconnecting);
  phone->Tap("redBtn");
  PassUntil([&] { return games.gameState == GameState::Active; }, 6);
  delay = 1;
  phone->Tap("redBtn");
  phone->Back();
  Pass(0.6);
  EXPECT_FALSE(phone->IsShown("greenBtn")) << "who says no now loses both games";
  PassUntil([&] { return isThere; }, 6);
}

// Both sides count anew from the table that comes back; the looks were counted before.
TEST_F(Leaving, IsHeardAfterLooksAtOthersOnTheWayBack) {
  Begin();
  auto& games = The<GameManager>();
  games.Init(GameFor(GameMode::OneVsOne));
  PassUntil([&] { return games.gameState == GameState::Active; });
  Pass(5);
  delay = 1;
  games.Reconnect();
  for (int look = 0; look < 2; ++look) {
    phone->Tap("photo");
    Pass(0.5);
    The<ModalManager>().CloseTopModal();
    Pass(0.3);
  }
  EXPECT_EQ(games.gameState, GameState::Reconnecting);
  PassUntil([&] { return games.gameState == GameState::Active; });
  games.GameQuit();
  Pass(0.5);
  phone->Tap("redBtn");
  PassUntil([&] { return games.gameState == GameState::Over; }, 6);
}

// The way there leads through the lobby, which looks for games that still run.
TEST_F(Leaving, ForAFriendTakesTheSeatAtOnce) {
  Begin();
  Enrich();
  auto& games = The<GameManager>();
  games.Init(GameFor(GameMode::OneVsOne));
  PassUntil([&] { return games.gameState == GameState::Active; });
  games.FollowInvite("friend", false, [&] { games.Init(GameFor(GameMode::Private)); });
  Pass(0.6);
  phone->Tap("redBtn");
  PassUntil([&] { return games.gameState == GameState::Matching; }, 3);
  GoToLobby();
  Leave();
}

// Of a team's two only the partner is gone, and no phone need have a back key. They may go as the
// invitation still slides out.
TEST_F(Leaving, IsPossibleWhenThePartnerHasLeftTheTeam) {
  Begin();
  Enrich();
  auto& games = The<GameManager>();
  tests::TableClient partner(server, clock, "partner", 7);
  for (double stay : {0.0, 1.0}) {
    partner.Join(
        {.gameMode = GameMode::Teamup, .gameType = GameType::Ludo, .roomType = RoomType::Classic});
    clock.Pass(0.2);
    GameConfiguration team = GameFor(GameMode::Teamup, RoomType::Classic);
    team.roomCost = 0;
    team.roomId = server.tables.GuestOf(*partner.player).room->Kind().roomId;
    games.Init(team);
    PassUntil([&] { return games.gameData && games.gameData->GetPlayers().size() == 2; });
    Pass(stay);
    partner.Quit();
    Pass(1);
    EXPECT_TRUE(phone->Shows(team.roomId)) << "nobody else can come";
    phone->Tap("Cancel");
    Pass(0.5);
    phone->Tap("redBtn");
    PassUntil([this] { return IsInLobby(); });
    EXPECT_TRUE(IsInLobby());
    Pass(2);
  }
}

// The table on this phone can't show what the player has begun on another one.
TEST_F(Leaving, IsPossibleAfterAnotherGameOnAnotherPhone) {
  GameConfiguration tournament = GameFor(GameMode::OneVsOne);
  tournament.matchType = wire::MatchType::Tournament;
  GameConfiguration snakes =
      GameFor(GameMode::OneVsOne, RoomType::Classic, GameType::SnakeAndLadder);
  Begin();
  Enrich();
  auto& games = The<GameManager>();
  auto& guest = server.tables.GuestOf(Account());
  for (bool isTournament : {true, false}) {
    games.Init(isTournament ? tournament : snakes);
    PassUntil([&] { return games.gameState == GameState::Active; });
    // Between two rooms of a tournament there is no table.
    if (isTournament) guest.room->Decide();
    PassUntil([&] { return !isTournament || games.gameState == GameState::InActive; });
    JoinElsewhere(isTournament ? snakes : tournament);
    Pass(2);
    phone->Tap("greenBtn");
    PassUntil([this] { return IsInLobby(); });
    Leave();
  }
}

// The same, and the other game ends while the player reads that there is no way back. Or it has
// just ended, and a slow phone hears both at once, between two rooms.
TEST_F(Leaving, IsPossibleWhenTheGameOnAnotherPhoneHasEnded) {
  GameConfiguration tournament = GameFor(GameMode::OneVsOne);
  tournament.matchType = wire::MatchType::Tournament;
  Begin();
  Enrich();
  auto& games = The<GameManager>();
  auto& guest = server.tables.GuestOf(Account());
  for (bool isSlow : {false, true}) {
    games.Init(tournament);
    PassUntil([&] { return games.gameState == GameState::Active; });
    if (isSlow) guest.room->Decide();
    PassUntil([&] { return !isSlow || games.gameState == GameState::InActive; });
    JoinElsewhere(GameFor(GameMode::OneVsOne));
    clock.After(isSlow ? 0.1 : 2, [&] { guest.room->Decide(); });
    if (isSlow) StayOpen(2);
    Pass(4);
    phone->Tap("greenBtn");
    PassUntil([this] { return IsInLobby(); });
    Leave();
  }
}

// The same before this phone has made the board: it doesn't know the name of its own table yet.
TEST_F(Leaving, IsPossibleFromASearchAfterAnotherGameOnAnotherPhone) {
  Begin();
  auto& games = The<GameManager>();
  games.Init(GameFor(GameMode::FourPlayer));
  PassUntil([&] { return games.gameState == GameState::Matching; });
  JoinElsewhere(GameFor(GameMode::Private));
  Pass(2);
  phone->Tap("greenBtn");
  PassUntil([this] { return IsInLobby(); });
}

}  // namespace
}  // namespace game
