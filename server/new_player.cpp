/*
 * Builds the account that a player has at the first login. NewPlayer derives the identity from the
 * player's number, then passes one payload through four helpers, which fill in balances, dice,
 * rewards and what belongs to games, league and clubs. The times set here are lengths in seconds,
 * not points in time.
 */
#include "server/new_player.h"

#include <initializer_list>
#include <string>

#include "server/dices.h"

namespace server {
namespace {

constexpr int kHour = 60 * 60;
constexpr int kDay = 24 * kHour;

void GiveBalances(wire::UserPayload& user) {
  user.coins = 10'000;
  user.gems = 250;
  user.xpMul = 1;
  user.shovels = user.miners = user.pickaxes = 4;
  user.gemIslandFillCount = 20;
  user.maxGemMiningCap = 100;
  user.killBoosterMul = user.goalBoosterMul = 2;
}

// The counts go by face, beginning with 1: {3, 0, 1, 0, 2, 1} asks GiveFaces for three copies of
// face 1, none of face 2, and so on to one of face 6.
void GiveDice(wire::UserPayload& user, const char* dice, std::initializer_list<int> copies) {
  int face = 0;
  for (int count : copies) GiveFaces(user, dice, ++face, count);
}

void GiveDices(wire::UserPayload& user) {
  // The plain one, as in the first lesson.
  user.activeDice = "";
  GiveDice(user, "1", {1, 1, 1, 1, 1, 0});
  GiveDice(user, "2", {3, 0, 1, 0, 2, 1});
  GiveDice(user, "3", {0, 1, 0, 0, 1, 0});
  user.specialDices = {"71"};
  user.diceSettings = wire::OrderedMap<wire::Text, wire::Text>::Empty();
}

void GiveRewards(wire::UserPayload& user) {
  user.magicChest = 1;
  user.cards = 2;
  user.spins = {"1:1", "1:2", "1:3"};
  user.magicRolls = {"1:1", "1:2", "1:3"};
  user.vaultCoins = 12'000;
  // The kill meter starts full, 10 of 10, and the goal meter three short of its cap of 12.
  user.chestData = wire::ChestData{.ChestID = 1,
                                   .ChestKillMeter = 10,
                                   .ChestKillMaxCap = 10,
                                   .ChestGoalMeter = 9,
                                   .ChestGoalMaxCap = 12};
  user.questData = wire::QuestData{.timeLeft = kDay,
                                   .quest1 = wire::QuestItem{.id = "win_3"},
                                   .quest2 = wire::QuestItem{.id = "win_5"}};
}

void GiveGames(wire::UserPayload& user) {
  user.availableBets = user.teamUpBets = user.privateBets = {100, 500, 2000, 5000, 10'000, 25'000};
  user.gameStat = wire::GameStat{.lbEvent = wire::LbEventStat()};
  user.leagueEnabled = true;
  user.league = wire::League::Bronze;
  user.leagueTimeLeft = 3 * kDay;
  user.freeUndoCount = 3;
  user.undoNotUsed = true;
  user.ClubCreationCost = 100;
  user.ClubMaxMembers = 50;
  user.ClubReqTimer = 8 * kHour;
  user.ClubLeagueDuration = 7 * kDay;
  user.experimentData = {{"FTUE", 1}, {"MRT", 1}, {"KCT", 1}, {"NMR", 1}};
  user.dynamicLinkMode = 1;
  user.referralBonus = 50;
  user.multiAdsControl = wire::OrderedMap<wire::Text, bool>::Empty();
}

}  // namespace

// Number 7 becomes user "7", "Pawn 7", with code "PAWN0007" and "avatar_8". The remainder keeps
// avatars within 1 to 24: number 24 gets "avatar_1".
wire::UserPayload NewPlayer(int number) {
  std::string text = std::to_string(number);
  // Codes that are typed to name a friend have eight characters.
  std::string code = "PAWN0000";
  // The digits overwrite the end, so the length stays eight: 123 gives "PAWN0123", and 12345 gives
  // "PAW12345". The number may have eight digits at most. Keep the letters capital, because typed
  // codes are turned into capitals before they are compared.
  code.replace(code.size() - text.size(), text.size(), text);
  wire::UserPayload user{.userId = text,
                         .name = "Pawn " + text,
                         .gameCode = code,
                         .avatarId = "avatar_" + std::to_string(1 + number % 24),
                         .countrCode = "NL"};
  GiveBalances(user);
  GiveDices(user);
  GiveRewards(user);
  GiveGames(user);
  return user;
}

}  // namespace server
