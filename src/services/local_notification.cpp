#include "services/local_notification.h"

#include "engine/phone.h"
#include "engine/phone/permissions.h"

namespace game {

void LocalNotification::Initialize() {
  World::Current()->phone->permissions->Request(Permission::kNotifications);
}

}  // namespace game
