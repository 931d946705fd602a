#pragma once

#include <cstdint>
#include <vector>

#include "engine/component.h"
#include "wire/social/lobby_chat.h"

namespace game {

using namespace engine;

// The player's lines on their way to friends. The server confirms none of them, and a connection
// that has gone dead swallows lines until the game notices. So those that a break may have cost go
// out once more, with their age, by which the server knows the ones that had arrived.
class SentLines {
 public:
  // The component waits for them.
  explicit SentLines(Component& owner);

  void Send(const wire::LobbyChatMessage& line);
  // The server has let the game in.
  void SendAgain();

 private:
  struct Sent {
    wire::LobbyChatMessage line;
    int64_t time = 0;  // Unix time when it was written
    int delivery = 0;
  };

  void Deliver(Sent sent);
  void Keep() const;

  Component& owner_;
  // In the order in which they were written.
  std::vector<Sent> unsure_;
  int deliveries_ = 0;
};

}  // namespace game
