/*
 * Plays the parts of context, board and server around a real engine, so that a game runs in one
 * thread without waiting. Create has to come first and StartLocalGame next; after that Step takes
 * the earliest planned action and runs it. A turn goes from OfferRoll to ShowRoll, whose delayed
 * RollComplete lets the engine offer tokens; Tap clicks one, and MoveToken later reports
 * TokenMoved. Chance comes from one seeded generator, so the order of draws is part of a game.
 */
#pragma once

#include <algorithm>
#include <functional>
#include <optional>
#include <ostream>
#include <random>
#include <string>
#include <vector>

#include "rules/make_game.h"

// A whole table in memory: a clock turned by hand, seeded chance, a board that calls back when its
// animations end, and people who tap something legal. Everything that happens can be written down.
namespace rules {

inline const char* const SeatNames[] = {"red", "green", "yellow", "blue"};

class TestTable : public TableContext, public GameBoardView, public SnakeBoardView {
 public:
  TestTable(GameConfiguration config, uint32_t seed) : random_(seed) {
    gameConfiguration = std::make_shared<GameConfiguration>(std::move(config));
    // The table is its own board, so it has to stay at one address for its whole life.
    gameBoard = this;
    snakeBoard = this;
  }

  // Engine and bot of the game, and an empty table.
  void Create() {
    gameEngine = MakeGameEngine(*this);
    // The flag is read just here: a game that is made remote later keeps the bot it was given.
    gameAI = gameConfiguration->isRemoteGame ? nullptr : MakeGameAI(*this);
    gameData = std::make_unique<GameData>(*this);
  }

  // Seats players "0", "1" ... in the order of a local game and starts it.
  void StartLocalGame(PlayerType type) {
    rules::RoomJoinAck join;
    join.gameMode = gameConfiguration->gameMode;
    join.gameType = gameConfiguration->gameType;
    join.roomType = gameConfiguration->roomType;
    join.teamUp = gameConfiguration->teamup;
    int players = gameConfiguration->PlayerCount();
    // Two players get seats 0 and 2; a third gets 1.
    constexpr int order[] = {0, 2, 1, 3};
    for (int i = 0; i < players; ++i) join.players.push_back(NewPlayer(order[i], type));
    RoomJoinAck(join);
    rules::GameStart start;
    start.gameState = GameState::Active;
    start.playerCount = players;
    start.turnTime = 15;
    // Braces evaluate from left to right, so the two draws keep their order for a given seed.
    start.dices = {RollDie(), RollDie()};
    GameStart(start);
  }

  static PlayerInfo NewPlayer(int seat, PlayerType type) {
    PlayerInfo player;
    player.index = seat;
    player.id = std::to_string(seat);
    player.name = SeatNames[seat & 3];
    player.playerType = type;
    for (int id = 0; id < 4; ++id) player.tokens.push_back(TokenInfo{.id = id});
    return player;
  }

  // Runs the next step that waits for its time; false when none does.
  bool Step() {
    if (waiting_.empty()) return false;
    // Moves the earliest step to the back of the vector, where it can be taken off.
    std::ranges::pop_heap(waiting_, Later);
    // Taken out before it runs, since the action may plan new steps and so move the storage of
    // waiting_.
    Waiting next = std::move(waiting_.back());
    waiting_.pop_back();
    now = next.time;
    next.action();
    return true;
  }
  // Snakes and Ladders leaves the order of turns to a server; this is all it takes.
  bool ServeTurn() {
    // In other games the engine has to bring the next turn itself, so false here makes Play report
    // "stuck".
    if (gameConfiguration->gameType != GameType::SnakeAndLadder) return false;
    int next = NextSeat(*gameData, gameData->activeIndex);
    if (next == -1)
      GameEnd(MakeGameEnd(*gameData));
    else
      TurnSwitch({.activeIndex = next, .dices = DrawDices(*this)});
    return true;
  }
  // Also runs the steps that other steps add, and stops when nothing is planned. It serves no
  // turns.
  void Settle() {
    while (Step()) {
    }
  }

