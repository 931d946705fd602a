/*
 * Registers examples for the lobby and for what is opened from it: big bets, clubs and events.
 * FillLobby writes the player's state, and OpenLobby follows it with loading the scene, so that
 * the lobby is built from that state. An entry sets its own fields before OpenLobby if FillLobby
 * leaves them alone, and after it if FillLobby would overwrite them. Other subjects reach the same
 * lobby by looking up HomeScene.
 */
#include "account/config_manager.h"
#include "account/user_manager.h"
#include "clubs/page/club_item.h"
#include "competitions/modals.h"
#include "examples/example.h"
#include "foundation/event_manager.h"
#include "foundation/event_payloads.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "foundation/yr_time.h"
#include "lobby/table_manager.h"
#include "wire/competitions/big_bet.h"
#include "wire/competitions/tournament.h"
#include "wire/economy/offers.h"
#include "wire/social/club.h"

namespace examples {
namespace {

using game::TableManager;

// Gives the lobby something in many of its places: boosts running, a chest waiting, a tournament
// on. It leaves gold, gems, vault, tiles and the newcomer's offer untouched, which is why entries
// can set those beforehand.
void FillLobby() {
  game::UserData& player = game::CurrentUser();
  player.lobbyBtnsOrder = {0, 1, 3, 5};
  player.xpBoostTime = 4'320;
  player.xpMul = 2;
  player.dailyBonusTime = 8'040;
  player.magicChestCount = 1;
  player.chestData = {
      .ChestKillMeter = 12, .ChestKillMaxCap = 20, .ChestGoalMeter = 14, .ChestGoalMaxCap = 10};
  player.killBoosterMul = 2;
  player.oldKillBoosterLeft = player.newKillBoosterLeft = 14;
  player.cardsCount = 2;
  player.gameStat.gamesPlayed = 60;
  player.readyBasicDices = {"1", "2"};
  player.isDiceCollectedBefore = true;
  player.showWeeklyBooster = true;
  player.gemIslandData.maxGemMiningCap = 100;
  // Equal to the cap, so the island is full.
  player.gemIslandData.fillCount = 100;
  player.tournamentEnabled = true;
  player.tournEndTimeLeft = 7'500;
  // The configuration must exist before its rules are reached through the arrow on the next line.
  player.tournamentConfig = wire::TournamentConfig();
  player.tournamentConfig->rules = {wire::TournamentRules{.gameMode = wire::GameMode::OneVsOne}};
}

void FillBigBet() {
  using wire::GameMode;
  // Builds one tier; the arguments are what differs between the tiers, and the rest is shared.
  auto tier = [](const char* id, GameMode mode, int cost, float start, float play) {
    wire::BigBetInfo info{.id = id,
                          .gameMode = mode,
                          .roomType = wire::RoomType::Classic,
                          .roomCost = cost,
                          .clubPoints = 120,
                          .packageIDs = {"big_bet_2"}};
    // Make supplies the object that the durations are then assigned to.
    info.time.Make() = {.startDuration = start, .playDuration = play, .maxDuration = 36'000};
    return info;
  };
  game::ConfigManager::BigBets tiers = {};
  // The first tier has no time left before its start, so it is open; the second is still 3'600
  // away from it.
  tiers.push_back(tier("a", GameMode::OneVsOne, 20'000, 0, 18'720));
  tiers.push_back(tier("b", GameMode::FourPlayer, 50'000, 3'600, 7'200));
  // Hands over the complete list, so a further tier has to be added above this line.
  game::The<game::ConfigManager>().UpdateBigBetConfig(tiers);
}

void OpenLobby() {
  FillLobby();
  engine::World& world = *engine::World::Current();
  world.LoadScene("HomeScene");
  // A frame of no length lets the scene start, so that callers can use TableManager::InScene() as
  // soon as this returns.
  world.Frame(0);
}

const Examples lobby = {
    {"HomeScene", &OpenLobby},
    // Of somebody who has played for years.
    {"HomeSceneRich",
     [] {
       game::UserData& player = game::CurrentUser();
       // More than 32 bits hold, so it shows that the amount stays whole on its way to the screen,
       // as well as how a long number fits.
       player.gold = 12'345'678'900;
       player.gems = 1'284'500;
       player.xp = 2'000'000;
       OpenLobby();
     }},
    // In the first days, with a big bet and an offer that runs out.
    {"HomeSceneOffers",
     [] {
       game::UserData& player = game::CurrentUser();
       player.gamesPlayedInSession = 1;
       // An offer with nothing in it is still an offer; its end, 64'800 seconds or 18 hours away,
       // is set along with it.
       player.newbieOffer = wire::NewbieOffer{};
       player.newBieOfferExpiryTime = game::YRTime::UtcAfter(64'800);
       FillBigBet();
       OpenLobby();
     }},
    {"VaultLobbyTile",
     [] {
       game::UserData& player = game::CurrentUser();
       player.lobbyTileLayout = {2};
       player.vaultLevel = 1;
       player.vaultCoins = 8'000;
       player.vaultTimeLeft = 100'800;
       OpenLobby();
     }},
    {"LessonToCome",
     [] {
       // The value is the player's id and not a plain yes, and it has to be stored before the
       // lobby loads.
       game::YRPlayerPrefs::SetString(game::Prefs::OpenLesson, game::CurrentUser().id);
       OpenLobby();
     }},
    {"FirstDiceHint",
     [] {
       OpenLobby();
       // After OpenLobby, because FillLobby sets this to true and would undo an earlier change.
       game::CurrentUser().isDiceCollectedBefore = false;
     }},
    {"BigBetModal",
     [] {
       FillBigBet();
       game::YRPlayerPrefs::SetBool(game::Prefs::BigBetGame, true);
       game::modals::OpenBigBetModal();
     }},
    {"BigBetInfoModal", [] { game::modals::OpenBigBetInfoModal(); }},
    {"ClubItem",
     [] {
       OpenLobby();
       // The clubs below have 46, 38 and 49 members, so under this limit each still has room, the
       // last for just one more.
       game::CurrentUser().clubMaxMembers = 50;
       TableManager::InScene()->OpenClub(false);
       wire::List<wire::ClubData> clubs = {
           wire::ClubData{.name = "River Kings", .badgeID = 3, .countryCode = "DE", .size = 46},
           wire::ClubData{.name = "Grey Wolves", .badgeID = 5, .countryCode = "NO", .size = 38},
           wire::ClubData{.name = "Lucky Sixes",
                          .type = wire::ClubType::CLOSE,
                          .badgeID = 7,
                          .countryCode = "IN",
                          .size = 49}};
       // The event points at the local list, which lasts only until this function ends; a receiver
       // that needs the clubs later must copy them.
       game::EventSendClubListData list{.list = &clubs};
       game::Raise("send-clubdata-list", list);
     }},
    {"CreateClubSubPage",
     [] {
       OpenLobby();
       game::CurrentUser().clubCreationCost = 100;
       TableManager::InScene()->OpenClub(false);
       // The club page has to be open before its create button can be found and pressed.
       TableManager::InScene()->Owner().GetInChildren<game::ClubItem>()->OnClicked_Create();
     }},
    {"EventsPage",
     [] {
       // Fills the data without loading the lobby, since the example opened last brings its own
       // screen.
       FillLobby();
       FillBigBet();
       Examples::Find("LbEventPage")->open();
     }},
};

}  // namespace
}  // namespace examples
