#pragma once

#include <functional>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "rules/game_configuration.h"
#include "server/server.h"
#include "tests/server/hand_clock.h"
#include "tests/support/fake_phone.h"
#include "tests/support/harness.h"

namespace game {

constexpr double kHour = 3600;

// A number of the environment, which makes a test longer or another.
int Given(const char* name, int otherwise);

// Online, for 500 coins.
rules::GameConfiguration GameFor(wire::GameMode mode, wire::RoomType room = wire::RoomType::Quick,
                                 wire::GameType type = wire::GameType::Ludo);
// Of the event that the player takes part in.
rules::GameConfiguration GameOfEvent();

// The evening before Christmas 2028. The winter sale and the league's week end three days later.
struct Calendar : tests::HandClock {
  double start = 1'861'293'600 + 2 * kHour;
  double UnixTime() const override { return start + Now(); }
};

// A player's life with the game: the whole game and its server in one process, under one clock. In
// between the game is closed, or the phone sleeps, or the game stays open, and the phone's clock
// may be set wrong.
class Life {
 public:
  Life();
  ~Life();

  // --- The phone ---

  void OpenGame();
  // From the icon or after a logout, to the lobby or back to the table.
  void LogIn();
  void CloseGame();
  void Sleep(double seconds);
  // The same, while the player uses another phone: what is sent meanwhile is sent by that one.
  void PlayElsewhere(const std::function<void()>& send);
  // In between nothing arrives, and the game stays open.
  void CutLine();
  void MendLine();
  // Another phone with files of its own, once the game is closed.
  void UsePhone(const std::string& name);
  // With the game open, frame by frame.
  void Pass(double seconds);
  void PassUntil(const std::function<bool()>& holds, double atMost = 60);
  // The same in large steps.
  void StayOpen(double seconds);
  // Until nothing is on its way between phone and server.
  void AwaitMessages();
  // The harness lets its clock run with the frames.
  void SetPhoneClock();
  bool IsInLobby();
  // The dialog in front, if there is one.
  Object* TopDialog();
  // Tells which there were, in their order.
  std::vector<std::string> CloseDialogs();
  // In the folder that PICTURES names, to see what went wrong.
  void KeepPicture(const std::string& name);
  // From the lobby to the result and back. The player taps whatever can be tapped, or leaves the
  // game to the server, which plays better.
  void PlayGame(const rules::GameConfiguration& game, bool taps);
  void FinishGame(bool taps);
  // At the phone's store.
  void Pay(const std::string& product);
  // The same, and takes what comes.
  void Buy(const std::string& product);

  // --- The server ---

  server::Player& Account() { return *server.players.All().front(); }

  Calendar clock;
  tests::TemporaryData data;
  server::Server server{clock, ServerFolder()};
  std::unique_ptr<tests::Harness> phone;
  tests::FakeStore* store = nullptr;  // the phone's
  double phoneIsAhead = 0;
  // Of the social network; empty for a guest, whom only the phone tells apart.
  std::string fbid;
  // Of the connection, each way. What is sent arrives in its order, however this changes.
  double delay = 0.03;
  // Every message of the server arrives twice.
  bool echoes = false;
  // The next news still arrive, but from then on the server hears nothing on this connection.
  bool diesAtNews = false;
  // The codes of all messages that came.
  std::set<std::string> heard;

 private:
  struct Line;

  // With a key, which takes long to make.
  std::string ServerFolder() const;
  void Connect();
  void FallAsleep();
  void WakeUp();

  void Send(double& last, std::function<void()> arrive);

  std::unique_ptr<Line> line_;
  double lastToServer_ = 0, lastToPhone_ = 0;
  double frames_ = 0;  // the phone's time that has passed here as well
  int purchases_ = 0;
};

}  // namespace game
