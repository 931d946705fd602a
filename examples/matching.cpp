#include "engine/resources.h"
#include "examples/example.h"
#include "lobby/matching/matching_layer.h"

namespace examples {
namespace {

using game::MatchingLayer;

MatchingLayer& OpenLayer() {
  engine::World& world = *engine::World::Current();
  engine::Object& layer = engine::Instantiate(
      engine::resources::FindTemplate("Prefabs/Matching/MatchingLayer"), world.FindByName("Layer"));
  return *layer.Get<MatchingLayer>();
}

const rules::GameConfiguration kFourPlayers{.gameMode = wire::GameMode::FourPlayer,
                                            .gameType = wire::GameType::Ludo,
                                            .roomType = wire::RoomType::Classic,
                                            .roomCost = 5'000};

const Examples matching = {
    {"MatchingLayer",
     [] {
       MatchingLayer& layer = OpenLayer();
       layer.InitScreen(kFourPlayers, 0, false);
       layer.AddPlayer(0, "Nour", "avatar_7", "", false);
       layer.AddPlayer(1, "Ayesha", "avatar_3", "", false);
       layer.AddPlayer(3, "Sofia", "avatar_20", "", false);
     }},
    {"MatchingResult",
     [] {
       MatchingLayer& layer = OpenLayer();
       layer.InitScreen(kFourPlayers, 0, false);
       layer.AddPlayer(0, "Nour", "avatar_7", "", false);
       layer.AddPlayer(1, "Ayesha", "avatar_3", "", false);
       layer.AddPlayer(2, "Leo", "avatar_15", "", false);
       layer.AddPlayer(3, "Sofia", "avatar_20", "", false);
       layer.ShowGameEnd({.gameEndMessage = "Well Done!", .ranks = {1, 3, 2, 4}}, {}, "");
     }},
    {"DuelOpponent",
     [] {
       MatchingLayer& layer = OpenLayer();
       auto game = kFourPlayers;
       game.gameMode = wire::GameMode::OneVsOne;
       layer.InitScreen(game, 0, false);
       layer.AddPlayer(0, "Nour", "avatar_7", "", false);
       layer.AddPlayer(2, "Foxtrot", "avatar_15", "", false);
       layer.ShowGameEnd(
           {.gameEndMessage = "Good Game", .ranks = {2, 0, 1}, .recoveryCoins = 2'000}, {}, "");
     }},
};

}  // namespace
}  // namespace examples
