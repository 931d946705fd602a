#pragma once

#include "wire/message.h"

namespace wire {

// Asks the player on a seat to become a game buddy. Received, both fields name the asker.
struct AddBuddy {
  int32_t index = 0;
  Text userId;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::index>("IN"),
      Field<&T::userId>("UI"));
};
using AddBuddyMessage = Message<AddBuddy>;

// Answers AddBuddy with the index of the request. Received, both fields name the answerer.
struct BuddyResponse {
  bool accepted = false;
  int32_t index = 0;
  Text userId;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::accepted>("AC"),
      Field<&T::index>("IN"),
      Field<&T::userId>("UI"));
};
using BuddyResponseMessage = Message<BuddyResponse>;

// Ends a friendship at the table.
struct RemoveBuddy {
  int32_t index = 0;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::index>("IN"));
};
using RemoveBuddyMessage = Message<RemoveBuddy>;

// Ends a friendship outside a game.
struct RemoveBuddyUserserver {
  Text buddyId;
  Text buddyFbid;
  Text fbid;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::buddyId>("BI"),
      Field<&T::buddyFbid>("BF"),
      Field<&T::fbid>());
};
using RemoveBuddyUserserverMessage = Message<RemoveBuddyUserserver>;

using BuddyRecords = Records<
    AddBuddy,
    AddBuddyMessage,
    BuddyResponse,
    BuddyResponseMessage,
    RemoveBuddy,
    RemoveBuddyMessage,
    RemoveBuddyUserserver,
    RemoveBuddyUserserverMessage>;

}  // namespace wire
