/*
 * Finds buttons of the table by name and taps them. Names are tried in the order given: with "a"
 * and "b", a "b" is chosen only if no "a" is active and enabled. Among several of one name the
 * world's random numbers decide.
 */
#include "tests/support/game/table_taps.h"

#include "engine/button.h"
#include "table/game_scene.h"

namespace tests {

engine::Object* TableButton(Harness& game, const std::vector<std::string_view>& names) {
  auto* scene = game.world.Find<game::GameScene>();
  if (!scene) return nullptr;
  std::vector<engine::Button*> buttons;
  scene->Owner().CollectInChildren(buttons);
  for (std::string_view wanted : names) {
    std::vector<engine::Object*> found;
    for (engine::Button* button : buttons) {
      engine::Object& object = button->Owner();
      if (object.name == wanted && object.IsActive() && button->IsEnabled()) {
        found.push_back(&object);
      }
    }
    if (!found.empty()) {
      return found[size_t(game.world.random.Int(0, static_cast<int>(found.size())))];
    }
  }
  return nullptr;
}

bool TapTable(Harness& game, const std::vector<std::string_view>& names) {
  engine::Object* object = TableButton(game, names);
  // The tap goes to a point, the button's centre in world units. The result tells that a button
  // was found, not that it reacted.
  if (object) game.TapAt(object->ToWorld() * object->LocalRect().Centre());
  return object;
}

}  // namespace tests
