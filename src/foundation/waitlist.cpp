#include "foundation/waitlist.h"

#include "foundation/modal_manager.h"
#include "foundation/waitlist_manager.h"

namespace game {

bool WaitListRequirement::IsTimeReady() const {
  int64_t now = int64_t(World::Current()->Now()) * 1000;
  return now - startTime > waitInSecs * 1000;
}

bool Waitlist::CheckValid(bool checkToasts) const {
  if (dirty_) return false;
  const std::string& scene = requirement_.sceneName;
  if (!scene.empty() && scene != World::Current()->ActiveScene()) return false;
  if (requirement_.startTime != 0 && !requirement_.IsTimeReady()) return false;
  if (requirement_.checkNoModal && The<ModalManager>().IsModalOpen()) return false;
  return !(checkToasts && The<WaitlistManager>().isToastWaiting);
}

}  // namespace game
