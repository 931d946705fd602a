#include "server/handlers.h"
#include "server/server.h"

// What people at the tables say.
namespace server {
namespace {

void Join(Session& session, const wire::RoomJoin& wanted) {
  Tables& tables = session.server.tables;
  tables.Join(tables.GuestOf(session.Me()), wanted);
}

void Check(Session& session, const wire::RoomCheck& wanted) {
  Tables& tables = session.server.tables;
  tables.Check(tables.GuestOf(session.Me()), wanted);
}

bool Say(Room& room, int seat, bool (Room::*what)(int), std::string_view) {
  return (room.*what)(seat);
}
template <class Payload>
bool Say(Room& room, int seat, bool (Room::*what)(int, const Payload&), std::string_view json) {
  wire::Message<Payload> message;
  return wire::FromJson(json, message) && message.Payload && (room.*what)(seat, *message.Payload);
}

// From somebody with a seat. What is lost or does not fit the table is answered with the whole
// table, from which their client goes on.
template <auto what>
void AtTable(Session& session, std::string_view json) {
  Guest& guest = session.server.tables.GuestOf(session.Me());
  std::shared_ptr<Room> room = guest.room;
  if (!room) return;
  auto order = guest.Receive(handler_detail::Read<wire::YRMessage>(json).Sequence, json);
  if (order == Guest::Order::Old) return;
  bool fits = order == Guest::Order::Next && Say(*room, guest.seat, what, json);
  if (!fits && guest.room == room) room->Restore(guest);
}

const Handlers messages = {
    {"ga", "RJ", Decoded<Join>},
    {"ga", "RC", Decoded<Check>},
    {"ga", "SG", AtTable<&Room::Start>},
    {"ga", "GC", AtTable<&Room::Cancel>},
    {"ga", "QG", AtTable<&Room::Quit>},
    {"ga", "DR", AtTable<&Room::Roll>},
    {"ga", "FD", AtTable<&Room::FetchDice>},
    {"ga", "TM", AtTable<&Room::Move>},
    {"ga", "UN", AtTable<&Room::Undo>},
    {"ga", "UAW", AtTable<&Room::WatchedUndoAd>},
    {"ga", "CH", AtTable<&Room::TakeSeatBack>},
    {"ga", "CM", AtTable<&Room::Chat>},
    {"ga", "EM", AtTable<&Room::Emoji>},
    {"ga", "GM", AtTable<&Room::Gift>},
    {"ga", "PS", AtTable<&Room::ShowPlayer>},
    {"ga", "GI", AtTable<&Room::Invite>},
    {"ga", "AB", AtTable<&Room::AskForBuddy>},
    {"ga", "BR", AtTable<&Room::AnswerBuddy>},
    {"ga", "RB", AtTable<&Room::RemoveBuddy>},
};

}  // namespace
}  // namespace server
