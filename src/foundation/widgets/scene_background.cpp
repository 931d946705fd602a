/*
 * Replaces the object's children with a background whose template depends on the device's game
 * type.
 */
#include "foundation/widgets/scene_background.h"

#include "engine/component_type.h"
#include "engine/resources.h"
#include "foundation/device_manager.h"

namespace game {
namespace {

const Components<SceneBackground> components;

std::string Path() {
  wire::GameType type = The<DeviceManager>().GetGameType();
  bool ludo = type == wire::GameType::Ludo || type == wire::GameType::Vesko;
  return ludo ? "Prefabs/Ludo/SceneBackground" : "Prefabs/SceneBackground";
}

}  // namespace

void SceneBackground::OnCreated() {
  // The old children go even when no template is found, which leaves the object empty.
  Owner().DestroyChildren();
  if (Template background = resources::FindTemplate(Path())) Instantiate(background, &Owner());
}

}  // namespace game
