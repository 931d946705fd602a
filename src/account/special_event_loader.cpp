#include "account/user_manager.h"

namespace game {

Routine UserManager::LoadSpecialEvent() { co_return; }

}  // namespace game
