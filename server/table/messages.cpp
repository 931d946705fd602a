#include "server/chat_line.h"
#include "server/handlers.h"
#include "server/server.h"

// What people at the tables say.
namespace server {
namespace {

void Join(Session& session, const wire::RoomJoin& wanted) {
  Tables& tables = session.server.tables;
  Guest& guest = tables.GuestOf(session.Me());
  guest.OnTableAsked();
  if (guest.IsRepeated(wanted) && !guest.HasHeardAnswer()) return;
  tables.Join(guest, wanted);
  guest.OnAnswered(wanted);
}

void Check(Session& session, const wire::RoomCheck& wanted) {
  Tables& tables = session.server.tables;
  tables.Check(tables.GuestOf(session.Me()), wanted);
}

void Watch(Session& session, const wire::AddSpectator& wanted) {
  Guest& guest = session.server.tables.GuestOf(session.Me());
  if (guest.tournament) guest.tournament->Watch(guest, wanted);
}

void StopWatching(Session& session) { session.server.tables.GuestOf(session.Me()).StopWatching(); }

template <class Place>
bool Say(Place& place, int who, bool (Place::*what)(int), std::string_view) {
  return (place.*what)(who);
}
template <class Place, class Payload>
bool Say(Place& place, int who, bool (Place::*what)(int, const Payload&), std::string_view json) {
  auto payload = wire::ReadPayload<Payload>(json);
  return payload && (place.*what)(who, *payload);
}

// From somebody at a table. What is lost or does not fit the table is answered with the whole
// table, from which their client goes on.
template <auto what>
void AtTable(Session& session, std::string_view json) {
  Guest& guest = session.server.tables.GuestOf(session.Me());
  auto order = guest.Receive(handler_detail::Read<wire::YRMessage>(json).Sequence, json);
  std::shared_ptr<Room> room = guest.room;
  if (!room || order == Guest::Order::Old) return;
  bool fits = order == Guest::Order::Next && Say(*room, guest.seat, what, json);
  // After the end everybody has the result; what was still on its way means nothing any more.
  bool isOver = room->State() == wire::GameState::Over;
  if (!fits && !isOver && guest.room == room) room->Restore(guest);
}

// The same for somebody who can also be between two rooms of a tournament. What they say there
// counts as well: the numbers go on in the next room.
template <auto what, auto betweenRooms>
void AtTableOrTournament(Session& session, std::string_view json) {
  Guest& guest = session.server.tables.GuestOf(session.Me());
  std::shared_ptr<Tournament> tournament = guest.room ? nullptr : guest.tournament;
  AtTable<what>(session, json);
  if (tournament) Say(*tournament, guest.entrant, betweenRooms, json);
}

// Also somebody whose seat is gone can leave.
void Quit(Session& session, std::string_view json) {
  Guest& guest = session.server.tables.GuestOf(session.Me());
  if (guest.room || guest.tournament)
    return AtTableOrTournament<&Room::Quit, &Tournament::Quit>(session, json);
  auto message = handler_detail::Read<wire::Message<wire::GameQuit>>(json);
  if (message.Payload)
    guest.Send("QGA", wire::GameQuit{.index = message.Payload->index, .forceQuit = true});
}

// The audience does not number its messages.
void Emoji(Session& session, std::string_view json) {
  Guest& guest = session.server.tables.GuestOf(session.Me());
  if (!guest.watched) return AtTable<&Room::Emoji>(session, json);
  auto message = handler_detail::Read<wire::EmojiMessage>(json);
  if (message.Payload) guest.watched->CheerFrom(guest, *message.Payload);
}

const Handlers messages = {
    {"ga", "RJ", Decoded<Join>},
    {"ga", "RC", Decoded<Check>},
    {"ga", "AS", Decoded<Watch>},
    {"ga", "RS", Decoded<StopWatching>},
    {"ga", "SG", AtTable<&Room::Start>},
    {"ga", "GC", AtTableOrTournament<&Room::Cancel, &Tournament::Cancel>},
    {"ga", "QG", Quit},
    {"ga", "DR", AtTable<&Room::Roll>},
    {"ga", "FD", AtTable<&Room::FetchDice>},
    {"ga", "TM", AtTable<&Room::Move>},
    {"ga", "UN", AtTable<&Room::Undo>},
    {"ga", "UAW", AtTable<&Room::WatchedUndoAd>},
    {"ga", "CH", AtTable<&Room::TakeSeatBack>},
    {"ga", "CM", Talk<AtTable<&Room::Chat>>},
    {"ga", "EM", Talk<Emoji>},
    {"ga", "GM", Talk<AtTableOrTournament<&Room::Gift, &Tournament::Gift>>},
    {"ga", "PS", AtTableOrTournament<&Room::ShowPlayer, &Tournament::ShowPlayer>},
    {"ga", "GI", Talk<AtTable<&Room::Invite>>},
    {"ga", "AB", Talk<AtTable<&Room::AskForBuddy>>},
    {"ga", "BR", AtTable<&Room::AnswerBuddy>},
    {"ga", "RB", AtTable<&Room::RemoveBuddy>},
};

}  // namespace
}  // namespace server
