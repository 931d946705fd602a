#pragma once

#include <array>
#include <memory>
#include <optional>
#include <string>

#include "server/table/game.h"
#include "server/table/guest.h"
#include "wire/social/buddy.h"
#include "wire/table/table_chat.h"

namespace server {

class Server;

// One table: who sits there, what they say to each other, and the game that they play. It waits for
// players, then starts by itself; a private one also when its players want it to.
class Room final : public std::enable_shared_from_this<Room>, private GameAudience {
 public:
  Room(Server& server, Clock& clock, const rules::GameConfiguration& game);

  const rules::GameConfiguration& Kind() const { return game_; }
  wire::GameState State() const { return state_; }
  bool HasSpace() const { return state_ == wire::GameState::Matching && FreeSeat() != -1; }
  // Nobody is left for whom it has to go on.
  bool IsDeserted() const;

  void Join(Guest& guest, const wire::RoomJoin& wanted);
  // Tells a guest who joined once more what they were told.
  void Welcome(Guest& guest);
  // Describes the whole table to somebody who lost track of it.
  void Restore(Guest& guest);
  // The same when they ask for it. If the server played for them, they have their seat back.
  void Return(Guest& guest);
  // `forced` when they follow an invitation to another table.
  void Leave(int seat, bool forced);

  // What guests at the table say. False when it does not fit the table.
  bool Start(int seat);
  bool Cancel(int seat, const wire::GameCancel& cancel);
  bool Quit(int seat, const wire::GameQuit& quit);
  bool Roll(int seat, const wire::DiceRoll& roll);
  bool FetchDice(int seat, const wire::FetchDice& fetch);
  bool Move(int seat, const wire::TokenMove& move);
  bool Undo(int seat, const wire::DiceUndo& undo);
  bool WatchedUndoAd(int seat, const wire::FreeUndoAdWatched& ad);
  bool TakeSeatBack(int seat);
  bool Chat(int seat, const wire::Chat& chat);
  bool Emoji(int seat, const wire::Emoji& emoji);
  bool Gift(int seat, const wire::GiftPayload& gift);
  bool ShowPlayer(int seat, const wire::GetPlayerStat& wanted);

 private:
  struct Seat {
    wire::PlayerInfo player;  // who it is; how the game stands is asked of the game
    Guest* guest = nullptr;   // none for a bot, and for somebody who left
    wire::PlayerStat stat;    // of a bot
    int undos = 0;
    bool freeUndo = false;
    wire::GameEnd result;
  };

  int Size() const { return game_.PlayerCount(); }
  int FreeSeat() const;
  int Seated() const;
  wire::PlayerInfo Describe(int seat, const Guest& viewer) const;
  wire::List<wire::Box<wire::PlayerInfo>> DescribeAll(const Guest& viewer) const;
  int UndoCost(const Seat& seat) const;
  // None for a bot and for an empty seat.
  Guest* GuestAt(int seat) const;

  void FillSoon();
  void AddBot();
  void Arrived(int seat);
  void Begin();
  void Free(int seat);

  // To everybody at the table but one.
  template <class Payload>
  void Tell(std::string_view code, const Payload& payload, int except = -1) {
    for (int i = 0; i < std::ssize(seats_); ++i) {
      if (i != except && seats_[i] && seats_[i]->guest) seats_[i]->guest->Send(code, payload);
    }
  }

  void OnTurn(int seat, const wire::List<int32_t>& dealt) override;
  void OnRoll(int seat, const wire::List<int32_t>& values) override;
  void OnMove(const wire::TokenMove& move) override;
  void OnTimeUp(int seat) override;
  void OnEnd() override;

  Server& server_;
  Clock& clock_;
  rules::GameConfiguration game_;
  wire::GameState state_ = wire::GameState::Matching;
  std::array<std::optional<Seat>, rules::GameData::Seats> seats_;
  std::unique_ptr<Game> play_;
  int arrivals_ = 0;  // changes with everybody who comes or goes
  Timers timers_;
};

}  // namespace server
