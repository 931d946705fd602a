/*
 * Queues popups for the home scene; an offer is checked twice, when it is queued and when its turn
 * comes.
 */
#include "lobby/popups.h"

#include "foundation/waitlist_manager.h"

namespace game {

void ShowInLobby(WaitlistType type, std::function<void()> open, Priority priority,
                 bool overOthers) {
  The<WaitlistManager>().AddNewWaitlist(std::move(open), type, "HomeScene", 0, 0, !overOthers,
                                        priority);
}

void ShowOffer(std::function<void()> open) {
  if (The<WaitlistManager>().IsUnaskedWaiting()) return;
  auto greet = [open = std::move(open)] {
    // Counted when the popup opens, not when it is queued, since the player may have left
    // meanwhile.
    if (The<WaitlistManager>().lobbyVisits <= 1) open();
  };
  ShowInLobby(WaitlistType::None, greet, Priority::LOW);
}

}  // namespace game
