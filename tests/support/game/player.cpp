/*
 * Sets up a lobby with a logged-in player while the test plays the server. What the game sends is
 * kept in sent, where SentCodes and Sent look it up, and Answer passes messages straight to the
 * UserManager. Events reach OnEvent through a witness, which notes those with a listener until
 * Raised takes them. Both hooks are static, so two of these fixtures cannot be at work at the same
 * time.
 */
#include "tests/support/game/player.h"

namespace game {

// Tests count from these values: the example at AnswersTest starts from the 12000 coins and 340
// gems given here.
wire::UserPayload RichPayload() {
  wire::UserPayload payload{.userId = "user-1",
                            .name = "Amina",
                            .fbid = "fb-1",
                            .coins = 12'000,
                            .gems = 340,
                            .xp = 5'000,
                            .gameCode = "AMINA1",
                            .dbTimeLeft = 600,
                            .availableBets = {100, 500, 2000},
                            .spins = {"fb-2:7", "fb-3:8"},
                            .vaultLevel = 2,
                            .vaultCoins = 800,
                            .avatarId = "avatar_3",
                            .countrCode = "NL",
                            .magicChest = 1,
                            .cards = 2,
                            .adNum = 1,
                            .adRewardTimeLeft = 3600};
  payload.gameStat = wire::GameStat{.killCount = 40, .goalCount = 60, .gamesPlayed = 30};
  payload.chestData = wire::ChestData{
      .ChestKillMeter = 3, .ChestKillMaxCap = 10, .ChestGoalMeter = 4, .ChestGoalMaxCap = 12};
  payload.diceSettings = {{"1:1", "ice"}};
  payload.dices = {{"ice", wire::DiceData{.count = 3, .level = 2}}};
  payload.diceData = {{"dice_1", 0}};
  payload.craftDices = {"craft_1"};
  payload.specialDices = {"special_1"};
  payload.gameBuddy = {{"fb-9", "user-9:Bram:avatar_4"}};
  payload.userClubData = wire::UserClubData{.clubCode = "CLUB1",
                                            .designation = wire::ClubMemDesignation::MEMBER,
                                            .clubPoints = 50,
                                            .ClubName = "Rooks",
                                            .LeagueTimeLeft = 7200,
                                            .clubLeague = wire::ClubLeague::Silver1,
                                            .LBRefreshTime = 60};
  payload.ClubCreationCost = 100;
  payload.ClubReqTimer = 28'800;
  payload.experimentData = {{"MRT", 1}, {"IBA", 1}, {"PGE", 1}};
  payload.multiAdsControl = {{"IBAC", true}, {"PGAC", true}, {"FUAC", true}, {"GRAC", true}};
  payload.gemIslandFillRate = 0.5f;
  payload.gemIslandFillCount = 20;
  payload.maxGemMiningCap = 100;
  payload.killBoosterLeft = 5;
  payload.magicRolls = {"fb-2:1"};
  payload.lbEventId = "event-1";
  payload.lbEventInfo = wire::LbEvent{.gameMode = wire::GameMode::OneVsOne, .roomCost = 500};
  // Needs the value that the line before has put into lbEventInfo.
  payload.lbEventInfo->time = wire::LbTime{.playDuration = 1800, .maxDuration = 3600};
  payload.activeSpecialEvents = {{"cannon", {"cannon-1", "cannon-2"}}};
  payload.specialEventData = {{"cannon-1", wire::SpecialEventUserData{.primaryAmmo = 5}}};
  payload.leagueEnabled = true;
  payload.undoNotUsed = true;
  return payload;
}

LoggedIn::LoggedIn() : LoggedIn(RichPayload()) {}

LoggedIn::LoggedIn(const wire::UserPayload& payload) {
  // The hooks are set before the scenes and the login, so what the game sends meanwhile is kept
  // too. Until this constructor is done, events go to LoggedIn::OnEvent even if a derived class
  // overrides it, as the members of that class do not exist yet.
  Network::standIn = [this](std::string_view json) { sent.emplace_back(json); };
  EventManager::witness = [this](auto event, auto* data) { OnEvent(event, data); };
  DefineEmptyScene(game, "LoadingScene");
  OpenEmptyLobby(game);
  LogIn(payload);
}

LoggedIn::~LoggedIn() {
  // Both hooks hold this, and the game in the base class is torn down only after this object's own
  // members. A hook left in place could then reach members that are gone.
  Network::standIn = nullptr;
  EventManager::witness = nullptr;
}

// Skips the network and writes the state of a finished login directly. The UserData is a new one
// each time, so a reference taken from Me() before has to be taken again.
void LoggedIn::LogIn(const wire::UserPayload& payload) {
  users.userData = std::make_unique<UserData>(payload);
  users.userGetDone = true;
}

// Leaves sent as it is, so a later call names the earlier messages again, whereas Raised starts
// afresh after each call.
std::string LoggedIn::SentCodes() {
  std::string codes;
  for (const std::string& json : sent) {
    wire::YRMessage message;
    wire::FromJson(json, message);
    codes += (codes.empty() ? "" : ", ") + message.PayloadURI;
  }
  return codes;
}

void LoggedIn::Hear(std::initializer_list<const char*> events) {
  // An empty listener is enough for the event to be noted. It replaces one that Listen has set for
  // the same name.
  for (const char* event : events) Listen(event, [](const EventData*) {});
}

void LoggedIn::OnEvent(std::string_view event, const EventData* data) {
  auto heard = listeners_.find(event);
  if (heard == listeners_.end()) return;
  // The name is noted before the listener runs, so events that the listener itself raises come
  // after it.
  raised_ += (raised_.empty() ? "" : ", ") + heard->first;
  heard->second(data);
}

}  // namespace game
