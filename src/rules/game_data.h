#pragma once

#include <array>
#include <deque>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "rules/game_configuration.h"
#include "rules/moves.h"
#include "rules/player_data.h"

namespace rules {

class TableContext;

// A line of the table's chat.
struct ChatRow {
  std::string message, name;
  bool leftAlign = false;
  int index = 0;  // the sender's seat; 4 means no seat
};

// The state of one table: who sits where, whose turn it is, the clock, the undo limits, the chat.
// Messages that do not fit the table change nothing and ask for a new room check.
class GameData {
 public:
  static constexpr int Seats = 4;
  using Players = std::vector<std::unique_ptr<PlayerData>>;

  // A table for the context's configuration.
  explicit GameData(TableContext& table);

  int activeIndex = -1;
  int selfIndex = -1;
  float turnTime = 0;
  float timeLeft = 0;
  std::string roomId, tournamentId;
  std::shared_ptr<GameConfiguration> gameConfig;
  std::deque<ChatRow> chatMessages;  // newest first
  bool undoDisabled = false;
  bool isTournament = false;
  int selfArrayIndex = -1;  // of this player in a tournament answer
  wire::Text channelCode;
  int nextUndoCost = 0;
  int maxUndoCount = 0;
  bool freeUndoAvailable = false;
  wire::OrderedMap<std::string, int> gameCodeIndexMap;  // a player's game code to the seat

  // Fills the table from a server answer. The first two start from empty seats.
  void Init(const RoomJoinAck& joinAck, int goalEnd);
  void Init(const RoomCheckAck& ack, int goalEnd);
  void Init(const AddSpectatorAck& ack, int goalEnd);
  // Null when the record names nobody or no seat.
  PlayerData* AddPlayer(const PlayerInfo& player, GameType gameType, int goalEnd);
  void RemovePlayer(int index);

  void StartGame(const GameStart& gameStart);
  void StartGame(const AddSpectatorAck& ack);
  // Gives the turn to the record's seat; returns the previous one.
  int SwitchTurn(const TurnSwitch& turnSwitch);

  // Rolls for a seat. An empty result means that the roll does not fit the table: there is nothing
  // to show, the message queue is open again and a room check is on its way.
  std::vector<int> RollDice(int index, int numDices, bool canUndo = true);
  // The same after adding dealt values.
  std::vector<int> RollExtraDice(int index, int numDices, std::span<const int32_t> dices);
  void UpdateDice(int index, int numDices, std::span<const int32_t> dices);
  // Applies an accepted undo to its seat; the table then rolls again. False for an empty seat.
  bool Undo(const UndoAck& undoAck);

  // None for an empty seat or an index outside 0 to 3.
  PlayerData* GetPlayer(int index) const;
  PlayerData* GetPartner(int index) const { return GetPlayer((index + 2) % Seats); }
  PlayerData* GetActivePlayer() const { return GetPlayer(activeIndex); }
  // In the order in which they came.
  const Players& GetPlayers() const { return players_; }
  // Every token of the seated players, by seat and slot.
  const TokenList& GetTokens() const { return tokens_; }

  // The seat that the player looks from: 0 for a spectator.
  int GetSelfIndex() const { return gameConfig->isSpectator ? 0 : selfIndex; }
  bool HasPlayerWithFbid(std::string_view fbid) const;
  bool IsSameRoom(int roomIndex) const;

  void AddChatMessages(ChatRow row) { chatMessages.push_front(std::move(row)); }
  void AddPlayerStat(const PlayerStat& stat);
  const PlayerStat* GetPlayerStat(int index) const;

  // Ranks by seat. Players without one get the last.
  std::array<int, Seats> GetRanks();
  bool IsGameOver() const;

 private:
  void ClearSeats();
  using PlayerInfos = wire::List<wire::Box<PlayerInfo>>;

  const PlayerInfo* FindSelf(const PlayerInfos& players);
  void ListTokens();
  void KeepOnBoard(PlayerData& player, int goalEnd);
  void StartTurn(int index, std::span<const int32_t> dices);
  void OutOfStep();

  TableContext& table_;
  Players players_;
  std::array<PlayerData*, Seats> seats_{};
  TokenList tokens_;
  std::array<std::optional<PlayerStat>, Seats> playerStats_;
};

}  // namespace rules