  // What happened.
  double now = 0;
  // Empty until GameEnd; Play goes on for as long as it is.
  std::optional<rules::GameEnd> result;
  int reconnects = 0;
  std::ostream* trace = nullptr;
  std::function<void(const wire::DiceRoll&)> onDiceRoll;
  std::function<void(const wire::TokenMove&)> onTokenMove;
  std::vector<std::string> sent;  // messages to the server, as code and numbers
  bool keepSent = false;
  bool peopleTap = true;  // whether people act by themselves
  float clock = 15;       // seconds left when a roll ends
  bool undoWindow = false;
  ActiveTokens offered;  // what the board last made tappable
  int rollsOffered = 0;
  int diceRolled = 0, diceMoved = 0;  // since the seat last held none

  // The context.
  void RunAfterTime(float seconds, std::function<void()> action) override {
    // The running number keeps steps planned for the same moment in the order they were added.
    waiting_.push_back({now + seconds, order_++, std::move(action)});
    std::ranges::push_heap(waiting_, Later);
  }
  int Random(int low, int high) override {
    // Scales a 32-bit draw to the range without a library distribution, whose results differ
    // between standard libraries. For 1 to 6, a draw of 2147483648 gives 1 + (2147483648 * 6 >>
    // 32) = 4. Both ends can come up; high must not be below low.
    return low + static_cast<int>(uint64_t{random_()} * (high - low + 1) >> 32);
  }
  float RandomSeconds(float low, float high) override {
    return low + (high - low) * static_cast<float>(random_()) / 4294967295.0f;
  }
  bool IsUndoWanted() override { return undoWanted; }
  bool undoWanted = true;
  LocalUser GetLocalUser() override { return {"me", "Me", "face", 1000, 50}; }
  std::string GetText(std::string_view tag) override { return std::string(tag); }
  void ShowFloatMessage(std::string_view tag) override { Tell("  ", tag); }
  void LogEvent(std::string_view) override {}
  void FetchGameChat(const std::string&) override {}

  void SendDiceRoll(const wire::DiceRoll& roll) override {
    // Seat 0 rolling one die is kept as "DR 0 1". The callback below runs even when keepSent is
    // off.
    Sent("DR", {roll.activeIndex, roll.numDices});
    if (onDiceRoll) onDiceRoll(roll);
  }
  void SendFetchDice(const FetchDice& fetch) override {
    Sent("FD", {fetch.activeIndex, fetch.numDices});
  }
  void SendTokenMove(const wire::TokenMove& move) override {
    Sent("TM", {move.activeIndex, move.tokenIndex, move.num, move.start});
    if (onTokenMove) onTokenMove(move);
  }
  void SendUndo(const DiceUndo& undo) override { Sent("UN", {undo.activeIndex, undo.numDices}); }
  void Reconnect() override { ++reconnects; }

