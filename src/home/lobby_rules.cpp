/*
 * Answers the lobby's questions from the user data and configs it is given, and changes none of
 * them. The first half counts what the page buttons show; CountEvents adds up several kinds of
 * events with the help of the two IsRunning checks. The second half decides whether a lesson,
 * review or prompt is due, and callers pass in what the user data lacks, such as how often a
 * prompt was shown.
 */
#include "home/lobby_rules.h"

#include <algorithm>

#include "account/user_data.h"
#include "wire/competitions/big_bet.h"

namespace game {
namespace {

constexpr int kAdsADay = 6;
constexpr int kVoicePrompts = 4;
constexpr int kGamesBeforeVoice = 4;

template <class Time>
bool IsRunning(const wire::Box<Time>& time) {
  // Both values count down: a start of 0 means it has begun, a play time above 0 that it has not
  // ended. An empty box is not running.
  return time && time->startDuration == 0 && time->playDuration > 0;
}

bool IsRunning(const wire::SpecialEventConfig& specials, const wire::Text& eventID) {
  // An id without an entry, or with an empty one, counts as not running.
  const auto* event = specials.events.Get(eventID);
  return event && *event && (*event)->startTimeDuration == 0 && (*event)->endTimeDuration > 0;
}

int CountSpecials(const UserData& player, const wire::SpecialEventConfig* specials) {
  int count = 0;
  if (!specials) return count;
  for (const auto& [bundleID, events] : player.activeSpecialEvents) {
    // Each true adds 1, so an event listed under two bundles counts twice.
    for (const wire::Text& eventID : events) count += IsRunning(*specials, eventID);
  }
  return count;
}

}  // namespace

int CountEvents(const UserData& player, const ConfigManager::SortedLbEvents& leaderboards,
                const ConfigManager::BigBets& bigBets, const wire::SpecialEventConfig* specials) {
  // This limit holds for the whole sum, not for the big bets alone.
  if (player.xp < player.bigBetMinXp) return 0;
  int64_t count = CountSpecials(player, specials);
  if (player.xp >= player.lbEventMinXp) {
    count += std::ranges::count_if(leaderboards, [](const auto& event) {
      return event.second && IsRunning(event.second->time);
    });
  }
  count +=
      std::ranges::count_if(bigBets, [](const auto& bet) { return bet && IsRunning(bet->time); });
  count +=
      player.tournamentEnabled && player.tournStartTimeLeft == 0 && player.tournEndTimeLeft == 0;
  return static_cast<int>(count);
}

int CountRewards(const UserData& player) {
  if (player.gameStat.gamesPlayed == 0) return 0;
  // With 2 cards, the bonus ready, 1 roll and adNum at 3, this gives 2 + 1 + 1 + 6 - 3 = 7.
  return player.cardsCount + player.CanCollectBonus() + player.GetMagicRollsCount() + kAdsADay -
         player.adNum;
}

int CountReadyDices(const UserData& player) {
  return static_cast<int>(player.readyBasicDices.size() + player.readyCraftDices.size() +
                          player.readySpecialDices.size());
}

bool IsFirstDiceDue(const UserData& player, int32_t stage) {
  if (player.isDiceCollectedBefore) return false;
  // Once the player is marked eligible, the stage no longer matters; before that, stage 0 ends it
  // and a basic dice must be ready.
  return player.eligibleForDiceRewardTutorial ||
         ((stage == 1 || stage == -1) && !player.readyBasicDices.empty());
}

bool IsReviewDue(const UserData& player, int lastRank) {
  return lastRank == 1 && player.appReview &&
         player.gameStat.winStreak >= player.appReview->winStreak;
}

bool IsUndoLessonDue(const UserData& player) {
  int games = player.gamesPlayedInSession;
  // True after games 1, 3, 6, 9. Without the test for more than 0, a session with no game would
  // pass too, as 0 % 3 is 0.
  return player.undoNotUsed && (games == 1 || (games > 0 && games % 3 == 0));
}

bool IsVoicePromptDue(const UserData& player, int timesShown) {
  return player.isVoiceChatOn && player.gamesPlayedInSession == 0 && timesShown < kVoicePrompts &&
         player.gameStat.gamesPlayed >= kGamesBeforeVoice;
}

}  // namespace game
