/*
 * Asks the server for something it owes, and after a lost connection lets the newly fetched user
 * decide whether to ask again.
 */
#include "foundation/claim.h"

#include <utility>

#include "foundation/event_manager.h"

namespace game {

void Claim::Begin(std::function<IsPaid()> ask) {
  // ask_ is never cleared, so this listens once, from the first claim on.
  if (!ask_) Listen("user-get", this, &Claim::OnUserFetched);
  ask_ = std::move(ask);
  Ask();
}

void Claim::Ask() {
  answer_.Begin();
  isPaid_ = ask_();
}

void Claim::OnUserFetched() {
  if (!answer_.IsLost()) return;
  End();
  // It may begin the next claim.
  IsPaid isPaid = std::exchange(isPaid_, nullptr);
  if (!isPaid()) Ask();
}

}  // namespace game
