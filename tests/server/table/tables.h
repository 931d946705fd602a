/*
 * Puts simulated clients at the tables of a real server, on a clock that moves only when a test
 * moves it. A test builds a request with one of the seat functions, gives it to a client from
 * NewClient, and lets time pass; then it compares what the client heard with the player's account
 * on the server. Wait and PlayToTheEnd step the same clock until something has happened. A code
 * can be passed on only after the host has a seat.
 */
#pragma once

#include <gtest/gtest.h>

#include <memory>
#include <string>
#include <vector>

#include "tests/server/table_client.h"
#include "tests/support/temporary_data.h"

namespace tests {

using wire::GameMode;
using wire::GameState;
using wire::GameType;
using wire::RoomType;

struct Kind {
  GameType type;
  RoomType room;
};
constexpr Kind kLudo{GameType::Ludo, RoomType::Classic};
constexpr Kind kQuickLudo{GameType::Ludo, RoomType::Quick};
constexpr Kind kVesko{GameType::Vesko, RoomType::Classic};
constexpr Kind kSnakes{GameType::SnakeAndLadder, RoomType::Classic};
constexpr Kind kKinds[] = {kLudo,
                           kQuickLudo,
                           {GameType::Ludo, RoomType::Master},
                           {GameType::Ludo, RoomType::Arrow},
                           {GameType::Ludo, RoomType::QuickArrow},
                           {GameType::Ludo, RoomType::QuickClassic},
                           kVesko,
                           {GameType::Vesko, RoomType::Quick},
                           {GameType::Vesko, RoomType::VeskoLong},
                           kSnakes};

// --- How players ask for a seat ---

constexpr int kBet = 500;

inline wire::RoomJoin SeatFor(GameMode mode, Kind kind = kLudo) {
  return {.roomCost = kBet, .gameMode = mode, .gameType = kind.type, .roomType = kind.room};
}
inline wire::RoomJoin SeatInTournament() {
  wire::RoomJoin wanted = SeatFor(GameMode::OneVsOne);
  wanted.matchType = wire::MatchType::Tournament;
  return wanted;
}
// With the code that a friend has told them.
inline wire::RoomJoin SeatBeside(const TableClient& host) {
  // The host must have heard of its table already, so let the clock run after its Join. Stake and
  // room type stay unset, as the code alone has to find the table.
  const rules::GameConfiguration& game = *host.gameConfiguration;
  return {.gameMode = game.gameMode, .gameType = game.gameType, .roomId = game.roomId};
}

// Which of several a test is at.
inline std::string NameOf(Kind kind) {
  return "Game" + std::to_string(int(kind.type)) + "Room" + std::to_string(int(kind.room));
}
inline std::string NameOf(const wire::RoomJoin& wanted) {
  if (wanted.matchType == wire::MatchType::Tournament) return "tournament";
  return "mode " + std::to_string(int(wanted.gameMode));
}

// Clients without a screen at the tables of the real server. Each has 100,000 coins at first.
class Tables : public testing::Test {
 protected:
  Tables() : server_(clock_, TemporaryData::Folder()) {}

  TableClient& NewClient(uint32_t seed = 1) {
    // The number is the current size of the list. After clients_.clear() the names begin again
    // with "device 0".
    clients_.push_back(std::make_unique<TableClient>(
        server_, clock_, "device " + std::to_string(clients_.size()), seed));
    return *clients_.back();
  }
  // False when it never happens.
  template <class Test>
  bool Wait(Test test, double seconds = 3600) {
    double end = clock_.Now() + seconds;
    while (!test()) {
      // The limit counts in the clock's own seconds, so an hour of play costs little real time. A
      // clock that can't step ends the wait as well.
      if (clock_.Now() > end || !clock_.Step()) return false;
    }
    return true;
  }
  bool PlayToTheEnd() {
    return Wait([&] {
      return std::ranges::all_of(clients_, [](const auto& client) {
        // Whoever left has no result, and is done by being inactive.
        return client->result || client->gameState == GameState::InActive;
      });
    });
  }

  // The order matters: the server is built with the clock and the folder, and the clients with the
  // server. They are destroyed the other way round, clients first.
  TemporaryData data_;
  HandClock clock_;
  server::Server server_;
  std::vector<std::unique_ptr<TableClient>> clients_;
};

}  // namespace tests
