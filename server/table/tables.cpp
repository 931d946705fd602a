#include "server/table/tables.h"

#include <algorithm>

#include "rules/room_rules.h"
#include "server/chance.h"
#include "server/competitions.h"
#include "server/server.h"

namespace server {
namespace {

using wire::GameMode;
using wire::GameState;
using wire::GameType;

using JoinError = wire::RoomJoinAck::Error;
using enum wire::RoomJoinAck::Error;

enum CheckError { kGameOver = 1, kLeft = 2 };

bool IsTournament(const wire::RoomJoin& wanted) {
  return wanted.matchType == wire::MatchType::Tournament;
}

bool IsKnown(const wire::RoomJoin& wanted) {
  bool isForTwo = wanted.gameMode == GameMode::OneVsOne || wanted.gameMode == GameMode::Private;
  if (wanted.gameType == GameType::SnakeAndLadder && (!isForTwo || wanted.teamUp)) return false;
  return wanted.gameMode >= GameMode::OneVsOne && wanted.gameMode <= GameMode::Teamup &&
         rules::FindRoom(wanted.gameType, wanted.roomType);
}

// Rooms of an event or a big bet are as these say, all others as the player was offered them.
JoinError Refusal(const Clock& clock, const Player& player, const wire::RoomJoin& wanted) {
  const wire::UserPayload& user = player.user;
  if (IsTournament(wanted)) return Tournament::IsOffered(wanted.roomCost) ? kSeated : kOther;
  if (!IsKnown(wanted)) return kOther;
  if (!wanted.lbEventId.empty()) {
    if (wanted.lbEventId != user.lbEventId || !user.lbEventInfo) return kNoEvent;
    if (player.EventSecondsLeft(clock) <= 0) return kEventOver;
    const wire::LbEvent& event = *user.lbEventInfo;
    bool isItsRoom = wanted.roomCost == 0 && wanted.gameType == GameType::Ludo && !wanted.teamUp &&
                     wanted.gameMode == event.gameMode && wanted.roomType == event.roomType &&
                     wanted.winType == event.winType;
    return isItsRoom ? kSeated : kOther;
  }
  if (!wanted.bigBetId.empty()) {
    for (const auto& bet : BigBets(clock)) {
      if (bet->id == wanted.bigBetId && bet->roomCost == wanted.roomCost &&
          bet->gameMode == wanted.gameMode && bet->roomType == wanted.roomType &&
          bet->time->startDuration == 0)
        return kSeated;
    }
    return kNoBigBet;
  }
  auto has = [&](const wire::List<int32_t>& bets) {
    return std::ranges::count(bets, wanted.roomCost) > 0;
  };
  bool isOffered = wanted.roomCost == 0 || has(user.availableBets) || has(user.teamUpBets) ||
                   has(user.privateBets);
  return isOffered ? kSeated : kOther;
}

rules::GameConfiguration GameFor(const wire::RoomJoin& wanted) {
  rules::GameConfiguration game;
  game.gameMode = wanted.gameMode;
  game.gameType = wanted.gameType;
  game.roomType = wanted.roomType;
  game.winType = wanted.winType;
  game.teamup = wanted.teamUp;
  game.teamup = game.IsTeamup();
  game.roomCost = wanted.roomCost;
  game.lbEventId = wanted.lbEventId;
  game.bigBetId = wanted.bigBetId;
  return game;
}

bool IsSameKind(const rules::GameConfiguration& a, const rules::GameConfiguration& b) {
  return a.gameMode == b.gameMode && a.gameType == b.gameType && a.roomType == b.roomType &&
         a.winType == b.winType && a.teamup == b.teamup && a.roomCost == b.roomCost &&
         a.lbEventId == b.lbEventId && a.bigBetId == b.bigBetId;
}

// Two friends may set out for each other's table at the same moment. Where these are of different
// games nobody can be led back, as clients take a seat only in the game that they asked for. So the
// friend calls from there.
void CallBack(Room& own, const Guest& guest, std::string_view wanted) {
  for (int seat = 0; seat < rules::GameData::Seats; ++seat) {
    const auto& other = own.At(seat);
    if (!other || !other->guest || other->guest->leftTable != wanted) continue;
    own.Invite(seat, {.fbid = guest.player.user.fbid});
  }
}

// Meanwhile another phone may have led the player to a game that the table of this one can't show.
bool CanShow(const wire::RoomCheck& wanted, const Guest& guest) {
  if (guest.tournament)
    return wanted.gameType == GameType::None || wanted.gameType == GameType::Ludo;
  if (wanted.matchType != wire::MatchType::None) return false;
  // The lobby names no game, and shows any.
  if (!guest.room || wanted.gameMode == GameMode::None) return true;
  const rules::GameConfiguration& game = guest.room->Kind();
  return game.gameMode == wanted.gameMode && game.gameType == wanted.gameType;
}

// A table that is joined by its code.
bool HasCode(GameMode mode) { return mode == GameMode::Private || mode == GameMode::Teamup; }

bool IsByCode(const wire::RoomJoin& wanted) {
  return !IsTournament(wanted) && HasCode(wanted.gameMode) && !wanted.roomId.empty();
}

// Whether they sit where they want to.
bool IsThere(const Guest& guest, const wire::RoomJoin& wanted) {
  if (const auto& tournament = guest.tournament) {
    return IsTournament(wanted) && tournament->Cost() == wanted.roomCost &&
           tournament->State() == wire::TournamentState::Matching;
  }
  const auto& room = guest.room;
  if (IsTournament(wanted) || !room || room->State() == GameState::Over) return false;
  if (IsByCode(wanted)) return room->IsNamed(wanted.roomId) || guest.code == wanted.roomId;
  return IsSameKind(room->Kind(), GameFor(wanted));
}

void TellAgain(Guest& guest) {
  if (guest.tournament) return guest.tournament->Welcome(guest);
  guest.room->State() == GameState::Matching ? guest.room->Welcome(guest)
                                             : guest.room->Restore(guest);
}

void Leave(Guest& guest) {
  if (guest.tournament) guest.tournament->Leave(guest, true);
  if (guest.room) guest.room->Leave(guest.seat, true);
}

void LeaveSearch(Guest& guest) {
  if (const auto& tournament = guest.tournament) {
    if (tournament->State() == wire::TournamentState::Matching) tournament->Leave(guest, true);
  } else if (const auto& room = guest.room) {
    if (room->State() == GameState::Matching && !room->AwaitsFriend())
      room->Leave(guest.seat, true);
  }
}

}  // namespace

Tables::Tables(Server& server, Clock& clock) : server_(server), clock_(clock) {}

Guest& Tables::GuestOf(Player& player) {
  return guests_.try_emplace(player.user.userId, server_, player).first->second;
}

// --- Joining ---

void Tables::Join(Guest& guest, const wire::RoomJoin& wanted) {
  if (IsThere(guest, wanted)) return TellAgain(guest);
  // They may not have heard yet of the seat that they had, and mean no other one.
  if (guest.IsRepeated(wanted) && (guest.room || guest.tournament))
    return Refuse(guest, wanted, kNoSpace, "GAME_ALREADY_OVER");
  Leave(guest);
  CloseDeserted();
  if (IsByCode(wanted)) return JoinByCode(guest, wanted);
  if (JoinError error = Refusal(clock_, guest.player, wanted)) return Refuse(guest, wanted, error);
  if (guest.player.user.coins < wanted.roomCost) return Refuse(guest, wanted, kNoGold);
  if (IsTournament(wanted)) return JoinTournament(guest, wanted.roomCost);
  guest.code = "";
  Find(GameFor(wanted))->Join(guest, wanted);
}

void Tables::Refuse(Guest& guest, const wire::RoomJoin& wanted, int error, const char* message) {
  const wire::UserPayload& user = guest.player.user;
  guest.SendFirst("RJA", wire::RoomJoinAck{.errorCode = error,
                                           .errorMessage = message,
                                           .coins = user.coins,
                                           .gems = user.gems,
                                           .gameMode = wanted.gameMode,
                                           .gameType = wanted.gameType,
                                           .matchType = wanted.matchType,
                                           .bigBetInfo = BigBets(clock_)});
}

void Tables::JoinByCode(Guest& guest, const wire::RoomJoin& wanted) {
  // There are few enough codes to find every table by trying.
  Pace& guesses = guest.player.guesses;
  if (guesses.Wait(clock_.Now()) > 0) return Refuse(guest, wanted, kUnknownCode);
  std::shared_ptr<Room> room = FindByCode(guest, wanted);
  if (!room) {
    guesses.Count(clock_.Now());
    return Refuse(guest, wanted, kUnknownCode);
  }
  if (room->State() == GameState::Over) return Refuse(guest, wanted, kNoSpace, "GAME_ALREADY_OVER");
  if (room->State() == GameState::Active) return Refuse(guest, wanted, kNoSpace, "GAME_HAS_BEGUN");
  if (!room->HasSpace()) return Refuse(guest, wanted, kNoSpace);
  auto own = rooms_.find(guest.leftTable);
  if (own != rooms_.end() && own->second != room) CallBack(*own->second, guest, wanted.roomId);
  if (guest.player.user.coins < room->Kind().roomCost) return Refuse(guest, wanted, kNoGold);
  guest.code = wanted.roomId;
  room->Join(guest, wanted);
}

std::shared_ptr<Room> Tables::FindByCode(const Guest& guest, const wire::RoomJoin& wanted) const {
  auto find = [&](std::string_view code) -> std::shared_ptr<Room> {
    auto found = rooms_.find(code);
    bool fits = found != rooms_.end() && found->second->Kind().gameMode == wanted.gameMode &&
                found->second->Kind().gameType == wanted.gameType;
    return fits ? found->second : nullptr;
  };
  // Two friends may set out for each other's table at the same moment. Whoever comes first waits
  // there, and the other one is led back.
  std::shared_ptr<Room> own = find(guest.leftTable);
  if (own && own->HasSpace() && own->HasGuestFrom(wanted.roomId)) return own;
  // An invitation names the stake, and anybody can write one. A code that was typed has none.
  std::shared_ptr<Room> named = find(wanted.roomId);
  bool isAgreed = wanted.roomCost == 0 || (named && named->Kind().roomCost == wanted.roomCost);
  return isAgreed ? named : nullptr;
}

std::shared_ptr<Room> Tables::Find(const rules::GameConfiguration& game) {
  if (!HasCode(game.gameMode)) {
    for (const auto& [id, room] : rooms_) {
      if (room->HasSpace() && room->IsAnybodyHere() && IsSameKind(room->Kind(), game)) return room;
    }
  }
  rules::GameConfiguration named = game;
  named.roomId = NewId();
  return rooms_[named.roomId] = std::make_shared<Room>(server_, clock_, named);
}

// Codes are typed on a number pad.
std::string Tables::NewId() const {
  std::string id;
  do {
    id = std::to_string(Chance().Int(100'000, 1'000'000));
  } while (rooms_.contains(id));
  return id;
}

void Tables::JoinTournament(Guest& guest, int cost) {
  auto open = std::ranges::find_if(tournaments_, [&](const auto& tournament) {
    return tournament->Cost() == cost && tournament->HasSpace() && tournament->IsAnybodyHere();
  });
  if (open != tournaments_.end()) return (*open)->Join(guest);
  tournaments_.push_back(std::make_shared<Tournament>(server_, clock_, cost, NewId()));
  tournaments_.back()->Join(guest);
}

std::shared_ptr<Room> Tables::FindOpponents(const Room& team) const {
  if (!team.IsTeamReady()) return nullptr;
  for (const auto& [id, room] : rooms_) {
    if (room.get() != &team && room->IsTeamReady() && room->IsAnybodyHere() &&
        IsSameKind(room->Kind(), team.Kind()))
      return room;
  }
  return nullptr;
}

void Tables::CloseDeserted() {
  // Many never come back.
  for (auto& [id, guest] : guests_) {
    if (guest.HasForgottenGame()) Leave(guest);
  }
  std::erase_if(rooms_, [](const auto& room) { return room.second->IsDeserted(); });
  std::erase_if(tournaments_, [](const auto& each) { return each->IsDeserted(); });
}

// --- Coming back ---

void Tables::Check(Guest& guest, const wire::RoomCheck& wanted) {
  const wire::UserPayload& user = guest.player.user;
  // They may not know that they take part in a tournament, and ask for the same seat again: the
  // answer was lost, and their table names none.
  bool isUnheard = wanted.matchType == wire::MatchType::Tournament && wanted.tournamentId.empty() &&
                   guest.IsAnswerLost();
  if (!isUnheard) guest.OnHeard();
  if (guest.HasForgottenSearch()) LeaveSearch(guest);
  bool canShow = CanShow(wanted, guest);
  if (canShow && guest.tournament &&
      (wanted.tournamentId.empty() || guest.tournament->IsNamed(wanted.tournamentId))) {
    guest.OnTableAsked();
    guest.tournament->Return(guest);
    // When it is over, they ask for the seat once more.
    if (guest.tournament->State() != wire::TournamentState::Over) guest.OnAnsweredAgain();
    return;
  }
  if (canShow && guest.room && (wanted.roomId.empty() || guest.room->IsNamed(wanted.roomId))) {
    guest.OnTableAsked();
    return guest.room->Return(guest);
  }
  auto found = rooms_.find(wanted.roomId);
  bool isRunning = found != rooms_.end() && found->second->State() != GameState::Over;
  guest.SendFirst("RCA", wire::RoomCheckAck{.errorCode = isRunning ? kLeft : kGameOver,
                                            .coins = user.coins,
                                            .gems = user.gems,
                                            .gameMode = wanted.gameMode,
                                            .gameType = wanted.gameType,
                                            .matchType = wanted.matchType});
}

}  // namespace server
