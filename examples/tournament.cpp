/*
 * Builds a tournament bracket at different stages and shows it, along with the tournament's
 * information modal. OpenBracket creates the layer, seats eight players and then reports results
 * room by room; the entries choose how many rooms are decided and continue from the returned
 * layer.
 */
#include "competitions/modals.h"
#include "competitions/tournament/tournament_layer.h"
#include "engine/resources.h"
#include "examples/example.h"
#include "table/game_manager.h"

namespace examples {
namespace {

using game::TournamentLayer;

// The bracket with eight players; the first `decided` of the rooms are over.
TournamentLayer& OpenBracket(int decided) {
  constexpr std::pair<const char*, const char*> kPlayers[] = {
      {"Nour", "avatar_3"},  {"Rahim", "avatar_12"}, {"Sofia", "avatar_2"}, {"Amina", "avatar_7"},
      {"Omar", "avatar_13"}, {"Panda", "avatar_16"}, {"Foxy", "avatar_15"}, {"Hannah", "avatar_9"}};
  auto& layer =
      *engine::Instantiate(engine::resources::FindTemplate("Prefabs/Competitions/TournamentLayer"))
           .Get<TournamentLayer>();
  rules::GameConfiguration game;
  game.roomCost = 5'000;
  // The room cost is put in the game manager before InitScreen, so it is there when the layer sets
  // itself up.
  game::The<game::GameManager>().gameConfiguration =
      std::make_shared<rules::GameConfiguration>(game);
  layer.InitScreen(false);
  for (int i = 0; i < 8; ++i) {
    // The avatar name doubles as the id, so no two players may share an avatar.
    wire::PlayerInfo player{.id = kPlayers[i].second, .name = kPlayers[i].first};
    player.index = i;
    player.avatarId = kPlayers[i].second;
    player.playerType = i == 0 ? wire::PlayerType::Self : wire::PlayerType::Remote;
    layer.AddPlayer(player, false, false);
  }
  layer.ToggleSpectatorIcon(0, false);
  for (int room = 0; room < decided; ++room) {
    // Evaluated from left to right: even rooms give winner 0 and loser 2, odd rooms give winner 2
    // and loser 0.
    int winner = room % 2 * 2;
    layer.PlayerWon(winner, room, false, false, false);
    layer.PlayerLost(2 - winner, room, false);
  }
  // Comes after all the results, so that no animation they queued is left when the caller goes on.
  layer.ClearAnimationQueue();
  return layer;
}

const Examples tournament = {
    {"TournamentLayer", [] { OpenBracket(2); }},
    {"TournamentRoom", [] { OpenBracket(4).TimerFinal(false); }},
    {"TournamentResult",
     [] {
       TournamentLayer& layer = OpenBracket(4);
       layer.selfIndex = 0;
       layer.SetWinner(false, {1, 3, 4, 2}, false);
       layer.ShowReward({wire::ChestRewardData{.count = 50}}, false, true);
     }},
    {"TournamentInfoModal", [] { game::modals::OpenTournamentInfoModal(true); }},
};

}  // namespace
}  // namespace examples
