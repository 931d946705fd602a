// Whole games between bots and between people who tap at random. To read one game turn by turn:
//   GAME="Master 4 17" rules_test --gtest_filter=Play.PrintGame
// (the game, the number of players or "team", and the seed).
#include <gtest/gtest.h>

#include <cstdlib>
#include <iostream>
#include <sstream>

#include "tests/rules/test_table.h"

namespace rules {
namespace {

struct Variant {
  const char* name;
  GameType type;
  RoomType room;
};
constexpr Variant Variants[] = {
    {"Classic", GameType::Ludo, RoomType::Classic},
    {"Quick", GameType::Ludo, RoomType::Quick},
    {"Master", GameType::Ludo, RoomType::Master},
    {"Arrow", GameType::Ludo, RoomType::Arrow},
    {"QuickArrow", GameType::Ludo, RoomType::QuickArrow},
    {"QuickClassic", GameType::Ludo, RoomType::QuickClassic},
    {"Vesko", GameType::Vesko, RoomType::Classic},
    {"QuickVesko", GameType::Vesko, RoomType::Quick},
    {"LongVesko", GameType::Vesko, RoomType::VeskoLong},
    {"Snakes", GameType::SnakeAndLadder, RoomType::Classic},
};

GameConfiguration GameOf(const Variant& variant, int players, bool team) {
  GameConfiguration game;
  game.gameType = variant.type;
  game.gameMode = players == 2 ? GameMode::OneVsOne : GameMode::FourPlayer;
  game.roomType = variant.room;
  game.playerCount = players;
  game.teamup = team;
  return game;
}

std::unique_ptr<TestTable> Start(const GameConfiguration& game, uint32_t seed,
                                 std::ostream* trace = nullptr) {
  auto table = std::make_unique<TestTable>(game, seed);
  table->trace = trace;
  table->Create();
  bool people = seed % 4 == 0 || !table->gameAI;
  table->StartLocalGame(people ? PlayerType::Self : PlayerType::Bot);
  return table;
}

// The first thing that is wrong with a table, or nothing.
std::string Fault(const TestTable& table) {
  const GameData& data = *table.gameData;
  if (!data.GetActivePlayer()) return "no seat has the turn";
  if (data.GetTokens().size() != data.GetPlayers().size() * 4) return "a token is lost";
  for (const auto& player : data.GetPlayers()) {
    int goals = 0, leaders = 0, doubled = 0;
    for (const auto& token : player->tokenData) {
      if (!table.gameEngine->IsSquare(player->index, token->position))
        return "a square off the board";
      goals += token->state == TokenState::Goal;
      leaders += token->partner != nullptr;
      doubled += token->doubled;
      if (token->partner && token->partner->position != token->position) return "a torn pair";
    }
    if (goals != player->goalCount) return "a goal is not counted";
    if (doubled != 2 * leaders) return "half a pair";
  }
  if (table.gameConfiguration->gameType == GameType::SnakeAndLadder) return "";
  int rolled = table.diceRolled, used = table.diceMoved;
  int held = static_cast<int>(data.GetActivePlayer()->rolledDices.size());
  // What is dropped is a triple of sixes, or the third double of a row.
  int lost = rolled - used - held, dropped = table.gameConfiguration->GetNumDices() == 2 ? 2 : 3;
  if (lost < 0 || lost % dropped != 0) return "a die is used twice or lost";
  return "";
}

// Plays to the end and gives the first fault on the way.
std::string Play(TestTable& table) {
  for (int steps = 0; !table.result; ++steps) {
    if (steps > 100'000) return "endless";
    if (!table.Step() && !table.ServeTurn()) return "stuck";
    if (std::string fault = Fault(table); !fault.empty()) return fault;
  }
  return "";
}

// Ranks as the end of a game has them: the places that were won, and the last for all others.
std::vector<int> ExpectedRanks(int players, bool team) {
  if (team) return {1, 2, 4, 4};
  std::vector<int> ranks(4 - players, 0);
  for (int rank = 1; rank <= players; ++rank) ranks.push_back(rank);
  return ranks;
}

TEST(Play, EveryGameEndsWithSoundTables) {
  for (const Variant& variant : Variants) {
    for (int players : {2, 3, 4, 5}) {
      bool team = players == 5;
      if (team && variant.type == GameType::SnakeAndLadder) continue;
      GameConfiguration game = GameOf(variant, team ? 4 : players, team);
      for (uint32_t seed = 0; seed < 120; ++seed) {
        auto table = Start(game, seed);
        ASSERT_EQ(Play(*table), "")
            << "GAME=\"" << variant.name << ' ' << (team ? "team" : std::to_string(players)) << ' '
            << seed << '"';
        std::vector<int> ranks(table->result->ranks);
        std::ranges::sort(ranks);
        EXPECT_EQ(ranks, ExpectedRanks(game.playerCount, team)) << variant.name << ' ' << seed;
      }
    }
  }
}

TEST(Play, PrintGame) {
  const char* wanted = std::getenv("GAME");
  std::istringstream words(wanted ? wanted : "Master 4 17");
  std::string name, players;
  uint32_t seed = 0;
  words >> name >> players >> seed;
  auto variant = std::ranges::find(Variants, name, &Variant::name);
  ASSERT_NE(variant, std::end(Variants)) << "no game " << name;
  bool team = players == "team";
  GameConfiguration game = GameOf(*variant, team ? 4 : std::stoi(players), team);

  std::ostringstream first, second;
  std::string fault = Play(*Start(game, seed, &first));
  if (wanted) std::cout << first.str();
  EXPECT_EQ(fault, "");
  Play(*Start(game, seed, &second));
  EXPECT_EQ(first.str(), second.str()) << "the same seed gives another game";
}

}  // namespace
}  // namespace rules