  // The handlers, as the table manager plays them.
  void RoomJoinAck(const wire::RoomJoinAck& ack) override {
    gameState = GameState::Matching;
    gameConfiguration->roomType = ack.roomType;
    gameConfiguration->teamup = ack.teamUp;
    // The engine learns the room type before it is asked for the goal that Init needs.
    gameEngine->SetRoomType(ack.roomType);
    gameData->Init(ack, gameEngine->GetGoalEnd());
  }
  void AddPlayer(const PlayerInfo& player) override {
    gameData->AddPlayer(player, gameConfiguration->gameType, gameEngine->GetGoalEnd());
  }
  void GameStart(const wire::GameStart& start) override {
    gameConfiguration->playerCount = start.playerCount;
    gameData->StartGame(start);
    gameState = start.gameState;
    // Runs after StartGame has filled the data and before the first turn is offered.
    gameEngine->Initialize();
    StartTurn(gameData->activeIndex);
  }
  void TurnSwitch(const wire::TurnSwitch& turn) override {
    gameData->SwitchTurn(turn);
    StartTurn(gameData->activeIndex);
  }
  void DiceRoll(const wire::DiceRoll& roll) override {
    // Closes the queue while the roll is shown. In this class the snake board's MoveToken is what
    // opens it again.
    readQueue = false;
    ShowRoll(roll.activeIndex, gameData->RollDice(roll.activeIndex, roll.numDices));
  }
  void ExtraDiceRoll(const wire::ExtraDiceRoll& roll) override {
    readQueue = false;
    ShowRoll(roll.activeIndex,
             gameData->RollExtraDice(roll.activeIndex, roll.numDices, roll.dices));
  }
  void UndoAck(const wire::UndoAck& undo) {
    readQueue = false;
    // An undo that the data refuses changes neither the cost nor the dice, and nothing is shown.
    if (!gameData->Undo(undo)) return;
    gameData->nextUndoCost = undo.nextUndoCost;
    bool canUndo = gameData->GetPlayer(undo.activeIndex)->canUndo;
    ShowRoll(undo.activeIndex, gameData->RollDice(undo.activeIndex, undo.numDices, canUndo));
  }
  void TokenMove(const wire::TokenMove& move) override {
    readQueue = false;
    // A refused move counts as a reconnect, which is how a test can see the refusal.
    if (!gameEngine->MoveToken(move.activeIndex, move.tokenIndex, move.num, move.start))
      Reconnect();
  }
  void GameEnd(const wire::GameEnd& end) override {
    gameState = GameState::Over;
    result = end;
    if (!trace) return;
    *trace << end.gameEndMessage << " ranks:";
    for (int rank : end.ranks) *trace << ' ' << rank;
    *trace << '\n';
  }

  // The board.
  void StartTurn(int index) {
    Tell("", SeatName(index), ":");
    OfferRoll(index);
  }
  void EnableDiceRoll(int index) override { OfferRoll(index); }
  void ActivateTokens(int, const ActiveTokens& active) override { Offer(active); }
  void EnableToken(int, int tokenIndex, const Moves& moves) override {
    Offer({{tokenIndex, moves}});
  }
  void MoveToken(int index, TokenData& token, TokenData*, std::span<TokenData* const> killed,
                 int num, int start, std::span<const int> path, int arrowEnd) override {
    // One die for each call, also when a pair moves; Fault compares this with diceRolled.
    ++diceMoved;
    if (trace) {
      *trace << "  " << SeatNames[token.playerIndex] << ' ' << token.index << ": " << start
             << " -> " << path.back() << " with " << num;
      // -1 stands for no arrow.
      if (arrowEnd != -1) *trace << ", arrow to " << arrowEnd;
      for (TokenData* other : killed)
        *trace << ", captures " << SeatNames[other->playerIndex] << ' ' << other->index;
      if (token.partner) *trace << ", as a pair with " << token.partner->index;
      *trace << '\n';
    }
    // The engine hears of the end by seat and token number, so the delayed step keeps no reference
    // to the token.
    RunInGame(0.3f, [this, index, id = token.index] { gameEngine->TokenMoved(index, id); });
  }
  void MoveToken(int index, TokenData& token, int, int start, std::span<const int> path,
                 std::span<const Ride> snakes, std::span<const Ride> ladders) override {
    // No die is counted here, as Fault leaves Snakes and Ladders before it adds up the dice.
    if (trace) {
      *trace << "  " << start << " -> " << path.back();
      if (!snakes.empty()) *trace << ", down a snake";
      if (!ladders.empty()) *trace << ", up a ladder";
      *trace << '\n';
    }
    RunInGame(0.3f, [this, index, id = token.index] {
      // Set before TokenMoved, so the engine finds the queue open when it handles the end of the
      // move.
      readQueue = true;
      gameEngine->TokenMoved(index, id);
    });
  }
  bool IsUndoActive() override { return undoWindow; }
  void EnableUndo(int, float, float totalTime) override {
    undoWindow = true;
    // Numbers the windows, so that a timer can tell its own from a later one.
    ++undoWindows_;
    // Without tapping people the window stays open until the test or StopUndo closes it.
    if (!peopleTap) return;
    RunInTurn(totalTime, [this, window = undoWindows_] {
      // If window 1 was stopped and window 2 is open, the timer of 1 compares 1 with 2 and leaves
      // the flag alone. The number has to be tested first, as the exchange would close the newer
      // window. The flag is down before Undo runs.
      if (window == undoWindows_ && std::exchange(undoWindow, false)) gameEngine->Undo(false);
    });
  }
  void StopUndo() override { undoWindow = false; }

