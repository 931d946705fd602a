#pragma once

#include "net/network.h"
#include "server/server.h"
#include "table/game_manager.h"
#include "tests/server/hand_clock.h"
#include "tests/support/game/player.h"
#include "tests/support/game/test_board.h"

namespace game {

// The real client and the real server in one process, at a clock that only the test turns. Messages
// take a while in both directions; a cut loses those that are on their way.
class ServedTable : public LoggedIn {
 protected:
  ServedTable();
  ~ServedTable() override;

  void Connect();
  void Cut();
  bool IsConnected() const { return line_.player != nullptr; }

  // Time passes for both sides alike.
  void Pass(float seconds);
  // False when it never happens.
  template <class Condition>
  bool Wait(Condition holds, double atMost = 3600) {
    for (double end = clock.Now() + atMost; !holds();) {
      if (clock.Now() > end) return false;
      Tick();
    }
    return true;
  }

  // Starts the game and puts a board on the screen.
  void Join(rules::GameConfiguration game);
  void PutBoard();
  // The lobby's way back into a running game: what the server says of the room, and the seat there.
  wire::RoomCheckAck AskFor(wire::RoomCheck room);
  void GoBack(const wire::RoomCheckAck& told);

  tests::HandClock clock;
  server::Server server;
  server::Player* account = nullptr;
  GameManager& games = *GameManager::Instance();
  TestBoard board{games};
  bool hearsAccount = false;  // also what the server says of the player's account
  // May change what arrives, or how often: one message becomes these.
  std::function<std::vector<std::string>(const std::string&)> spoil;

 private:
  struct Line : server::Session {
    explicit Line(ServedTable& table) : Session(table.server), table(table) {}
    void SendText(std::string_view json) override { table.ToClient(std::string(json)); }
    void Close() override {}
    ServedTable& table;
  };

  static constexpr double kDelay = 0.03;
  static constexpr float kFrame = 0.05f;

  void Tick();
  void ToServer(std::string json);
  void ToClient(std::string json);

  void Deliver(const std::string& json);

  Line line_;
  int connection_ = 0;
};

}  // namespace game
