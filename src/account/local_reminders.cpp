#include "account/user_manager.h"
#include "services/local_notification.h"

namespace game {

void UserManager::CheckLocalNotifications() {}

}  // namespace game
