#pragma once

#include <memory>
#include <optional>
#include <span>
#include <vector>

#include "rules/make_game.h"
#include "server/clock.h"
#include "server/table/results.h"

namespace server {

// What a game tells those who sit around it.
class GameAudience {
 public:
  virtual ~GameAudience() = default;

  // A turn begins. Dice are dealt ahead to seats that a person plays.
  virtual void OnTurn(int seat, const wire::List<int32_t>& dealt) = 0;
  virtual void OnRoll(int seat, const wire::List<int32_t>& values) = 0;
  // A move that was a choice; forced ones happen by themselves on every device.
  virtual void OnMove(const wire::TokenMove& move) = 0;
  // The person let the turn pass. The server plays the seat from now on.
  virtual void OnTimeUp(int seat) = 0;
  virtual void OnEnd() = 0;
};

// One running game. It judges by the same rules as the devices of the players and is always as far
// as they will be when they have shown everything; clocks and bots wait for that. What it refuses
// changes nothing.
class Game final : private rules::TableContext,
                   private rules::GameBoardView,
                   private rules::SnakeBoardView {
 public:
  static constexpr float kTurnSeconds = 15;
  static constexpr int kUndos = 3;  // turns in which a seat can take its roll back

  // Seats of type `Bot` are played here, all others by people.
  Game(Clock& clock, GameAudience& audience, const rules::GameConfiguration& configuration,
       const std::vector<wire::PlayerInfo>& players);

  void Start();

  // What people do. True when it fits the table.
  bool Roll(int seat, int numDices);
  bool Move(const wire::TokenMove& move);
  // More dice for a roll that the dealt ones don't suffice for.
  std::optional<wire::List<int32_t>> Deal(int seat, int numDices);
  // Takes back a roll that was not reported yet, in so many turns at most. When no other undo may
  // follow, the new roll counts at once: `Roll` it as soon as the answer is out.
  std::optional<wire::UndoAck> TakeBack(int seat, int numDices, int most);
  void Leave(int seat);
  // Ends the game at once, with the seats ranked as they stand.
  void Decide();
  // Whether the server plays the seat.
  void SetAutomatic(int seat, bool automatic);

  int ActiveSeat() const { return gameData->activeIndex; }
  // Of the turn, as the players see it.
  float TimeLeft() const;
  bool IsAutomatic(int seat) const;
  bool IsPlaying(int seat) const;
  // What this person's record says, with the seat as it stands. Dealt dice are for the seat alone.
  wire::PlayerInfo Describe(wire::PlayerInfo player) const;
  wire::List<int32_t> Dealt(int seat) const { return gameData->GetPlayer(seat)->dices; }
  Score ScoreOf(int seat) const;
  // By seat, 0 for those who still play; partners share theirs.
  wire::List<int32_t> Ranks() const;

 private:
  enum class Awaited { Nothing, Roll, Move };

  rules::PlayerData* Acting(int seat) const;
  Awaited Next() const;
  void BeginTurn(int seat);
  void GoOn();
  void AwaitActive();
  void TimeUp();
  void PassOn();
  void End();
  wire::List<int32_t> Draw(const rules::PlayerData& player);
  // The devices show something for so long.
  void Show(double seconds);

  // The context.
  void RunAfterTime(float seconds, std::function<void()> action) override;
  int Random(int low, int high) override;
  float RandomSeconds(float low, float high) override;
  bool IsUndoWanted() override { return false; }
  rules::LocalUser GetLocalUser() override { return {}; }
  std::string GetText(std::string_view) override { return {}; }
  void ShowFloatMessage(std::string_view) override {}
  void LogEvent(std::string_view) override {}
  void FetchGameChat(const std::string&) override {}
  void SendDiceRoll(const wire::DiceRoll&) override {}
  void SendFetchDice(const wire::FetchDice&) override {}
  void SendTokenMove(const wire::TokenMove&) override {}
  void SendUndo(const wire::DiceUndo&) override {}
  void Reconnect() override {}
  void RoomJoinAck(const wire::RoomJoinAck&) override {}
  void AddPlayer(const wire::PlayerInfo&) override {}
  void GameStart(const wire::GameStart&) override {}
  void TurnSwitch(const wire::TurnSwitch&) override {}
  void DiceRoll(const wire::DiceRoll&) override {}
  void ExtraDiceRoll(const wire::ExtraDiceRoll&) override {}
  void GameEnd(const wire::GameEnd&) override {}
  // A bot has chosen.
  void TokenMove(const wire::TokenMove& move) override;

  // The boards: what they would show takes no time here, only on the devices.
  void MoveToken(int index, rules::TokenData& token, rules::TokenData* partner,
                 std::span<rules::TokenData* const> killed, int num, int start,
                 std::span<const int> path, int arrowEnd) override;
  void MoveToken(int index, rules::TokenData& token, int num, int start, std::span<const int> path,
                 std::span<const rules::Ride> snakes,
                 std::span<const rules::Ride> ladders) override;

  Timers timers_;
  GameAudience& audience_;
  double shownUntil_ = 0;  // when the devices have shown everything
  double turnEnds_ = 0;
  std::array<int, rules::GameData::Seats> sixes_{};
  int step_ = 0;  // changes with everything that a seat does
  struct Moved {
    int seat, token;
  };
  std::optional<Moved> moved_;  // the rules wait for the end of this move
};

}  // namespace server
