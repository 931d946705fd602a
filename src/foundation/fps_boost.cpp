#include "foundation/fps_boost.h"

#include "foundation/device_manager.h"

namespace game {
namespace {

const Components<FPSBoost> components;

}  // namespace

void FPSBoost::OnEnabled() { World::Current()->SetTargetFps(60); }

// Others may have set it back meanwhile.
void FPSBoost::OnUpdate() { World::Current()->SetTargetFps(60); }

void FPSBoost::OnDisabled() { World::Current()->SetTargetFps(The<DeviceManager>().targetFPS); }

}  // namespace game
