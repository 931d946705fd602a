#include "account/user_manager.h"

namespace game {

void UserManager::UpdateConfig(const wire::OrderedMap<int32_t, int32_t>&) {}

}  // namespace game
