#pragma once

#include <array>
#include <memory>
#include <optional>

#include "server/table/room.h"

namespace server {

// Eight players in four rooms; the winners of these play for the prizes.
class Tournament final : public std::enable_shared_from_this<Tournament>, private RoomOwner {
 public:
  // The id is the start of its rooms' ids.
  Tournament(Server& server, Clock& clock, int cost, std::string id);

  // Whether there are tournaments with this entry fee.
  static bool IsOffered(int cost);

  int Cost() const { return cost_; }
  const std::string& Id() const { return id_; }
  // Whoever was led back to it may know only the name of one of its rooms.
  bool IsNamed(std::string_view id) const { return id.starts_with(id_); }
  wire::TournamentState State() const { return state_; }
  // These mean the same as in Room.
  bool HasSpace() const;
  bool IsDeserted() const;
  bool IsAnybodyHere() const;

  void Join(Guest& guest);
  // Tells a guest who joined once more what they were told.
  void Welcome(Guest& guest);
  // For somebody who lost track of it.
  void Return(Guest& guest);
  // They have nothing more to do with it.
  void Leave(Guest& guest, bool forced);

  void Watch(Guest& guest, const wire::AddSpectator& wanted);

  // What people without a seat say. False when it does not fit.
  bool Cancel(int entrant, const wire::GameCancel& cancel);
  bool Quit(int entrant, const wire::GameQuit& quit);
  bool ShowPlayer(int entrant, const wire::GetPlayerStat& wanted);
  bool Gift(int entrant, const wire::GiftPayload& gift);

 private:
  static constexpr int kFinal = 4;  // the rooms before it are the qualifiers

  struct Entrant {
    wire::PlayerInfo player;
    Guest* guest = nullptr;  // none for a bot, and for somebody who left
    wire::PlayerStat stat;   // of a bot, and of somebody who left
    wire::GameEnd result;    // of the final, also for whoever was away when it ended
  };

  wire::List<wire::Text> RoomIds() const override;
  void Complete(wire::RoomCheckAck& ack, const Guest& guest) const override;
  void OnLeave(Guest& guest, const wire::GameEnd* result, wire::GameQuit quit) override;
  void OnRoomEnd(Room& room) override;

  int FreePlace() const;
  wire::PlayerInfo Describe(const Entrant& entrant, const Guest& viewer) const;
  wire::List<wire::Box<wire::PlayerInfo>> DescribeAll(const Guest& viewer) const;
  wire::RoomJoinAck JoinAck(const Guest& guest) const;
  void Add(Entrant entrant);
  void Wait();
  std::shared_ptr<Room> MakeRoom(int index, wire::GameMode mode);
  void BeginQualifiers();
  void DecideAfter(double seconds);
  void EndQualifier(Room& room, int index);
  void BeginFinal();
  void EndFinal(Room& room);
  // Their place in the final, with its prizes.
  void Award(Entrant& entrant, const wire::GameEnd& result, int rank);
  static void TellResult(wire::RoomCheckAck& ack, const wire::GameEnd& result);

  Server& server_;
  Clock& clock_;
  const int cost_;
  const std::string id_;
  wire::TournamentState state_ = wire::TournamentState::Matching;
  std::array<std::optional<Entrant>, 8> entrants_;
  std::array<std::shared_ptr<Room>, kFinal + 1> rooms_;
  bool wasWatched_ = false;
  double roomsShown_ = 0;  // until then the devices show how the qualifiers ended
  NextStep next_;          // while people gather
  Timers timers_;
};

}  // namespace server
