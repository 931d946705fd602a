/*
 * Places the children that take part from the top down, each in the middle of an equal share of
 * the owner's height.
 */
#include "home/side_column.h"

#include <algorithm>
#include <vector>

#include "engine/component_type.h"
#include "engine/object.h"
#include "lobby/lobby_slot.h"

namespace game {
namespace {

const Components<SideColumn> components;

constexpr float kButtonHeight = 116;

bool TakesPart(const Object& button) {
  auto* slot = button.Get<LobbySlot>();
  return button.IsActiveSelf() && (!slot || slot->HasContent());
}

}  // namespace

void SideColumn::OnLayout() {
  std::vector<Object*> buttons;
  for (size_t i = 0; i < Owner().ChildCount(); ++i) {
    if (TakesPart(Owner().Child(i))) buttons.push_back(&Owner().Child(i));
  }
  // A height of 400 gives 3 places with a step of 133.3, so the centres lie at -66.7, -200 and
  // -333.3. The minimum of one keeps the next line from dividing by zero in a very low column.
  int places = std::max(1, static_cast<int>(Owner().Size().y / kButtonHeight));
  float step = Owner().Size().y / static_cast<float>(places);
  for (int i = 0; i < static_cast<int>(buttons.size()); ++i) {
    buttons[i]->SetScale(i < places ? 1 : 0);
    buttons[i]->SetAnchors({0.5f, 1});
    buttons[i]->SetAnchoredPosition({0, -step * (static_cast<float>(i) + 0.5f)});
  }
}

}  // namespace game
