#include "lobby/lobby_slot.h"

#include <utility>

#include "engine/component_type.h"
#include "engine/object.h"
#include "engine/resources.h"

namespace game {
namespace {

const Components<LobbySlot> components;

}  // namespace

void LobbySlot::Fill() {
  if (std::exchange(filled_, true)) return;
  Template content = resources::FindTemplate("Prefabs/Lobby/" + Owner().name);
  if (content) Instantiate(content, &Owner());
}

bool LobbySlot::HasContent() const {
  for (size_t i = 0; i < Owner().ChildCount(); ++i) {
    if (Owner().Child(i).IsActiveSelf()) return true;
  }
  return false;
}

// The content came or went, and its neighbours may take the room.
void LobbySlot::OnLayout() {
  if (Object* parent = Owner().Parent()) parent->RequestLayout();
}

}  // namespace game
