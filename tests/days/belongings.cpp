/*
 * Compares what the phone shows of a player with what the server's account holds, and tells the
 * difference as text. Both sides are brought into the same payload, cleared of values that may
 * rightly differ, and written as JSON. The phone's side is gathered from the current user and from
 * the managers of quests, league and friends, so these must have loaded before the check.
 */
#include "tests/days/belongings.h"

#include <algorithm>

#include "account/user_manager.h"
#include "competitions/league_manager.h"
#include "economy/quest_manager.h"
#include "social/friends_manager.h"
#include "wire/json.h"

namespace game {
namespace {

// Both sides go through this list, so a field that is not copied here stays at its default on both
// and is not compared. A new belonging has to be added to be checked.
wire::UserPayload BelongingsOf(const UserData& player) {
  wire::UserPayload things{.name = player.name,
                           .coins = player.gold,
                           .gems = player.gems,
                           .xp = player.xp,
                           .gameStat = player.gameStat,
                           .spins = player.spins,
                           .nameUpdated = player.nameUpdated,
                           .vaultLevel = player.vaultLevel,
                           .vaultCoins = player.vaultCoins,
                           .avatarId = player.avatarId,
                           .countrCode = player.countryCode,
                           .magicChest = player.magicChestCount,
                           .cards = player.cardsCount,
                           .adNum = player.adNum,
                           .xpReward = player.xpReward,
                           .dices = player.dices,
                           .diceSettings = player.diceSettings,
                           .installClaimed = player.installClaimed,
                           .chestData = player.chestData,
                           .diceData = player.myDices,
                           .activeDice = player.activeDice,
                           .craftDices = player.craftDices,
                           .specialDices = player.specialDices,
                           .userClubData = player.clubData,
                           .shovels = player.shovels,
                           .miners = player.miners,
                           .pickaxes = player.pickaxes,
                           .killBoosterLeft = player.newKillBoosterLeft,
                           .goalBoosterLeft = player.newGoalBoosterLeft,
                           .showWeeklyBooster = player.showWeeklyBooster,
                           .lbEventId = player.lbEventId,
                           .magicRolls = player.magicRolls,
                           .magicRolledVal = player.magicRolledVal,
                           .lbEventStreak = player.lbEventStreak,
                           .lbEventStreakLost = player.lbEventStreakLost,
                           .lobbyChatMutedUsers = player.lobbyChatMutedUsers,
                           .lobbyChatNotificationDisabled = player.lobbyChatNotificationDisabled,
                           .specialEventData = player.specialEventData,
                           .appReviewFreqIndex = player.appReviewFreqIndex};
  for (auto& [id, dice] : things.dices) dice.Make().id.SetNull();
  if (things.gameStat) things.gameStat->gamesWon = 0;  // nobody looks at that sum
  // An empty list and an absent one mean the same, but would be written differently.
  if (things.spins.empty()) things.spins.SetNull();
  // A set of rolls that is complete counts no more.
  if (std::ranges::count(things.magicRolledVal, 0) == 0) things.magicRolledVal = {0, 0, 0};
  if (things.userClubData) things.userClubData->LeagueTimeLeft = 0;
  if (things.userClubData) things.userClubData->rank = 0;
  return things;
}

// The time left runs on between the two readings. A null box stays null, so missing quests still
// count as a difference.
wire::Box<wire::QuestData> WithoutTime(wire::Box<wire::QuestData> quests) {
  if (quests) quests->timeLeft = 0;
  return quests;
}

}  // namespace

std::string WrongBelongings(const wire::UserPayload& account) {
  // The account takes the way through UserData as well, so a change made by that conversion is no
  // difference. The four fields below are taken from the account itself.
  wire::UserPayload kept = BelongingsOf(UserData(account));
  kept.questData = WithoutTime(account.questData);
  kept.league = account.league;
  kept.leagueMilestone = account.leagueMilestone;
  kept.gameBuddy = account.gameBuddy;

  wire::UserPayload shown = BelongingsOf(CurrentUser());
  shown.questData = WithoutTime(The<QuestManager>().questData);
  if (const auto* league = The<LeagueManager>().GetSelf()) {
    shown.league = league->league;
    shown.leagueMilestone = league->milestone;
  }
  for (const auto& [fbid, buddy] : The<FriendsManager>().gameBuddies) {
    shown.gameBuddy[fbid] = buddy.userId + ":" + buddy.name + ":" + buddy.avatarId;
  }

  // From the first difference to the last.
  std::string mine = wire::ToJson(shown), theirs = wire::ToJson(kept);
  if (mine == theirs) return "";
  size_t begin = size_t(std::ranges::mismatch(mine, theirs).in1 - mine.begin());
  // Goes back from the first difference to its key. With {"coins":120 against {"coins":150 the
  // texts part at index 10; this finds the quote and colon at 7, and the next line the opening
  // quote at 1.
  begin = mine.rfind("\":", begin);
  begin = mine.rfind('"', begin - 1);
  size_t end = 0;
  while (mine[mine.size() - 1 - end] == theirs[theirs.size() - 1 - end]) ++end;
  // Cuts off the common tail but keeps 12 characters of it for context. With 100 characters, begin
  // 40 and end 50 it returns 22. The tail may reach back past begin in the shorter text, and the
  // min keeps the length from falling below zero: an end of 70 counts as 60 and leaves 12.
  auto part = [&](const std::string& text) {
    return text.substr(begin, text.size() - std::min(end, text.size() - begin) - begin + 12);
  };
  return "shown " + part(mine) + "\nkept  " + part(theirs);
}

}  // namespace game
