#pragma once

#include "account/user_data.h"
#include "play/start/base_start_modal.h"

namespace game {

// Starts a game of Snakes and Ladders: against anybody, or against a friend who joins by code.
class SnakeLadderGameStartModal : public BaseStartModal {
 public:
  SnakeLadderGameStartModal() : BaseStartModal({.event = "btn_Private_", .eventNamesBet = false}) {}

  void Initialize();
  // Tab 1 plays one against one, any other a private game.
  void VariationSelected(int index) override;
  void OnJoinBtnClicked();
  void OpenRules();

 protected:
  std::vector<int64_t> GetBets() const override;
  bool CanStart() override;
  void Complete(rules::GameConfiguration& game) const override;

 private:
  bool isPrivate = false;

 public:
  static constexpr auto scene =
      Scene(Extends<BaseStartModal>, Tap<&SnakeLadderGameStartModal::OnJoinBtnClicked>,
            Tap<&SnakeLadderGameStartModal::OpenRules>);
};

}  // namespace game
