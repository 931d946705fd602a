#pragma once

#include <functional>

#include "engine/ref.h"
#include "foundation/awaited.h"

namespace game {

// Something that the server pays once: a spin of the wheel, the contents of a chest, a film. When
// the answer gets lost with the connection, the player who is fetched anew tells whether they have
// it already; otherwise it is asked for again.
//
//   claim_.Begin([this] {
//     Network::Send("us", "DB");
//     return [this, before = CurrentUser().gold] { return ShowIfMoreThan(before); };
//   });
//
// A screen that is left ends it, so that no other spin or chest is spent for whoever has gone on.
// What a film has earned must still come, and is not ended there.
class Claim : public engine::Target {
 public:
  // Shows what was paid. False if nothing was.
  using IsPaid = std::function<bool()>;

  void Begin(std::function<IsPaid()> ask);
  // The answer has come, or nobody waits for it any more.
  void End() { answer_.End(); }
  bool IsWaiting() const { return answer_ || answer_.IsLost(); }

 private:
  void Ask();
  void OnUserFetched();

  std::function<IsPaid()> ask_;
  IsPaid isPaid_;
  Awaited answer_;
};

}  // namespace game
