/*
 * Plays games without a server on a test board and checks what the save under
 * Prefs::SaveOfflineGame holds. Start sets a game up and hands it the board, and Quit leaves it
 * through the question on the screen. Standings and SavedStandings flatten the live game and the
 * save into the same kind of list, so that one comparison covers ranks, goals and squares. The
 * tests cover seating, resuming, damaged saves and players who leave.
 */
#include <gmock/gmock.h>

#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "table/game_manager.h"
#include "table/saved_game.h"
#include "table/table_parts.h"
#include "tests/support/game/player.h"
#include "tests/support/game/test_board.h"

namespace game {
namespace {

using rules::GameMode;
using rules::GameState;
using rules::GameType;
using rules::RoomType;

std::string Saved() { return YRPlayerPrefs::GetString(Prefs::SaveOfflineGame); }

class OfflineGames : public LoggedIn {
 protected:
  OfflineGames() { game.frame = 0.05f; }
  ~OfflineGames() override { game.TakeErrors(); }

  static rules::GameConfiguration Game(int players, GameType type = GameType::Ludo) {
    return {.gameMode = players == 2 ? GameMode::OneVsOne : GameMode::FourPlayer,
            .gameType = type,
            .roomType = RoomType::Classic,
            .playerCount = players,
            .playerNames = {"Amina", "Bram", "Sofia", "Leo"}};
  }
  // Hands the test board over where a loaded one would report itself. The game has to be set up
  // first, by Init or by LoadOfflineGame.
  void PutBoard() {
    game.Run();
    games.BoardLoaded(static_cast<rules::GameBoardView&>(board));
    game.Run(1);
  }
  void Start(const rules::GameConfiguration& configuration) {
    games.Init(configuration);
    PutBoard();
  }
  // As the player does it, through the question. False when the game ends under it.
  bool Quit() {
    games.GameQuit();
    game.Run(0.5f);
    // The game can end during the half second before, and then there is no question left to
    // answer.
    if (games.gameState != GameState::Over) game.Tap("redBtn");
    game.Run(0.5f);
    return games.gameState != GameState::Over;
  }
  // Keyed by seat, so the order of the players in the list doesn't matter.
  std::map<int, std::string> Seats() {
    std::map<int, std::string> seats;
    for (const auto& player : games.gameData->GetPlayers()) seats[player->index] = player->name;
    return seats;
  }
  // Every player's rank, pawns in the goal, and squares.
  std::vector<int> Standings() {
    std::vector<int> standings;
    for (const auto& player : games.gameData->GetPlayers()) {
      standings.insert(standings.end(), {player->rank, player->goalCount});
      for (const auto& token : player->tokenData) standings.push_back(token->position);
    }
    return standings;
  }

  // Must add the values in the same order as Standings, or equal games would compare as different.
  static std::vector<int> SavedStandings() {
    auto saved = SavedGame::Read(Saved());
    std::vector<int> standings;
    for (const rules::PlayerInfo& player : saved.value().players) {
      standings.insert(standings.end(), {player.rank, player.goalCount});
      for (const auto& token : player.tokens) standings.push_back(token->position);
    }
    return standings;
  }

