#pragma once

#include <map>
#include <memory>
#include <string>

#include "server/table/room.h"
#include "server/table/tournament.h"

namespace server {

// All rooms, and the people who are at them. `RoomRequests` (src/table/room_requests.h) tells the
// whole way to a seat.
class Tables {
 public:
  Tables(Server& server, Clock& clock);

  Guest& GuestOf(Player& player);

  // Seats the player at a table of the wanted kind, or says why not.
  void Join(Guest& guest, const wire::RoomJoin& wanted);
  // Another team that waits for one to play against; none when there is none.
  std::shared_ptr<Room> FindOpponents(const Room& team) const;
  // For somebody who lost track of their table.
  void Check(Guest& guest, const wire::RoomCheck& wanted);

 private:
  void Refuse(Guest& guest, const wire::RoomJoin& wanted, int error, const char* message = "");
  void JoinByCode(Guest& guest, const wire::RoomJoin& wanted);
  void JoinTournament(Guest& guest, int cost);
  // A room of this kind with space; a new one when there is none.
  std::shared_ptr<Room> Find(const rules::GameConfiguration& game);
  // None when there is no such table.
  std::shared_ptr<Room> FindByCode(const Guest& guest, const wire::RoomJoin& wanted) const;
  void CloseDeserted();
  std::string NewId() const;

  Server& server_;
  Clock& clock_;
  std::map<std::string, Guest, std::less<>> guests_;  // by user id
  std::map<std::string, std::shared_ptr<Room>, std::less<>> rooms_;
  std::vector<std::shared_ptr<Tournament>> tournaments_;
};

}  // namespace server
