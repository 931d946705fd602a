#pragma once

#include <functional>
#include <string>
#include <utility>

#include "account/user_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/waitlist_manager.h"
#include "wire/json.h"
#include "wire/types.h"

// What the handlers of several subjects do in the same way.
namespace game {

// The rows that are there, as events and modals take them. A null list stays null.
template <class T>
wire::List<T> Filled(const wire::List<wire::Box<T>>& sent) {
  if (sent.IsNull()) return {};
  auto rows = wire::List<T>::Empty();
  for (const auto& row : sent) {
    if (row) rows.push_back(*row);
  }
  return rows;
}
// For an event that lends it: none when the list is null.
template <class T>
const wire::List<T>* Lent(const wire::List<T>& list) {
  return list.IsNull() ? nullptr : &list;
}

// The server tells news again on the next connection when it never heard that they arrived. Their
// goods then count anew, as they are missing in the player that it has just sent, but they are not
// shown again: false for those.
inline bool NoteNews(const auto& news) { return The<UserManager>().NoteNews(wire::ToJson(news)); }
template <class T>
bool NoteNews(const wire::List<T>& news) {
  std::string all;
  for (const T& each : news) all += wire::ToJson(each);
  return The<UserManager>().NoteNews(all);
}

// Lets a popup wait for the lobby, and for the end of other modals unless `overOthers` is set.
inline void ShowInLobby(WaitlistType type, std::function<void()> open,
                        Priority priority = Priority::NORMAL, bool overOthers = false) {
  The<WaitlistManager>().AddNewWaitlist(std::move(open), type, "HomeScene", 0, 0, !overOthers,
                                        priority);
}

// Offers greet who opens the game, one a visit. After a game the player wants the next one.
inline void ShowOffer(std::function<void()> open) {
  if (The<WaitlistManager>().HasOffer()) return;
  auto greet = [open = std::move(open)] {
    if (CurrentUser().gamesPlayedInSession == 0) open();
  };
  ShowInLobby(WaitlistType::None, greet, Priority::LOW);
}

}  // namespace game
