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

// Ends a friendship at the table.
struct RemoveBuddy {
  int32_t index = 0;

  static constexpr auto wire = Fields(Field<&RemoveBuddy::index>("IN"));
};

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

using AddBuddyMessage = Message<AddBuddy>;                            // in and out ga/AB
using BuddyResponseMessage = Message<BuddyResponse>;                  // in and out ga/BR
using RemoveBuddyMessage = Message<RemoveBuddy>;                      // out ga/RB
using RemoveBuddyUserserverMessage = Message<RemoveBuddyUserserver>;  // out us/RB

using BuddyRecords =
    Records<AddBuddy, BuddyResponse, RemoveBuddy, RemoveBuddyUserserver, AddBuddyMessage,
            BuddyResponseMessage, RemoveBuddyMessage, RemoveBuddyUserserverMessage>;

}  // namespace wire
