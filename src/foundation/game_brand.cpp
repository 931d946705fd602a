/*
 * Sets the sprite and height of the brand once, when the object is created.
 */
#include "foundation/game_brand.h"

#include "engine/component_type.h"
#include "engine/image.h"
#include "foundation/device_manager.h"
#include "foundation/main_thread_dispatcher.h"
#include "foundation/scale_adjuster.h"

namespace game {
namespace {

const Components<GameBrand> components;

}  // namespace

void GameBrand::OnCreated() {
  auto& device = The<DeviceManager>();
  auto* image = Owner().Get<Image>();
  // Without an Image only the position is set; for a game type not named here the image keeps the
  // sprite it has.
  if (image) {
    if (device.gameType == wire::GameType::Ludo) image->SetSprite(ludoBrand);
    if (device.gameType == wire::GameType::Vesko) image->SetSprite(veskoBrand);
  }
  // Other threads need it from here on.
  MainThreadDispatcher::Instance();
  // Only the height depends on the device; x stays as the scene has it.
  Owner().SetLocalPosition({Owner().LocalPosition().x, ScaleAdjuster::IsTablet() ? 200.f : 300.f});
}

}  // namespace game
