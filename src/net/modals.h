#pragma once

namespace game {

// The dialogs of the connection.
namespace modals {

// The account is used on another device: this one is done.
void ShowSecondConnection();

// Whether the network is down, and the player has now been told. Callers then give up what they
// were about to do.
bool CanShowNetworkError(bool checkRouter);

}  // namespace modals

}  // namespace game
