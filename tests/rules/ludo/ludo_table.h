#pragma once

#include "rules/move_rules.h"
#include "tests/rules/test_table.h"

namespace rules {

// A token's place in a worked position.
struct Spot {
  int seat, token, square;
};

// A running Ludo table with tokens where a test wants them; nobody acts by itself.
class LudoTable : public TestTable {
 public:
  explicit LudoTable(RoomType room, const std::vector<Spot>& spots = {}, bool team = false,
                     int players = 4)
      : TestTable(Game(room, team, players), 1) {
    peopleTap = false;
    keepSent = true;
    Create();
    StartLocalGame(PlayerType::Self);
    for (const Spot& spot : spots)
      At(spot.seat, spot.token).SetPosition(spot.square, LudoShape.GoalEnd);
  }

  PlayerData& Seat(int seat) { return *gameData->GetPlayer(seat); }
  TokenData& At(int seat, int token) { return *Seat(seat).GetToken(token); }
  std::vector<int> Squares(int seat) {
    std::vector<int> squares;
    for (const auto& token : Seat(seat).tokenData) squares.push_back(token->position);
    return squares;
  }

  void GiveTurn(int seat, wire::List<int32_t> dices = {}) {
    TurnSwitch({.activeIndex = seat, .dices = std::move(dices)});
  }
  // Gives the seat the turn, with these dice rolled and ready to be moved.
  void Rolled(int seat, std::vector<int> dice) {
    GiveTurn(seat);
    Seat(seat).rolledDices = std::move(dice);
    Seat(seat).SetState(PlayerState::TokenMove);
  }
  // Moves one token by a die that its seat rolled for this.
  bool Move(int seat, int token, int num) {
    Rolled(seat, {num});
    TokenData& moved = *gameEngine->GetMover(Seat(seat)).GetToken(token);
    return gameEngine->MoveToken(seat, token, num, moved.position);
  }
  bool RollsAgain(int seat) { return Seat(seat).GetState(true) == PlayerState::DiceRoll; }

 private:
  static GameConfiguration Game(RoomType room, bool team, int players) {
    GameConfiguration game;
    game.gameType = GameType::Ludo;
    game.gameMode = players == 2 ? GameMode::OneVsOne : GameMode::FourPlayer;
    game.roomType = room;
    game.playerCount = players;
    game.teamup = team;
    return game;
  }
};

}  // namespace rules
