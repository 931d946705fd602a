#pragma once

#include <deque>
#include <functional>
#include <string_view>

namespace wire {
struct YRMessage;
}

namespace game {

class GameManager;

// The road of the server's messages into the table. Each is checked for its number and decoded when
// it comes. What changes the table waits until everything before it has been shown
// (`readQueue`); what people say to each other does not.
class TableQueue {
 public:
  explicit TableQueue(GameManager& games) : games_(games) {}

  void OnMessage(int sequence, std::string_view code, std::string_view data);
  // Numbers a message to the server.
  void Stamp(wire::YRMessage& message);

  // Both sides count anew from an answer that describes a whole room: the server when it sends it,
  // this one when it is played, for what it says until then is still about the room before.
  enum class Kind { Ordinary, Room, RoomCheck };
  void Add(std::function<void()> play, Kind kind = Kind::Ordinary);
  void Clear() { waiting_.clear(); }
  // Plays what may be played now.
  void Play();

  // The next message asks for a room, and is the first one.
  void CountSentAnew() { clientSeq_ = 0; }

 private:
  struct Record {
    std::function<void()> play;
    Kind kind;
  };
  bool IsExpected(std::string_view code) const;

  GameManager& games_;
  std::deque<Record> waiting_;
  int serverSeq_ = 0;  // of the last accepted message
  int clientSeq_ = 0;  // of the last sent one
};

}  // namespace game
