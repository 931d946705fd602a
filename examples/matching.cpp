/*
 * Registers examples for the matching screen, from seats still being filled to the result of a
 * game. OpenLayer puts the screen on the stage, InitScreen tells it the game, AddPlayer fills
 * seats, and ShowGameEnd turns it into a result, in that order. ShowResult does this for four
 * players, and ShowEventResult first gives the player an event and a streak. Ranks and points are
 * lists indexed by seat.
 */
#include "account/user_manager.h"
#include "engine/resources.h"
#include "examples/example.h"
#include "play/matching/matching_layer.h"

namespace examples {
namespace {

using game::MatchingLayer;

// Returns a reference to a screen that the world owns. The object named "Layer" must be on the
// stage, as the new screen is placed beneath it.
MatchingLayer& OpenLayer() {
  engine::World& world = *engine::World::Current();
  engine::Object& layer = engine::Instantiate(
      engine::resources::FindTemplate("Prefabs/Matching/MatchingLayer"), world.FindByName("Layer"));
  return *layer.Get<MatchingLayer>();
}

// The base for the games here. Entries that need another mode, room or cost change a copy, so the
// examples don't affect one another.
const rules::GameConfiguration kFourPlayers{.gameMode = wire::GameMode::FourPlayer,
                                            .gameType = wire::GameType::Ludo,
                                            .roomType = wire::RoomType::Classic,
                                            .roomCost = 5'000};

// The result of four; the player is the first seat, so `end.ranks` begins with their own.
void ShowResult(rules::GameConfiguration game, const wire::GameEnd& end) {
  MatchingLayer& layer = OpenLayer();
  // Before the players, because it is what sets the screen up for this game; the zero is the
  // player's own seat.
  layer.InitScreen(game, 0, false);
  layer.AddPlayer(0, "Nour", "avatar_7", "", false);
  layer.AddPlayer(1, "Ayesha", "avatar_3", "", false);
  layer.AddPlayer(2, "Leo", "avatar_15", "", false);
  layer.AddPlayer(3, "Sofia", "avatar_20", "", false);
  layer.ShowGameEnd(end, {}, "");
}

// The same in an event, after a game that made or broke a streak.
void ShowEventResult(int streak, bool isLost, const wire::GameEnd& end) {
  game::UserData& player = game::CurrentUser();
  // The same id goes to the player and, below, to the game, which is how the result is tied to the
  // event. All of it is set before ShowResult opens the screen.
  player.lbEventId = "wins";
  player.lbEventInfo = wire::LbEvent{.streakPoint = {10, 20, 30}};
  player.lbEventStreak = streak;
  player.lbEventStreakLost = isLost;
  auto game = kFourPlayers;
  // A game in an event has no entry cost, unlike the 5'000 of the base.
  game.roomCost = 0;
  game.lbEventId = "wins";
  ShowResult(game, end);
}

const Examples matching = {
    {"MatchingLayer",
     [] {
       MatchingLayer& layer = OpenLayer();
       layer.InitScreen(kFourPlayers, 0, false);
       layer.AddPlayer(0, "Nour", "avatar_7", "", false);
       layer.AddPlayer(1, "Ayesha", "avatar_3", "", false);
       // Seat 2 is left out on purpose, so that the screen still waits for one player.
       layer.AddPlayer(3, "Sofia", "avatar_20", "", false);
     }},
    {"MatchingSeat",
     [] {
       MatchingLayer& layer = OpenLayer();
       auto game = kFourPlayers;
       game.roomType = wire::RoomType::Master;
       layer.InitScreen(game, 0, false);
       layer.AddPlayer(0, "Player 1", "avatar_7", "", false);
       layer.AddPlayer(1, "Player 4821", "avatar_12", "", false);
     }},
    {"MatchingResult",
     [] {
       game::CurrentUser().clubData = wire::UserClubData{.clubCode = "RIVER"};
       game::CurrentUser().vaultLevel = 1;
       game::CurrentUser().vaultCoins = 8'000;
       ShowResult(
           kFourPlayers,
           {.gameEndMessage = "Well Done!", .ranks = {1, 3, 2, 4}, .clubPoints = {24, 6, 12, 4}});
     }},
    {"MatchingResultEventWon",
     [] {
       ShowEventResult(
           2, false,
           {.gameEndMessage = "Well Done!", .ranks = {1, 3, 2, 4}, .lbPoints = {120, 0, 0, 0}});
     }},
    {"MatchingResultEventLost",
     [] {
       ShowEventResult(
           2, true,
           {.gameEndMessage = "Good Game", .ranks = {3, 1, 2, 4}, .lbPoints = {0, 110, 0, 0}});
     }},
    {"DuelOpponent",
     [] {
       MatchingLayer& layer = OpenLayer();
       auto game = kFourPlayers;
       game.gameMode = wire::GameMode::OneVsOne;
       layer.InitScreen(game, 0, false);
       layer.AddPlayer(0, "Nour", "avatar_7", "", false);
       // In a duel the opponent sits in seat 2, across from the player. Seat 1 stays empty, which
       // is why the ranks below have a 0 in the middle.
       layer.AddPlayer(2, "Foxtrot", "avatar_15", "", false);
       layer.ShowGameEnd(
           {.gameEndMessage = "Good Game", .ranks = {2, 0, 1}, .recoveryCoins = 2'000}, {}, "");
     }},
    {"MatchingResultRecovered",
     [] {
       ShowResult(kFourPlayers,
                  {.gameEndMessage = "Good Game", .ranks = {3, 1, 2, 4}, .recoveryCoins = 2'000});
       auto* result =
           engine::World::Current()->FindByName("Layer")->GetInChildren<game::MatchingResult>();
       // The offer of an advertisement is hidden before the reward is shown, as if it had been
       // watched. The 2'000 repeats `recoveryCoins` above, so change both together.
       result->Owner().GetInChildren<game::GameEndAd>()->Owner().SetActive(false);
       result->ShowReward(false, 2'000, 0);
     }},
};

}  // namespace
}  // namespace examples
