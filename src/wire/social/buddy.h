#pragma once

#include "wire/message.h"

namespace wire {

// Asks the player on a seat to become a game buddy. Received, both fields name the asker.
struct AddBuddy {
  int32_t index = 0;
  Text userId;

  static constexpr auto wire = Fields(
      Field<&AddBuddy::index>("IN"),
      Field<&AddBuddy::userId>("UI"));
};
using AddBuddyMessage = Message<AddBuddy>;

// Answers AddBuddy with the index of the request. Received, both fields name the answerer.
struct BuddyResponse {
  bool accepted = false;
  int32_t index = 0;
  Text userId;

  static constexpr auto wire = Fields(
      Field<&BuddyResponse::accepted>("AC"),
      Field<&BuddyResponse::index>("IN"),
      Field<&BuddyResponse::userId>("UI"));
};
using BuddyResponseMessage = Message<BuddyResponse>;

// Ends a friendship at the table.
struct RemoveBuddy {
  int32_t index = 0;

  static constexpr auto wire = Fields(
      Field<&RemoveBuddy::index>("IN"));
};
using RemoveBuddyMessage = Message<RemoveBuddy>;

// Ends a friendship outside a game.
struct RemoveBuddyUserserver {
  Text buddyId;
  Text buddyFbid;
  Text fbid;

  static constexpr auto wire = Fields(
      Field<&RemoveBuddyUserserver::buddyId>("BI"),
      Field<&RemoveBuddyUserserver::buddyFbid>("BF"),
      Field<&RemoveBuddyUserserver::fbid>());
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