  GameManager& games = *GameManager::Instance();
  TestBoard board{games};
};

TEST_F(OfflineGames, PlayersSitAroundTheFirstOne) {
  using Seated = std::map<int, std::string>;
  // The second player sits opposite the first, the third next to the first, the fourth opposite
  // the third. With first = 3 the seats are 3, (3 + 2) % 4 = 1, (3 + 1) % 4 = 0 and (3 + 3) % 4 =
  // 2.
  auto seats = [this](int players, int first) {
    auto configuration = Game(players);
    configuration.offlineColorIndex = first;
    Start(configuration);
    EXPECT_EQ(games.gameData->activeIndex, first);
    return Seats();
  };
  EXPECT_EQ(seats(2, 1), (Seated{{1, "Amina"}, {3, "Bram"}}));
  EXPECT_EQ(seats(3, 0), (Seated{{0, "Amina"}, {2, "Bram"}, {1, "Sofia"}}));
  EXPECT_EQ(seats(4, 3), (Seated{{3, "Amina"}, {1, "Bram"}, {0, "Sofia"}, {2, "Leo"}}));

  auto withBots = Game(4);
  withBots.numOfAI = 2;
  withBots.playerNames = {"Amina", "Bram"};
  Start(withBots);
  // Bots are numbered by their place among the players and not by seat: the third player is Bot 3,
  // though it sits at 1.
  EXPECT_EQ(Seats(), (Seated{{0, "Amina"}, {2, "Bram"}, {1, "Bot 3"}, {3, "Bot 4"}}));
  EXPECT_THAT(SentCodes(), testing::Not(testing::HasSubstr("RJ"))) << "a server was asked";
}

// People and bots, with the game put away soon after it has begun, and then every minute.
TEST_F(OfflineGames, GamesGoOnWhereTheyWereLeft) {
  for (GameType type : {GameType::Ludo, GameType::Vesko}) {
    for (int players : {2, 3, 4}) {
      SCOPED_TRACE(testing::Message() << "game " << int(type) << ", players " << players);
      auto configuration = Game(players, type);
      configuration.roomType = RoomType::Quick;
      // Two people in each game, and 0, 1 or 2 bots beside them.
      configuration.numOfAI = players - 2;
      Start(configuration);
      int resumed = 0;
      // The bound turns a game that hangs into a failure: after 5 + 299 * 47 = 14,058 seconds of
      // play the loop gives up, and the check for Over below fails.
      for (int minute = 0; games.gameState != GameState::Over && minute < 300; ++minute) {
        game.Run(minute == 0 ? 5 : 47);
        if (games.gameState == GameState::Over || !Quit()) break;
        ASSERT_EQ(games.gameState, GameState::InActive);
        std::vector<int> standings = SavedStandings();
        board.Initialize();  // no leftovers of the old one
        games.LoadOfflineGame();
        game.Run();
        games.BoardLoaded(static_cast<rules::GameBoardView&>(board));
        // The board must not play on before the comparison, or a move made after loading would
        // look like a fault in the save.
        board.plays = false;
        game.Run(0.55f);
        EXPECT_EQ(Standings(), standings);
        // Reads the save once more after loading, so loading must leave it in place.
        EXPECT_EQ(games.gameData->activeIndex, SavedGame::Read(Saved())->activeIndex);
        board.plays = true;
        // Nothing was played while the board was held still, so the turn is begun again to get the
        // game going.
        games.Board().ReStartTurn(games.gameData->activeIndex);
        ++resumed;
      }
      EXPECT_EQ(games.gameState, GameState::Over) << "it stands still";
      EXPECT_GT(resumed, 0);
      EXPECT_EQ(Saved(), "");
      games.MoveToLobby();
      game.Run();
    }
  }
}

TEST_F(OfflineGames, TheGameIsKeptWhenThePhoneEndsIt) {
  Start(Game(3));
  auto hasWon = [](const auto& player) { return player->rank == 1; };
  // Two play on for the second place.
  const int& turn = games.gameData->activeIndex;
  // Waiting for a turn other than 0 gives the check of the saved index more weight, since a plain
  // zero can't pass it.
  game.RunUntil(
      [&] { return turn != 0 && std::ranges::any_of(games.gameData->GetPlayers(), hasWon); },
      10'000);
  // The pause alone has to write the save; nobody quits here.
  game.world.paused.Raise(true);
  EXPECT_EQ(SavedStandings(), Standings());
  EXPECT_EQ(SavedGame::Read(Saved())->activeIndex, turn);
  game.world.paused.Raise(false);
  // What is over is not offered again.
  game.RunUntil([this] { return games.gameState == GameState::Over; }, 10'000);
  game.world.paused.Raise(true);
  EXPECT_EQ(Saved(), "");
}

// The line was back in the middle of the game, and the social network no longer knows the login.
TEST_F(OfflineGames, TheGameIsKeptWhenTheLoginIsRefused) {
  Start(Game(3));
  game.Run(60);
  // Taken before the message, which ends the game and clears its configuration.
  std::vector<int> standings = Standings();
  users.OnMessage("UGE", R"({"PY":{"ER":1}})");
  EXPECT_FALSE(games.gameConfiguration);
  EXPECT_EQ(SavedStandings(), standings);
}

TEST_F(OfflineGames, ADamagedSaveIsDropped) {
  Start(Game(4));
  games.With().offline.SaveGame();
  const std::string good = Saved();
  games.MoveToLobby();
  // The undamaged text must be readable, or the refusals below would prove nothing about the
  // damage.
  ASSERT_TRUE(SavedGame::Read(good));

  // Changes the first match. The expectation names a pattern that the save doesn't contain, so a
  // new format can't quietly turn a case into a good save.
  auto with = [&](std::string_view old, std::string_view changed) {
    std::string text = good;
    size_t at = text.find(old);
    EXPECT_NE(at, text.npos) << old;
    return text.replace(at, old.size(), changed);
  };
  // The backslashes belong to the patterns, as the game is JSON kept as a string within JSON.
  // Turning index 2 into 0 puts two players on one seat, and 7 is a seat that a table of four
  // doesn't have.
  for (const std::string& text :
       {good.substr(0, good.size() / 2), std::string("[]"), std::string("{}"),
        with(R"(\"gameType\":2)", R"(\"gameType\":3)"),
        with(R"(\"gameType\":2)", R"(\"gameType\":9)"),
        with(R"(\"playerCount\":4)", R"(\"playerCount\":5)"),
        with(R"(\"isRemoteGame\":false)", R"(\"isRemoteGame\":true)"),
        // A team in one place and none in the other: such a game would never end.
        with(R"(\"gameMode\":2)", R"(\"gameMode\":4)"), with(R"({\"index\":2)", R"({\"index\":0)"),
        with(R"({\"index\":2)", R"({\"index\":7)"),
        with(R"(\"playerType\":0)", R"(\"playerType\":3)"),
        with(R"(\"position\":0)", R"(\"position\":77)")}) {
    YRPlayerPrefs::SetString(Prefs::SaveOfflineGame, text);
    games.LoadOfflineGame();
    EXPECT_EQ(Saved(), "") << text;
    EXPECT_FALSE(games.gameConfiguration) << text;
  }
}

// Seat 3 leaves out of turn and the turn stays at 0. Seat 0 leaves in its turn, which goes to 1.
// When 2 leaves, seat 1 is alone and wins at once, without another frame.
TEST_F(OfflineGames, WhoLeavesPassesTheTurnOnAndTheLastOneWins) {
  board.plays = false;
  Start(Game(4));
  games.With().offline.RemoveOfflinePlayer(3);
  game.Run(1);
  EXPECT_EQ(games.gameData->activeIndex, 0) << "it was not their turn";
  games.With().offline.RemoveOfflinePlayer(0);
  game.Run(1);
  EXPECT_EQ(games.gameData->activeIndex, 1);
  EXPECT_EQ(games.gameState, GameState::Active);
  games.With().offline.RemoveOfflinePlayer(2);
  EXPECT_EQ(games.gameState, GameState::Over);
  EXPECT_EQ(games.gameData->GetPlayer(1)->rank, 1);
}

TEST_F(OfflineGames, WhoPlaysToTheEndComesBeforeWhoLeft) {
  board.plays = false;
  Start(Game(3));
  games.With().offline.RemoveOfflinePlayer(2);
  rules::PlayerData& winner = *games.gameData->GetPlayer(0);
  // The win is set by hand, and the end of the turn then makes the engine look at who is left:
  // Sofia alone, as Bram at seat 2 has gone. She comes second and he last.
  winner.rank = 1;
  winner.SetState(rules::PlayerState::Completed);
  games.gameEngine->TimeUp(0);
  game.Run(1);
  std::vector<std::string> places;
  std::ranges::copy_if(game.Texts(), std::back_inserter(places), [](const std::string& text) {
    return text == "Amina" || text == "Bram" || text == "Sofia";
  });
  EXPECT_THAT(places, testing::ElementsAre("Amina", "Sofia", "Bram"));
}

// Whatever it was about to do.
TEST_F(OfflineGames, ARemovedBotStaysAway) {
  // Removes the bot at 20 moments of its turn, from 0 to 3.8 seconds in, steps of 0.2 apart.
  for (int moment = 0; moment < 20; ++moment) {
    auto configuration = Game(4);
    configuration.numOfAI = 3;
    Start(configuration);
    const rules::GameData& data = *games.gameData;
    for (int i = 0; i < 2000 && data.GetActivePlayer()->playerType != rules::PlayerType::Bot; ++i)
      game.Run(0.1f);
    game.Run(0.2f * static_cast<float>(moment));
    int bot = data.activeIndex;
    // The turn may have passed to the person by now, and then this moment has no bot to remove.
    if (data.GetPlayer(bot)->playerType != rules::PlayerType::Bot) continue;
    games.With().offline.RemoveOfflinePlayer(bot);
    // Time for anything the bot had under way to come due, which must not bring it back.
    game.Run(6);
    EXPECT_EQ(data.GetPlayer(bot)->playerState, rules::PlayerState::Left) << "moment " << moment;
    games.MoveToLobby();
    game.Run();
  }
}

}  // namespace
}  // namespace game
