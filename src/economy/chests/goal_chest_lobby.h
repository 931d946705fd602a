#pragma once

#include "economy/chests/token_chest.h"

namespace game {

// The chest for pawns that came home. New tokens wait until the kills have had their turn.
class GoalChestLobby : public TokenChest {
 public:
  GoalChestLobby();
  void OnClickOpenChest();

  void OnCreated() override;

 private:
  void ShowAnimation();
  void OnOpenChest(const EventChestData& answer) override;

 public:
  static constexpr auto scene = Scene(Extends<TokenChest>, Tap<&GoalChestLobby::OnClickOpenChest>);
};

}  // namespace game
