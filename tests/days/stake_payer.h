#pragma once

#include "table/game_manager.h"
#include "tests/days/busy_life.h"
#include "tests/server/table_client.h"

namespace game {

inline rules::GameConfiguration TournamentOf500(wire::RoomType room = wire::RoomType::Quick) {
  auto game = GameFor(wire::GameMode::OneVsOne, room);
  game.matchType = wire::MatchType::Tournament;
  return game;
}
// As somebody else asks for the same game.
inline wire::RoomJoin SeatIn(const rules::GameConfiguration& game) {
  return {.roomCost = game.roomCost,
          .gameMode = game.gameMode,
          .gameType = game.gameType,
          .roomType = game.roomType,
          .matchType = game.matchType,
          .roomId = game.roomId};
}
inline bool IsPlaying() { return The<GameManager>().gameState == wire::GameState::Active; }

// A player who can pay for everything, on lines that are slow or break.
struct Payer : BusyLife {
  Payer() {
    Begin();
    Enrich();
    coins_ = Account().user.coins;
  }

  // Where the server has them.
  server::Guest& Seat() { return server.tables.GuestOf(Account()); }
  int64_t Paid() { return coins_ - Account().user.coins; }

  void AskFor(const rules::GameConfiguration& game) { The<GameManager>().Init(game); }
  // The server has seated them when this returns, and the phone has not heard of it.
  void AskUnheard(const rules::GameConfiguration& game) {
    delay = 1;
    AskFor(game);
    PassUntil([&] { return Seat().room || Seat().tournament; });
  }
  // When the dialog of this title says that nobody answers.
  void GiveUp(const char* title) {
    PassUntil([&] { return phone->Shows(title); });
    Pass(1);
    phone->Tap("redBtn");
    PassUntil([&] { return IsInLobby(); });
  }
  // On a slow line, where the lobby does not know yet whether the last game goes on.
  void OpenAgain(double away = 0) {
    CloseGame();
    clock.Pass(away);
    delay = 1;
    OpenGame();
    ASSERT_TRUE(IsInLobby());
  }

 private:
  int64_t coins_ = 0;
};

}  // namespace game
