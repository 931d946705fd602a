#include "account/user_manager.h"
#include "examples/example.h"
#include "lobby/table_manager.h"
#include "wire/competitions/tournament.h"

namespace examples {
namespace {

using game::TableManager;

void FillLobby() {
  game::UserData& player = game::CurrentUser();
  player.lobbyBtnsOrder = {0, 1, 3, 5};
  player.xpBoostTime = 4'320;
  player.xpMul = 2;
  player.dailyBonusTime = 8'040;
  player.magicChestCount = 1;
  player.cardsCount = 2;
  player.gameStat.gamesPlayed = 60;
  player.readyBasicDices = {"1", "2"};
  player.isDiceCollectedBefore = true;
  player.showWeeklyBooster = true;
  player.gemIslandData.maxGemMiningCap = 100;
  player.gemIslandData.fillCount = 100;
  player.tournamentConfig = wire::TournamentConfig();
  player.tournamentConfig->rules = {wire::TournamentRules{.gameMode = wire::GameMode::OneVsOne}};
}

void OpenLobby() {
  FillLobby();
  engine::World& world = *engine::World::Current();
  world.LoadScene("HomeScene");
  world.Frame(0);
}

const Examples lobby = {
    {"HomeScene", &OpenLobby},
    {"EventsPage",
     [] {
       OpenLobby();
       TableManager::InScene()->OpenEventsPage(false);
     }},
};

}  // namespace
}  // namespace examples
