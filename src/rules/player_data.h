#pragma once

#include <array>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "rules/token_data.h"

namespace rules {

constexpr bool IsDie(int value) { return value >= 1 && value <= 6; }

// One seat of a table: who plays it, its dice, its tokens and its counters. The games differ in how
// a roll is consumed.
class PlayerData {
 public:
  static constexpr int MaxConsecutiveTurn = 3;
  using Tokens = std::array<std::optional<TokenData>, 4>;
  using AmmoCount = wire::OrderedMap<wire::Text, int32_t>;

  PlayerData() = default;
  PlayerData(const PlayerData&) = delete;  // pairs link to tokens of the same record
  PlayerData& operator=(const PlayerData&) = delete;
  virtual ~PlayerData() = default;

  int index = 0;
  int roomIndex = 0;
  std::string id, name, avatarId, profilePicURL, fbid;
  PlayerType playerType = PlayerType::Self;
  PlayerState playerState = PlayerState::Active;
  PlayerState partnerState = PlayerState::Active;  // of the turn played with the partner's tokens
  RewardState rewardState = RewardState::None;
  TournamentStatus tournamentStatus = TournamentStatus::None;
  std::vector<int> dices;        // dealt, not yet rolled
  std::vector<int> rolledDices;  // rolled in this turn, not yet moved
  std::vector<int> lastRolls;    // the current roll as a rebuilt table reported it
  Tokens tokenData;              // a slot can be empty
  AmmoCount ammoCount;
  int consecutiveTurn = 0;
  int goalCount = 0;
  int rank = 0;
  int killCount = 0;
  int undoCount = 0;
  int sameTurnUndoCount = 0;
  bool canUndo = false;
  bool canUndoInTurn = false;
  int lastOutOfHomeDice = 0;  // rolls in a row without a six
  std::string diceId;
  bool buddyDeclined = false;
  std::string gameCode;
  int clientVersion = 0;

  // Takes everything from the record. The place differs from the record's index in tournaments.
  virtual void Init(const PlayerInfo& player, int seat, int room, int goalEnd);
  void StartTurn(std::span<const int32_t> dices);

  // Whether the local player may roll now.
  bool EnableRoll() const;
  void AddDices(std::span<const int32_t> dices);
  void UpdateDice(std::span<const int32_t> dices);
  bool HasDices(int num) const { return num <= static_cast<int>(dices.size()); }
  // Rolls the next dealt values. Rolls nothing, and gives none, when the queue holds too few or
  // something that is no die.
  std::vector<int> RollDices(int num, bool canUndo);
  // Uses up one rolled value; false when it was not rolled.
  bool RemoveDice(int num);
  void Undo(const UndoAck& undoAck);
  // Drops the dice that no token can use.
  void ClearRolledDice();
  bool TurnSkippedDueToTripleDouble() const { return consecutiveTurn == MaxConsecutiveTurn; }
  void ResetSameTurnUndoCount() { sameTurnUndoCount = 0; }

  PlayerState GetState(bool partner) const;
  void SetState(PlayerState state);
  // Finished or left.
  bool IsGameOver() const;
  // Played by the person at this device.
  bool IsSelf() const { return playerType == PlayerType::Self; }
  // The player's own seat, also while auto-play runs it.
  bool IsOwnSeat() const { return IsSelf() || playerType == PlayerType::SelfBot; }

  bool AllInHome() const;
  bool HasKilled() const { return killCount > 0; }
  // None for an empty slot or an index outside 0 to 3.
  TokenData* GetToken(int tokenId);

  int GetTotalAmmoCount() const;
  std::string GetEventID() const;
  void UpdateAmmoCount(const AmmoCount& ammo);

 protected:
  // Sets the state, counters and owed rolls that follow from the values just rolled.
  virtual void ApplyRoll(std::span<const int> rolled) = 0;
  // The state of the turn, whoever's tokens it is played with.
  void SetTurnState(PlayerState state);
};

// A seat of Ludo, and of Snakes and Ladders: a six rolls again, the third six in a row is lost.
class LudoPlayerData : public PlayerData {
 protected:
  void ApplyRoll(std::span<const int> rolled) override;
};

// A seat of Vesko: a double owes another roll, the third double in a row is lost.
class VeskoPlayerData : public PlayerData {
 public:
  bool canRollAgain = false;

  void Init(const PlayerInfo& player, int seat, int room, int goalEnd) override;

 protected:
  void ApplyRoll(std::span<const int> rolled) override;
};

}  // namespace rules
