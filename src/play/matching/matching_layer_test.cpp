/*
 * Plays one of four scripted arrivals on a real MatchingLayer, chosen by the scene's settings.
 * Each script sets up the screen, then seats players with pauses between them until the table is
 * full and the bets fly.
 */
#include "play/matching/matching_layer_test.h"

#include <memory>

#include "account/user_manager.h"
#include "engine/component_type.h"

namespace game {
namespace {

const Components<MatchingLayerTest> components;

}  // namespace

void MatchingLayerTest::OnStart() {
  // Screens ask who plays.
  auto& user = The<UserManager>().userData;
  // A user that is already loaded is kept; an empty one is enough for InitScreen to read the vault
  // coins.
  if (!user) user = std::make_unique<UserData>();
  // The team-up setting wins over the population, and a population outside 2 to 4 runs nothing.
  if (isTeamup) {
    Run(TestTeamup());
  } else if (population == 2) {
    Run(TestTwoPlayer());
  } else if (population == 3) {
    Run(TestThreePlayer());
  } else if (population == 4) {
    Run(TestFourPlayer());
  }
}

wire::GameMode MatchingLayerTest::GetGameMode() const {
  return isTeamup ? wire::GameMode::Teamup : wire::GameMode::OneVsOne;
}

void MatchingLayerTest::InitScreen(int selfIndex) {
  // No event is named, so the full table takes the path with the pool: each seat sends ten coins
  // of 500.
  testLayer->InitScreen({.gameMode = GetGameMode(),
                         .gameType = wire::GameType::Ludo,
                         .roomType = wire::RoomType::Classic,
                         .roomCost = 5'000,
                         .playerCount = isTeamup ? 4 : population},
                        selfIndex, true);
}

void MatchingLayerTest::AddPlayer(int index, const char* name) {
  // Animated, because otherwise a full table would start nothing.
  testLayer->AddPlayer(index, name, "", "", true);
}

Routine MatchingLayerTest::TestTeamup() {
  InitScreen(0);
  // Comes after InitScreen, which would close the invitation again, and keeps the bet set there.
  testLayer->InitForTeamup("TEAM27", wire::RoomType::Classic);
  co_await Seconds(2);
  testLayer->ExitTeamInvite();
  co_await Seconds(2);
  AddPlayer(0, "Nour");
  AddPlayer(2, "Leo");
  co_await Seconds(2);
  // Three are seated after this; the next one fills the table.
  AddPlayer(1, "Ayesha");
  AddPlayer(3, "Sofia");
}

Routine MatchingLayerTest::TestTwoPlayer() {
  InitScreen(1);
  co_await Seconds(2);
  AddPlayer(1, "Player Self");
  co_await Seconds(1);
  AddPlayer(3, "Player Index 0");
}

Routine MatchingLayerTest::TestThreePlayer() {
  InitScreen(2);
  co_await Seconds(2);
  AddPlayer(0, "Player Index 0");
  AddPlayer(2, "Player Self");
  co_await Seconds(1);
  AddPlayer(1, "Player Index 1");
}

Routine MatchingLayerTest::TestFourPlayer() {
  InitScreen(1);
  co_await Seconds(2);
  AddPlayer(0, "Player Index 0");
  AddPlayer(1, "Player Self");
  co_await Seconds(1);
  AddPlayer(2, "Player Index 2");
  co_await Seconds(2);
  AddPlayer(3, "Player Index 3");
}

}  // namespace game
