#pragma once

namespace game {

// What the player opens as a whole: a dialog or a page of the lobby.
class Screen {
 public:
  virtual ~Screen() = default;
  // Shows what is true now, as if it had just been opened, with the same data. Called when an
  // answer that it waited for will never come (see "foundation/widgets/waiting.h").
  virtual void BeginAnew() = 0;
};

}  // namespace game
