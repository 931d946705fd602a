#pragma once

#include <cstdint>

namespace game {

// An answer of the server that is awaited. It can only come on the connection on which it was asked
// for; what was asked while there was none is lost with the one before.
//
//   answer_.Begin();                       // and send the question
//   if (answer_) return;                   // it may still come
//   if (answer_.IsLost()) AskAgain();
class Awaited {
 public:
  void Begin() { connection_ = current_; }
  void End() { connection_ = kNone; }
  explicit operator bool() const { return connection_ == current_; }
  bool IsLost() const { return connection_ != kNone && connection_ != current_; }

  // The server has let us in anew.
  static void OnConnected() { ++current_; }

 private:
  static constexpr int64_t kNone = 0;
  static inline int64_t current_ = 1;

  int64_t connection_ = kNone;
};

// The same for a question that is asked again before its answer has come. Only the answer to the
// last one counts; each `End` stands for one that has come. A server that says nothing for long has
// no answer, and nobody waits for it any more.
class AwaitedLast {
 public:
  void Begin();
  void End();
  explicit operator bool() const;

 private:
  Awaited last_;
  int missing_ = 0;
  double heard_ = 0;  // when the last answer came, or the first question was asked
};

}  // namespace game
