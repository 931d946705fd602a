#pragma once

#include "net/network.h"
#include "server/chance.h"
#include "table/game_manager.h"
#include "tests/play/test_board.h"
#include "tests/server/table_client.h"
#include "tests/support/game/player.h"

namespace game {

// The real client and the real server in one process, at a clock that only the test turns. Messages
// take a while in both directions; a cut loses those that are on their way.
class ServedTable : public LoggedIn {
 protected:
  ServedTable() : server(clock, game.data.Folder()), line_(*this) {
    server.Add(line_);
    account = &server.players.Add("", "phone");
    account->user.coins = account->user.gems = 100'000;
    account->user.userId = Me().id;
    Network::standIn = [this](std::string_view json) { ToServer(std::string(json)); };
    Me().lbEventInfo = nullptr;  // its result would come in the middle of a game
    Connect();
  }
  ~ServedTable() override { server.Remove(line_); }

  void Connect() {
    line_.joined = true;
    server.LogIn(line_, *account);
    Network::RouterJoinAckHandler();
  }
  void Cut() {
    line_.player = nullptr;
    ++connection_;
  }
  bool IsConnected() const { return line_.player != nullptr; }

  // Time passes for both sides alike.
  void Pass(float seconds) {
    for (float end = static_cast<float>(clock.Now()) + seconds; clock.Now() < end;) Tick();
  }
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
  void Join(rules::GameConfiguration game) {
    game.isRemoteGame = true;
    games.Init(game);
    PutBoard();
  }
  void PutBoard() {
    Tick();  // the scene
    if (games.gameConfiguration->gameType == rules::GameType::SnakeAndLadder) {
      games.BoardLoaded(static_cast<rules::SnakeBoardView&>(board));
    } else {
      games.BoardLoaded(static_cast<rules::GameBoardView&>(board));
    }
  }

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

  void Tick() {
    clock.Pass(kFrame);
    game.frame = kFrame;
    game.Run();
  }
  void ToServer(std::string json) {
    clock.After(kDelay, [this, frame = crypto::ToBase64(json), connection = connection_] {
      if (connection == connection_ && line_.player) server.Receive(line_, frame);
    });
  }
  void ToClient(std::string json) {
    clock.After(kDelay, [this, json = std::move(json), connection = connection_] {
      if (connection != connection_) return;
      for (const std::string& text : spoil ? spoil(json) : std::vector{json}) Deliver(text);
    });
  }

  void Deliver(const std::string& json) {
    wire::YRMessage head;
    if (!wire::FromJson(json, head)) return;
    if (head.RouterHeader == "ga") Network::Data(head, json);
    if (head.RouterHeader == "us" && hearsAccount) users.OnMessage(head.PayloadURI, json);
  }

  Line line_;
  int connection_ = 0;
};

}  // namespace game
