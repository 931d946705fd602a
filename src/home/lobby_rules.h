#pragma once

#include "account/config_manager.h"

namespace game {

class UserData;

// What the lobby decides about the player, without a screen.

// --- The numbers on the page buttons. None is shown for 0. ---
// Running events that the player may enter.
int CountEvents(const UserData& player, const ConfigManager::SortedLbEvents& leaderboards,
                const ConfigManager::BigBets& bigBets, const wire::SpecialEventConfig* specials);
// Cards, rolls and ads that wait on the rewards page.
int CountRewards(const UserData& player);
// Dices that can be collected or crafted.
int CountReadyDices(const UserData& player);

// --- What the lobby shows by itself ---
// Whether the player is led to the first dice. `stage` is the kept one: 1 after the first face, 0
// when the way was shown, -1 when neither is known.
bool IsFirstDiceDue(const UserData& player, int32_t stage);
bool IsReviewDue(const UserData& player, int lastRank);
// After the first game of a session and every third one.
bool IsUndoLessonDue(const UserData& player);
// At most four times, to players who know the game and want to talk.
bool IsVoicePromptDue(const UserData& player, int timesShown);

}  // namespace game