  void Tap() {
    // A second planned tap may find that the first has used up the offer.
    if (offered.empty()) return;
    const MovableToken& token = offered[Random(0, static_cast<int>(offered.size()) - 1)];
    const Move& move = token.moves[Random(0, static_cast<int>(token.moves.size()) - 1)];
    // Copied out first, because token and move refer into offered, which the next line empties. It
    // is emptied before the click, so that an offer made during the click is not wiped out.
    int tokenIndex = token.tokenIndex, num = move.num;
    offered = {};
    gameEngine->TokenClicked(gameData->activeIndex, tokenIndex, num);
  }
  void TapDice(int index) {
    std::vector<int> rolled = gameEngine->DiceClicked(index, gameConfiguration->GetNumDices());
    if (!rolled.empty()) ShowRoll(index, rolled);
  }

 private:
  struct Waiting {
    double time;
    int order;
    std::function<void()> action;
  };
  static bool Later(const Waiting& a, const Waiting& b) {
    // The standard heap keeps its greatest element in front, so "greater" means later here: of 0.5
    // and 0.2 seconds, 0.2 comes out first. Equal times go by the lower number.
    return a.time != b.time ? a.time > b.time : a.order > b.order;
  }

  static const char* SeatName(int seat) { return seat < 0 ? "nobody" : SeatNames[seat]; }

  template <class... Words>
  void Tell(const Words&... words) {
    // Writes the words without spaces between them and ends the line; without a trace it does
    // nothing.
    if (trace) (*trace << ... << words) << '\n';
  }
  void Sent(const char* code, std::initializer_list<int> numbers) {
    if (!keepSent) return;
    std::string line = code;
    for (int number : numbers) line += " " + std::to_string(number);
    sent.push_back(line);
  }

  void OfferRoll(int index) {
    ++rollsOffered;
    PlayerData* player = gameData->GetPlayer(index);
    // A seat that still holds dice goes on with its old count: one that rolled a die, kept it and
    // rolls again stands at 2 rolled. Starting anew there would make Fault see more dice held than
    // rolled.
    if (player && player->rolledDices.empty()) diceRolled = diceMoved = 0;
    if (player && player->playerType == PlayerType::Bot && gameAI) gameAI->RollDice(index);
    // Seats that are neither bot nor Self get no planned roll; their moves have to come through
    // the handlers.
    if (player && player->IsSelf() && peopleTap) RunInTurn(0.5f, [this, index] { TapDice(index); });
  }
  void Offer(const ActiveTokens& active) {
    offered = active;
    // Tap reads the offer when it runs, so a newer offer replaces this one even for a tap already
    // planned.
    if (peopleTap) RunInTurn(0.5f, [this] { Tap(); });
  }
  void ShowRoll(int index, const std::vector<int>& rolled) {
    if (rolled.empty()) return;
    if (trace) {
      *trace << "  rolls";
      for (int value : rolled) *trace << ' ' << value;
      *trace << '\n';
    }
    int numDices = static_cast<int>(rolled.size());
    diceRolled += numDices;
    // Only the number of dice is passed on, not their values; clock is read when the step runs, so
    // a test may still change it until then.
    RunInGame(0.2f, [this, index, numDices] { gameEngine->RollComplete(index, numDices, clock); });
  }

  std::vector<Waiting> waiting_;
  int order_ = 0;
  int undoWindows_ = 0;
  // Random and RandomSeconds share this generator: one more draw anywhere shifts all later ones
  // for the same seed.
  std::mt19937 random_;
};

}  // namespace rules
