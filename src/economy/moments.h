#pragma once

#include "foundation/moment.h"

namespace wire {
struct SpecialEventAmmoPurchaseAck;
struct SpecialEventRPPurchaseAck;
}  // namespace wire

namespace game {

// What the store tells the special events: goods of theirs were bought, and the player has them.
inline constinit Moment<const wire::SpecialEventRPPurchaseAck&> eventPassBought;
inline constinit Moment<const wire::SpecialEventAmmoPurchaseAck&> eventAmmoBought;

}  // namespace game
