#pragma once

namespace game {

// A screen that may begin anew at any time, because that takes away nothing that was typed or
// chosen. It does so whenever the player was fetched, and never shows what was:
//
//   class UserDataModal : public BaseModal, public FollowsPlayer {
class FollowsPlayer {
 public:
  virtual ~FollowsPlayer() = default;
  // Not while the player looks at something that this would take away.
  virtual bool MayBeginAnew() const { return true; }
};

}  // namespace game
