#pragma once

#include <array>
#include <string>

#include "engine/component.h"
#include "rules/game_configuration.h"
#include "wire/table/spectator.h"

namespace wire {
struct Emoji;
}

// What the table tells the screens around its board. A screen derives from its class here and has
// the id of its field in `GameScene`. Screens can be missing; used as they are, these show nothing.
// The table also shows and hides their objects.
namespace game {

using namespace engine;

using Spectators = wire::List<wire::Box<wire::Spectator>>;

// `MatchingLayer`: the wait for players, and later the result.
class MatchingScreen : public Component {
 public:
  // A table to wait at, with empty seats; `AddPlayer` follows for each player.
  virtual void InitScreen(const rules::GameConfiguration& /*game*/, int /*selfIndex*/,
                          bool /*playSound*/) {}
  // Waits for a partner first.
  virtual void InitForTeamup(const std::string& /*teamCode*/, wire::RoomType /*roomType*/) {}
  virtual void AddPlayer(int /*index*/, const std::string& /*name*/,
                         const std::string& /*avatarId*/, const std::string& /*profilePicURL*/,
                         bool /*animate*/) {}
  virtual void RemovePlayer(int /*index*/) {}
  // The leaderboard event of the running game is about to end, or is not.
  virtual void ToggleEventTimer(bool /*enable*/) {}
  // After `InitScreen` and all players. The ammunition is by seat, the bundle that of its event.
  virtual void ShowGameEnd(const wire::GameEnd& /*end*/, const std::array<int, 4>& /*ammoCount*/,
                           const std::string& /*bundleID*/) {}
};

// `TournamentLayer`: the bracket. Rooms 0 to 3 are the qualifiers, room 4 is the final.
class BracketScreen : public Component {
 public:
  int selfIndex = -1;  // the player's place in the tournament, 0 to 11
  int selfRank = -1;   // in the final, once it is over

  virtual void InitScreen(bool /*playSound*/) {}
  virtual void AddPlayer(const wire::PlayerInfo& /*player*/, bool /*animate*/,
                         bool /*getOldIndex*/) {}
  virtual void RemovePlayer(int /*room*/, int /*seat*/) {}
  virtual void PlayerWon(int /*index*/, int /*room*/, bool /*animate*/, bool /*getOldIndex*/,
                         bool /*showDelay*/) {}
  virtual void PlayerLost(int /*index*/, int /*room*/, bool /*animate*/) {}
  virtual void UpdateRoom(int /*room*/, const std::string& /*roomId*/) {}
  // -1 for a room that is not in the bracket.
  virtual int GetRoomIndex(const std::string& /*roomId*/) { return -1; }
  virtual void RemoveStatForRoom(int /*room*/) {}
  virtual void UpdateStat(const wire::PlayerStat& /*stat*/) {}
  // None for somebody whose statistics did not come.
  virtual const wire::PlayerStat* GetPlayerStat(int /*index*/) { return nullptr; }
  virtual void ClearAnimationQueue() {}
  virtual void ToggleAllSpecIcon(bool /*show*/) {}
  virtual void ToggleSpectatorIcon(int /*room*/, bool /*show*/) {}
  virtual void ToggleFinalSpectatorIcon(bool /*show*/) {}
  virtual void ToggleCloseBtn(bool /*enabled*/) {}
  virtual void TimerFinal(bool /*delay*/) {}
  virtual void SpectatorTimerAnimation() {}
  // The game has begun, even if it is still to be announced.
  virtual void GoToTable() {}
  virtual void SetWinner(bool /*isLost*/, const wire::List<int32_t>& /*ranks*/,
                         bool /*isSpectator*/) {}
  virtual void ShowReward(const wire::List<wire::Box<wire::ChestRewardData>>& /*rewards*/,
                          bool /*isLost*/, bool /*showVault*/) {}
};

// `GameHud`: prizes, bet, buttons and the audience of a player.
class HudScreen : public Component {
 public:
  // At every join, start and room check.
  virtual void UpdateInfo(const rules::GameConfiguration& /*game*/) {}
  virtual void UpdateSpectators(const Spectators& /*spectators*/) {}
  virtual void AddSpectator(const wire::Spectator& /*spectator*/) {}
  virtual void RemoveSpectator(const wire::Spectator& /*spectator*/) {}
  virtual void ShowEmoji(const wire::Emoji& /*emoji*/) {}
};

// `SpectatorScreen`: what somebody who watches has in place of the HUD.
class WatchingScreen : public Component {
 public:
  virtual void Init(const Spectators& /*spectators*/) {}
  virtual void AddSpectator(const wire::Spectator& /*spectator*/) {}
  virtual void RemoveSpectator(const wire::Spectator& /*spectator*/) {}
  virtual void ShowEmoji(const wire::Emoji& /*emoji*/) {}
  virtual void ToggleCloseBtn(bool /*enabled*/) {}
};

}  // namespace game
