/*
 * Decides whether a waiting popup may appear now, from its own requirement, the running scene and
 * the flags of two managers. Checking changes nothing, so it can be repeated on every pass.
 */
#include "foundation/waitlist.h"

#include "foundation/modal_manager.h"
#include "foundation/waitlist_manager.h"

namespace game {

bool WaitListRequirement::IsTimeReady() const {
  // The clock is cut to whole seconds and the comparison is strict: from 10000 with a wait of 3,
  // 13000 is too early and 14000 passes.
  int64_t now = int64_t(World::Current()->Now()) * 1000;
  return now - startTime > waitInSecs * 1000;
}

bool Waitlist::FitsScene() const {
  const std::string& running = World::Current()->ActiveScene();
  // Chats are told wherever the player has gone meanwhile: left behind, they would hold back all
  // others.
  if (type_ == WaitlistType::LobbyChatToast)
    return running == "HomeScene" || running == "GameScene";
  return requirement_.sceneName.empty() || requirement_.sceneName == running;
}

bool Waitlist::CheckValid(bool checkToasts) const {
  if (dirty_ || !FitsScene()) return false;
  if (IsUnasked() && The<WaitlistManager>().areUnaskedHeld) return false;
  if (requirement_.startTime != 0 && !requirement_.IsTimeReady()) return false;
  if (requirement_.checkNoModal && The<ModalManager>().IsModalOpen()) return false;
  return !(checkToasts && The<WaitlistManager>().isToastWaiting);
}

}  // namespace game
