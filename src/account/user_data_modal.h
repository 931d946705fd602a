/*
 * Declares a modal whose four labels are tied to the scene through their member pointers;
 * Initialize sets them all, and OnUpdate rewrites one of them.
 */
#pragma once

#include "engine/label.h"
#include "foundation/base_modal.h"
#include "foundation/follows_player.h"

namespace game {

// Shows a few numbers of the player's account.
class UserDataModal : public BaseModal, public FollowsPlayer {
 public:
  void Initialize();
  void OnUpdate() override;

 private:
  Ref<Label> gameCode, coins, gems, xpBooster;

 public:
  static constexpr auto scene =
      Scene(Extends<BaseModal>, Needs<&UserDataModal::gameCode>, Needs<&UserDataModal::coins>,
            Needs<&UserDataModal::gems>, Needs<&UserDataModal::xpBooster>);
};

}  // namespace game
