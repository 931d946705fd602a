#pragma once

#include <array>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <utility>
#include <vector>

#include "server/table/game.h"
#include "server/table/guest.h"
#include "server/table/next_step.h"
#include "wire/social/buddy.h"
#include "wire/social/game_invite.h"
#include "wire/table/table_chat.h"

namespace server {

class Room;
class Server;

// The tournament that a room belongs to.
class RoomOwner {
 public:
  virtual ~RoomOwner() = default;

  // The ids of all its rooms.
  virtual wire::List<wire::Text> RoomIds() const = 0;
  // Adds what the guest has to know of the other rooms.
  virtual void Complete(wire::RoomCheckAck& ack, const Guest& guest) const = 0;
  // Somebody left their game there, and is to hear this. Only who was through has a result.
  virtual void OnLeave(Guest& guest, const wire::GameEnd* result, wire::GameQuit quit) = 0;
  virtual void OnRoomEnd(Room& room) = 0;
};

// One table: who sits there, what they say to each other, and the game that they play. It waits for
// players, then starts by itself; a private one also when its players want it to.
class Room final : public std::enable_shared_from_this<Room>, private GameAudience {
 public:
  // What each roll costs that a player takes back.
  static constexpr int kUndoGems[] = {5, 10, 20};
  // A friend has so long to follow an invitation, or to hear the code and type it.
  static constexpr int kInviteSeconds = 5 * 60;

  struct Seat {
    wire::PlayerInfo player;  // who it is; how the game stands is asked of the game
    Guest* guest = nullptr;   // none for a bot, and for somebody who left
    wire::PlayerStat stat;    // of a bot, and of somebody who left
    int place = -1;           // in a tournament, counted through all its rooms
    int undos = 0;
    int maxUndos = Game::kUndos;
    float undoCost = 1;          // a factor
    bool undoAdWatched = false;  // one film for each table
    bool freeUndo = false;       // earned by it, and not used yet
    wire::GameEnd result;
  };

  Room(Server& server, Clock& clock, const rules::GameConfiguration& game,
       RoomOwner* owner = nullptr);

  const rules::GameConfiguration& Kind() const { return game_; }
  // Whoever came along from another table may know only that one's name.
  bool IsNamed(std::string_view id) const { return id == game_.roomId || id == adopted_; }
  wire::GameState State() const { return state_; }
  // Whoever comes late finds none: the others have waited for long enough.
  bool HasSpace() const {
    return state_ == wire::GameState::Matching && FreeSeat() != -1 && !next_.IsLate();
  }
  // Nobody is left for whom it has to go on, and nobody can be on the way.
  bool IsDeserted() const;
  // Whether somebody left that table to come here.
  bool HasGuestFrom(std::string_view table) const;
  // Whether one of those who sit there is connected.
  bool IsAnybodyHere() const;
  // To play there, or as a partner: they have its code.
  bool AwaitsFriend() const {
    return game_.gameMode == wire::GameMode::Private ||
           (game_.gameMode == wire::GameMode::Teamup && Seated() == 1);
  }
  // A team is complete and has no opponents yet.
  bool IsTeamReady() const;

  void Join(Guest& guest, const wire::RoomJoin& wanted);
  // The same without a word: the owner tells them.
  void Place(int index, Seat seat);
  void Begin();
  // Both teams play at this table.
  void Adopt(Room& other);
  // Tells a guest who joined once more what they were told.
  void Welcome(Guest& guest);
  wire::List<wire::Box<wire::PlayerInfo>> DescribeAll(const Guest& viewer) const;
  // Describes the whole table to somebody who lost track of it.
  void Restore(Guest& guest);
  // The same when they ask for it. If the server played for them, they have their seat back.
  void Return(Guest& guest);
  // `forced` when they follow an invitation to another table.
  void Leave(int seat, bool forced);

  // The audience. Whoever stops watching is asked back to their tournament.
  void Watch(Guest& guest);
  void StopWatching(Guest& guest, wire::TournamentState state);
  void CheerFrom(const Guest& watcher, const wire::Emoji& emoji);
  // For a gift that nobody sees any more. False when it can't be given.
  bool PayGift(Guest& giver, const wire::GiftPayload& gift) const;

  const std::optional<Seat>& At(int seat) const { return seats_[seat]; }
  // Ends a game that nobody plays or watches.
  void Decide() { play_->Decide(); }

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
  bool Invite(int seat, const wire::GameInvite& invite);
  bool AskForBuddy(int seat, const wire::AddBuddy& request);
  bool AnswerBuddy(int seat, const wire::BuddyResponse& answer);
  bool RemoveBuddy(int seat, const wire::RemoveBuddy& former);

 private:
  // From one table to another, in seconds.
  static constexpr double kWay = 5;

  int Size() const { return game_.PlayerCount(); }
  int FreeSeat() const;
  int Seated() const;
  // None for a bot and for an empty seat.
  Guest* GuestAt(int seat) const;
  wire::PlayerInfo Describe(int seat, const Guest& viewer) const;
  int UndoCost(const Seat& seat) const;
  // What RoomJoinAck and RoomCheckAck both say.
  template <class Answer>
  Answer DescribeTo(const Guest& guest) const;

  void Wait();
  void Fill();
  void Arrived(int seat);
  void Free(int seat);
  wire::List<wire::Box<wire::Spectator>> Audience() const;
  void Settle(Seat& seat);
  void TellClubs();
  void GiveAmmo();

  // To everybody at the table but one. What they hear can depend on their seat; it is -1 for those
  // who only watch.
  template <class Payload>
  requires wire::Record<Payload>
  void Tell(std::string_view code, const Payload& payload, int except = -1) {
    Tell(
        code, [&](int) { return payload; }, except);
  }
  template <std::invocable<int> Make>
  void Tell(std::string_view code, Make make, int except = -1) {
    for (int i = 0; i < std::ssize(seats_); ++i) {
      if (Guest* guest = i == except ? nullptr : GuestAt(i)) guest->Send(code, make(i));
    }
    for (Guest* guest : watchers_) guest->Send(code, make(-1));
  }

  void OnTurn(int seat, const wire::List<int32_t>& dealt) override;
  void OnRoll(int seat, const wire::List<int32_t>& values) override;
  void OnMove(const wire::TokenMove& move) override;
  void OnTimeUp(int seat) override;
  void OnEnd() override;

  Server& server_;
  Clock& clock_;
  rules::GameConfiguration game_;
  RoomOwner* const owner_;
  wire::GameState state_ = wire::GameState::Matching;
  std::array<std::optional<Seat>, rules::GameData::Seats> seats_;
  std::vector<Guest*> watchers_;
  std::unique_ptr<Game> play_;
  double left_ = -kWay;    // when somebody left before the game
  double came_ = 0;        // when the last one came
  bool isCalled_ = false;  // its players want a private game to start
  std::string adopted_;    // the table whose team has come here
  // Who asked whom to become buddies, by user id, and has no answer yet.
  std::set<std::pair<std::string, std::string>> buddyRequests_;
  NextStep next_;
};

}  // namespace server
