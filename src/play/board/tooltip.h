#pragma once

#include <vector>

#include "engine/binding.h"
#include "engine/image.h"
#include "engine/label.h"
#include "engine/tween.h"
#include "rules/moves.h"

namespace game {

using namespace engine;

// Asks with which die a pawn is to move. One serves the whole board.
class Tooltip : public Component {
 public:
  // `position` is the pawn's in the world.
  void ShowTokenOptions(Vec2 position, const rules::Moves& moves, int playerIndex, int tokenIndex);
  void HideTooltip() { Owner().SetActive(false); }
  // One of the buttons, from 0.
  void ToolTipClicked(int option);

  void OnCreated() override;

 private:
  // Whether the player sits on the far side of the device.
  bool IsTurned(int playerIndex) const;

  // Above the pawn, or below it where the screen ends.
  void PlaceBody(Vec2 pawn, bool turned);

  Ref<Object> body;
  Ref<Image> tooltipBase;
  std::vector<Ref<Label>> numbers;
  rules::Moves moves_;
  int playerIndex_ = 0;
  int tokenIndex_ = 0;

 public:
  static constexpr auto scene =
      Scene(Needs<&Tooltip::body>, Needs<&Tooltip::tooltipBase>, Needs<&Tooltip::numbers>,
            Tap<&Tooltip::ToolTipClicked>, Tap<&Tooltip::HideTooltip>);
};

}  // namespace game
