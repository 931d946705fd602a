#pragma once

#include <functional>

#include "foundation/waitlist.h"

// Why did a popup come, or why not? What waits for the lobby is queued by one of these two
// functions, in the folder of its subject; lessons and offers in home/unasked_popups.cpp. Only new
// levels and toasts of chats, whose folders come before this one, go to WaitlistManager itself.
// What the server offers: server/shop.cpp.
namespace game {

// Lets a popup wait for the lobby. It opens as soon as all of this holds:
//
// - The lobby is shown, and the player returns to no game that still runs. The home scene has then
//   called WaitlistManager::Resume; tests with an empty lobby do that themselves.
// - No screen holds popups back for an animation or a lesson (WaitlistManager::Pause).
// - No toast waits. Levels and what was paid for go before toasts.
// - No dialog is open, unless `overOthers` is set.
// - With Priority::LOW: no dialog, short message or other page was opened since the lobby began, so
//   that one greets the player at most; the lobby's own notices, such as a new version, count, too.
//   Otherwise it waits until the lobby begins anew, as after a game.
//
// Those of Priority::HIGH go first, and those of LOW last. A logout drops them all.
void ShowInLobby(WaitlistType type, std::function<void()> open,
                 Priority priority = Priority::NORMAL, bool overOthers = false);

// Greets who opens the game with an offer. It waits with Priority::LOW, but is dropped
//
// - if something else of that priority waits already;
// - if the player has left the lobby since the login when its turn comes, also for a game that was
//   not finished or never began: they want the next one.
void ShowOffer(std::function<void()> open);

}  // namespace game
