/*
 * Runs a knockout for eight: four rooms of two, then a final of four. Join and Wait fill entrants_
 * with people and bots, BeginQualifiers makes the rooms, OnRoomEnd gathers their results and sets
 * the time for BeginFinal, and EndFinal hands out the prizes. state_ moves from Matching through
 * Qualifier and Finals to Over, and decides what leaving, returning and gifts mean. An entrant
 * keeps their place after the gathering even when their guest is gone, so `guest` is null for bots
 * and for those who left. The last slot of rooms_, kFinal, belongs to the final.
 */
#include "server/table/tournament.h"

#include <algorithm>
#include <utility>

#include "server/built_in.h"
#include "server/chance.h"
#include "server/chests.h"
#include "server/competitions.h"
#include "server/dices.h"
#include "server/server.h"
#include "server/special_events.h"
#include "server/table/people.h"
#include "server/table/results.h"
#include "wire/competitions/tournament.h"

namespace server {
namespace {

using wire::GameCurrencyType;
using wire::GameMode;
using wire::GameState;
using wire::PlayerType;
using wire::TournamentState;
using wire::TournamentStatus;

// In seconds, like the other times here. It holds while only people have joined; after the first
// bot, Wait draws shorter pauses.
constexpr double kFirstBot = 3;
// The devices announce each stage for so long. Before the final they show how each room ended, one
// after the other, and whoever sat or watched there sees the last move and the victory first. When
// that was the last room, the announcement follows without a pause.
constexpr double kQualifierStart = 7;
// Added only for a room that somebody still sits in or watches; a deserted one has no victory to
// show.
constexpr double kVictoryShown = 4.5;
constexpr double kRoomShown = 2;
// Taken off the victory of the last room, which leaves 4.5 - 2.5 = 2 seconds.
constexpr double kPause = 2.5;
constexpr double kFinalStart = 9;
// How long people wait for games that nobody plays or watches. A final can be watched after a
// while.
constexpr double kPatience = 12;
// Only the first look at a final comes this late. DecideAfter then repeats after kPatience.
constexpr double kFinalPatience = 30;

const wire::TournamentConfig& Config() {
  static const auto config = BuiltIn<wire::TournamentConfig>("Config/tournament_config");
  return config;
}

// Ranks count from 1. With the values 500 and 200, rank 2 gets 200, and rank 3 gets 0 because the
// list has ended.
template <class List>
int At(const List& values, int rank) {
  return rank <= std::ssize(values) ? static_cast<int>(values[rank - 1]) : 0;
}

// The prizes of a place in the final.
wire::List<wire::Box<wire::ChestRewardData>> Prizes(const Clock& clock,
                                                    const wire::UserPayload& user, int cost,
                                                    int rank) {
  // The cost must be in the table. Tables::Join makes sure of it through IsOffered before anybody
  // gets to a tournament.
  const wire::TournamentReward& reward = **Config().tournamentRewards.Get(int64_t{cost});
  auto draw = [&](const auto& lowest, const auto& highest) {
    // The upper bound is exclusive, so + 1 lets the highest value be drawn. A rank past the end of
    // both lists draws 0.
    return Chance().Int(At(lowest, rank), At(highest, rank) + 1);
  };
  auto prizes = wire::List<wire::Box<wire::ChestRewardData>>::Empty();
  auto add = [&](GameCurrencyType type, int count) {
    if (count > 0) prizes.push_back(wire::ChestRewardData{.type = type, .count = count});
  };
  add(GameCurrencyType::Gold, draw(reward.minGold, reward.maxGold));
  add(GameCurrencyType::Gem, draw(reward.minGems, reward.maxGems));
  // Each die is a prize of its own: a draw of 3 adds three entries.
  for (int i = draw(reward.minDices, reward.maxDices); i > 0; --i)
    prizes.push_back(AnyDiceFace(user));
  if (user.userClubData) add(GameCurrencyType::ClubPoints, At(reward.clubPoints, rank));
  // Not every cost needs an entry here, unlike in tournamentRewards. Only the winner gets the
  // ammo.
  const auto* ammo = Config().rewards.Get(int64_t{cost});
  if (rank == 1 && ammo && (*ammo)->ammo > 0) {
    prizes.push_back(wire::ChestRewardData{.type = GameCurrencyType::SpecialEventPrimaryAmmo,
                                           .count = (*ammo)->ammo,
                                           .specialEventId = PresentSpecialEvent(clock)});
  }
  return prizes;
}

}  // namespace

Tournament::Tournament(Server& server, Clock& clock, int cost, std::string id)
    : server_(server),
      clock_(clock),
      cost_(cost),
      id_(std::move(id)),
      next_(clock),
      timers_(clock) {}

bool Tournament::IsOffered(int cost) {
  // The rules are asked for as well, because the first one is read for the room type without a
  // further check.
  return Config().tournamentRewards.contains(int64_t{cost}) && !Config().rules.empty();
}

// --- Who takes part ---

int Tournament::FreePlace() const {
  // The lowest empty place, or -1 when all are taken.
  auto free = std::ranges::find_if(entrants_, [](const auto& entrant) { return !entrant; });
  return free == entrants_.end() ? -1 : static_cast<int>(free - entrants_.begin());
}

bool Tournament::HasSpace() const {
  return state_ == TournamentState::Matching && FreePlace() != -1 && !next_.IsLate();
}

// Counts guests even when they are not here at the moment, whereas IsAnybodyHere wants one who is.
// Bots count for neither. Tables drops a deserted tournament.
bool Tournament::IsDeserted() const {
  return std::ranges::none_of(entrants_,
                              [](const auto& entrant) { return entrant && entrant->guest; });
}

bool Tournament::IsAnybodyHere() const {
  return std::ranges::any_of(entrants_, [](const auto& entrant) {
    return entrant && entrant->guest && entrant->guest->IsHere();
  });
}

// Finalists have a second place, which follows from their first room.
wire::PlayerInfo Tournament::Describe(const Entrant& entrant, const Guest& viewer) const {
  // Changes a copy, so that the entrant keeps the first index, from which rooms and seats are
  // worked out. The finalist from place 5 is shown at 8 + 5 / 2 = 10.
  wire::PlayerInfo info = entrant.player;
  if (info.tournamentStatus == TournamentStatus::Final) info.index = 8 + info.index / 2;
  info.playerType = entrant.guest == &viewer ? PlayerType::Self : PlayerType::Remote;
  return info;
}

wire::List<wire::Box<wire::PlayerInfo>> Tournament::DescribeAll(const Guest& viewer) const {
  auto players = wire::List<wire::Box<wire::PlayerInfo>>::Empty();
  for (const auto& entrant : entrants_) {
    if (entrant) players.push_back(Describe(*entrant, viewer));
  }
  return players;
}

wire::List<wire::Text> Tournament::RoomIds() const {
  auto ids = wire::List<wire::Text>::Empty();
  // A room that isn't made yet still gets an empty entry, so the position in the list is the index
  // of the room.
  for (int i = 0; i <= kFinal; ++i) ids.push_back(rooms_[i] ? rooms_[i]->Kind().roomId : "");
  return ids;
}

// --- Gathering ---

wire::RoomJoinAck Tournament::JoinAck(const Guest& guest) const {
  const wire::UserPayload& user = guest.player.user;
  // While people gather there is no room, so the tournament's id serves as the room id too.
  // BeginFinal replaces the room, mode and players for the final.
  return {.coins = user.coins,
          .gems = user.gems,
          .roomCost = cost_,
          .roomId = id_,
          .tournamentId = id_,
          .players = DescribeAll(guest),
          .gameMode = GameMode::OneVsOne,
          .gameType = wire::GameType::Ludo,
          .roomType = Config().rules[0]->roomType,
          .matchType = wire::MatchType::Tournament,
          .nextUndoCost = Room::kUndoGems[0],
          .maxUndoCost = Game::kUndos,
          .tournStartTimeLeft = user.tournStartTimeLeft,
          .tournEndTimeLeft = user.tournEndTimeLeft,
          .tournInterval = user.tournInterval};
}

void Tournament::Join(Guest& guest) {
  // The guest shares ownership, so the tournament must itself be held by a shared_ptr.
  guest.tournament = shared_from_this();
  // Add looks for the free place again and finds the same one, as nothing is seated in between.
  // The caller must have seen that there is space.
  guest.entrant = FreePlace();
  // Has to come before Add, whose answer to the guest contains these times.
  SetTournamentTimes(clock_, guest.player.user);
  Entrant entrant{.player = SeatOf(guest.player.user), .guest = &guest};
  entrant.player.clientVersion = guest.ClientVersion();
  Add(std::move(entrant));
}

void Tournament::Welcome(Guest& guest) {
  guest.SendFirst("RJA", JoinAck(guest));
  // Gathering stops when nobody is here, so whoever is back has to set it going again.
  Wait();
}

void Tournament::Add(Entrant entrant) {
  int place = FreePlace();
  entrant.player.index = place;
  entrant.player.tournamentStatus = TournamentStatus::Qualifier;
  entrants_[place] = std::move(entrant);
  for (const auto& other : entrants_) {
    if (!other || !other->guest) continue;
    // The newcomer gets the answer with everybody in it, the others only the one who is new. A bot
    // has no guest to answer.
    if (other->player.index == place) {
      other->guest->SendFirst("RJA", JoinAck(*other->guest));
    } else {
      other->guest->Send("PA", Describe(*entrants_[place], *other->guest));
    }
  }
  Wait();
}

void Tournament::Wait() {
  bool isFull = FreePlace() == -1;
  bool hasBots = std::ranges::any_of(
      entrants_, [](const auto& entrant) { return entrant && !entrant->guest; });
  // One person alone waits 3 seconds for the first bot, up to a second for each further one, and 7
  // more once all places are taken.
  double pause = isFull ? kQualifierStart : hasBots ? Chance().Float(0.3f, 1) : kFirstBot;
  next_.Set(pause, [this] {
    // Without this, bots would fill the places and play with nobody there. Join, Welcome and
    // Return call Wait again.
    if (!IsAnybodyHere()) return next_.Cancel();
    if (FreePlace() == -1) return BeginQualifiers();
    // Add calls Wait in turn, so bots come one at a time. The figures stay with the entrant for
    // ShowPlayer.
    wire::PlayerStat bot = MakeBot(entrants_);
    Add({.player = SeatOf(bot), .stat = bot});
  });
}

// Also the way in which Leave and BeginQualifiers free a place. The place must have a guest, and
// once the qualifiers have begun this does nothing.
bool Tournament::Cancel(int entrant, const wire::GameCancel&) {
  if (state_ != TournamentState::Matching) return true;
  // Sent before the place is cleared, so the one who leaves hears it too.
  for (const auto& other : entrants_) {
    if (other && other->guest) other->guest->Send("QGA", wire::GameQuit{.index = entrant});
  }
  Guest& guest = *entrants_[entrant]->guest;
  entrants_[entrant].reset();
  guest.tournament = nullptr;
  Wait();
  return true;
}

// --- The qualifiers ---

std::shared_ptr<Room> Tournament::MakeRoom(int index, GameMode mode) {
  rules::GameConfiguration game;
  game.gameMode = mode;
  game.gameType = wire::GameType::Ludo;
  game.roomType = Config().rules[0]->roomType;
  game.matchType = wire::MatchType::Tournament;
  game.roomCost = cost_;
  // Tournament 123456 has rooms 1234560 to 1234563, and its final is 1234564. Watch finds a room
  // by this id.
  game.roomId = id_ + std::to_string(index);
  // The room gets the tournament as its owner, to which it reports through OnRoomEnd and OnLeave.
  return rooms_[index] =
             std::make_shared<Room>(server_, clock_, game, static_cast<RoomOwner*>(this));
}

void Tournament::BeginQualifiers() {
  auto free = [this](int place) { Cancel(place, {}); };
  // Comes before the change of state, as Cancel frees places only while Matching. If this returns
  // true, no room is made and no stake is taken.
  if (FreeUnpaid(entrants_, cost_, next_, free, [this] { Wait(); })) return;
  state_ = TournamentState::Qualifier;
  for (int i = 0; i < kFinal; ++i) {
    MakeRoom(i, GameMode::OneVsOne);
    // Places 4 and 5 meet in room 2, for example. The even place gets seat 0 and the odd one seat
    // 2; EndQualifier works the seats out the same way.
    for (int place : {2 * i, 2 * i + 1}) {
      const Entrant& entrant = *entrants_[place];
      if (entrant.guest) TakeStake(entrant.guest->player, cost_);
      rooms_[i]->Place(
          place % 2 * 2,
          {.player = entrant.player, .guest = entrant.guest, .stat = entrant.stat, .place = place});
    }
  }
  // A loop of its own, so that all rooms are made and filled before the first game can report
  // anything.
  for (int i = 0; i < kFinal; ++i) rooms_[i]->Begin();
  DecideAfter(kPatience);
}

void Tournament::DecideAfter(double seconds) {
  timers_.After(seconds, [this, state = state_] {
    // A timer from the qualifiers ends here once the final has begun, which has a chain of its
    // own.
    if (state != state_) return;
    auto isRunning = [](const auto& room) { return room && room->State() == GameState::Active; };
    // One running room with somebody in it is enough to keep the others going too.
    bool isWatched = std::ranges::any_of(
        rooms_, [&](const auto& room) { return isRunning(room) && !room->IsDeserted(); });
    // Whoever has just left the final may come back.
    bool wasWatched = std::exchange(wasWatched_, isWatched && state == TournamentState::Finals);
    for (const auto& room : rooms_) {
      if (!isWatched && !wasWatched && isRunning(room)) room->Decide();
    }
    DecideAfter(kPatience);
  });
}

void Tournament::OnRoomEnd(Room& room) {
  int index = static_cast<int>(
      std::ranges::find(rooms_, &room, [](const auto& each) { return each.get(); }) -
      rooms_.begin());
  // The final has the last index and ends the tournament; the rest below is for qualifiers.
  if (index == kFinal) return EndFinal(room);
  EndQualifier(room, index);
  // Skips the slot of the final, which is still empty. The room that reports must itself be Over
  // by now, or the final would never be set.
  bool areOver = std::ranges::none_of(
      rooms_, [](const auto& each) { return each && each->State() != GameState::Over; });
  double victory = room.IsDeserted() ? 0 : kVictoryShown - (areOver ? kPause : 0);
  // Rooms are shown in turn. If watched rooms end at 100 and 101, the first is done at 106.5 and
  // the second at 108.5. If the last ends at 110, it is done at 114, and the final begins at 123.
  roomsShown_ = std::max(roomsShown_, clock_.Now() + victory) + kRoomShown;
  if (areOver) timers_.After(roomsShown_ - clock_.Now() + kFinalStart, [this] { BeginFinal(); });
}

// Everybody hears of every room. Whoever left theirs has heard already.
void Tournament::EndQualifier(Room& room, int index) {
  // Ranks are listed by seat, so the result of one seat tells how both did.
  wire::GameEnd others{.ranks = room.At(0)->result.ranks};
  for (int place : {2 * index, 2 * index + 1}) {
    bool hasWon = others.ranks[place % 2 * 2] == 1;
    // Set before anybody is told, and for bots too, as BeginFinal picks the finalists by it.
    entrants_[place]->player.tournamentStatus =
        hasWon ? TournamentStatus::Final : TournamentStatus::Out;
    // Whoever is through still plays for what they paid.
    if (hasWon && entrants_[place]->guest) entrants_[place]->guest->player.stake = cost_;
  }
  for (auto& entrant : entrants_) {
    Guest* guest = entrant->guest;
    if (!guest) continue;
    int place = entrant->player.index;
    bool hasPlayed = place / 2 == index;
    const auto& seat = room.At(place % 2 * 2);
    // Still an entrant, but gone from the room: OnLeave has told them.
    if (hasPlayed && !seat->guest) continue;
    wire::GameEnd end = hasPlayed ? seat->result : others;
    end.roomIndex = index;
    end.roomIndToId = RoomIds();
    // Lets them watch other rooms, which Watch refuses to those who have one, and makes Return
    // answer for the tournament.
    if (hasPlayed) guest->room = nullptr;
    guest->Send("GE", end);
  }
}

// --- The final ---

void Tournament::BeginFinal() {
  // When all people have left, no final is made, and the state stays as it is.
  if (IsDeserted()) return;
  state_ = TournamentState::Finals;
  std::shared_ptr<Room> room = MakeRoom(kFinal, GameMode::FourPlayer);
  for (const auto& entrant : entrants_) {
    if (entrant->player.tournamentStatus != TournamentStatus::Final) continue;
    // The winner of room 2 takes seat 2, whether from place 4 or 5. So the four winners fill the
    // four seats without a clash.
    int seat = entrant->player.index / 2;
    room->Place(seat, {.player = entrant->player,
                       .guest = entrant->guest,
                       .stat = entrant->stat,
                       .place = 8 + seat});
  }
  for (int seat = 0; seat < 4; ++seat) {
    Guest* guest = room->At(seat)->guest;
    if (!guest) continue;
    AdvanceQuests(guest->player.user, "tournament", 1);
    // A winner may be watching another room while they wait, and can't do so from a seat in the
    // final.
    if (guest->watched) guest->watched->StopWatching(*guest, state_);
    wire::RoomJoinAck ack = JoinAck(*guest);
    ack.roomId = room->Kind().roomId;
    ack.gameMode = GameMode::FourPlayer;
    ack.players = room->DescribeAll(*guest);
    guest->SendFirst("TFJ", wire::TournFinalsJoin{ack});
  }
  // Begins only after the finalists have been told of their new room and seats.
  room->Begin();
  DecideAfter(kFinalPatience);
  // Those who are out hear that there is something to watch.
  for (const auto& entrant : entrants_) {
    // Placing has given the finalists this room, so they are left out here.
    if (!entrant->guest || entrant->guest->room == room) continue;
    entrant->guest->Send("GS", wire::GameStart{.gameState = GameState::Active,
                                               .turnTime = Game::kTurnSeconds,
                                               .roomId = room->Kind().roomId,
                                               .playerCount = 4});
  }
}

void Tournament::Award(Entrant& entrant, const wire::GameEnd& result, int rank) {
  wire::UserPayload& user = entrant.guest->player.user;
  entrant.result = result;
  entrant.result.roomIndex = kFinal;
  entrant.result.tournWinReward = Prizes(clock_, user, cost_, rank);
  // What the prizes add in coins is measured from the balance. With a stake of 500 and 1200 in
  // gold, the score rises by 1200 and winAmount by 700; without gold, winAmount falls by 500.
  int64_t before = user.coins;
  for (const auto& prize : entrant.result.tournWinReward) Give(user, *prize);
  entrant.guest->player.league.score += user.coins - before;
  user.gameStat.Make().winAmount += user.coins - before - cost_;
  if (rank != 1) return;
  ++user.tournamentsWon;
  ++user.gameStat.Make().tournamentWon;
  AdvanceQuests(user, "tournament_win", 1);
  // Comes after the quests have advanced, so that the result can show the win.
  ShowQuests(user, entrant.result);
}

void Tournament::EndFinal(Room& room) {
  // Set first, as Gift goes by it to find the room of a finalist whose game has ended.
  state_ = TournamentState::Over;
  const wire::List<int32_t>& ranks = room.At(0)->result.ranks;
  for (auto& entrant : entrants_) {
    Guest* guest = entrant->guest;
    // Whoever was through and left has the result.
    if (!guest || !entrant->result.ranks.empty()) continue;
    // Those who sit in the final get prizes and their own result. The others get the bare ranks.
    if (guest->room.get() == &room) {
      Award(*entrant, room.At(guest->seat)->result, ranks[guest->seat]);
      guest->room = nullptr;
    } else {
      entrant->result = {.ranks = ranks, .roomIndex = kFinal};
    }
    guest->Send("GE", entrant->result);
  }
}

// --- Leaving and coming back ---

void Tournament::OnLeave(Guest& guest, const wire::GameEnd* result, wire::GameQuit quit) {
  Entrant& entrant = *entrants_[guest.entrant];
  // Leaving the final settles the prizes at once. The stored result then makes EndFinal pass them
  // over, so nobody is paid twice. Leaving a qualifier means being out.
  if (result && state_ == TournamentState::Finals) {
    Award(entrant, *result, result->ranks[quit.index]);
    quit.gameEnd = entrant.result;
  } else {
    entrant.player.tournamentStatus = TournamentStatus::Out;
  }
  quit.roomIndToId = RoomIds();
  guest.Send("QGA", quit);
  // Otherwise they remain an entrant, and may watch or return. Leave gets past its check for a
  // room only if guest.room is empty by now.
  if (quit.forceQuit) Leave(guest, true);
}

bool Tournament::Quit(int entrant, const wire::GameQuit& quit) {
  Leave(*entrants_[entrant]->guest, quit.forceQuit);
  return true;
}

// During the gathering the place becomes free again. At a table the room handles the leaving.
// Otherwise the guest is taken out here, while their place stays filled.
void Tournament::Leave(Guest& guest, bool forced) {
  if (state_ == TournamentState::Matching) {
    Cancel(guest.entrant, {});
    return;
  }
  if (guest.room) return guest.room->Leave(guest.seat, forced);
  if (guest.watched) guest.watched->StopWatching(guest, state_);
  guest.player.stake = 0;
  // Saved while the account can still be reached through the guest; ShowPlayer needs it
  // afterwards.
  entrants_[guest.entrant]->stat = StatOf(guest.player.user);
  entrants_[guest.entrant]->guest = nullptr;
  guest.tournament = nullptr;
  guest.Send("QGA", wire::GameQuit{.index = guest.entrant, .forceQuit = forced});
}

void Tournament::Complete(wire::RoomCheckAck& ack, const Guest& guest) const {
  ack.matchType = wire::MatchType::Tournament;
  ack.tournamentState = state_;
  ack.RoomIndToId = RoomIds();
  for (auto& player : DescribeAll(guest)) {
    // The answer may list players already. Comparing ids keeps them from appearing twice, so only
    // the missing entrants are added.
    bool isKnown = std::ranges::any_of(ack.players,
                                       [&](const auto& known) { return known->id == player->id; });
    if (!isKnown) ack.players.push_back(std::move(player));
  }
}

void Tournament::Return(Guest& guest) {
  // Whoever sits at a table gets its state from the room; the rest is for those between or after
  // their games.
  if (guest.room) return guest.room->Return(guest);
  if (state_ == TournamentState::Matching) Wait();
  if (guest.watched) guest.watched->StopWatching(guest, state_);
  const wire::UserPayload& user = guest.player.user;
  wire::RoomCheckAck ack{
      .coins = user.coins,
      .gems = user.gems,
      .roomCost = cost_,
      .roomId = id_,
      .players = wire::List<wire::Box<wire::PlayerInfo>>::Empty(),
      .gameMode = GameMode::OneVsOne,
      .gameType = wire::GameType::Ludo,
      .roomType = Config().rules[0]->roomType,
      .gameState = state_ == TournamentState::Matching ? GameState::Matching : GameState::InActive,
      .turnTime = Game::kTurnSeconds,
      .playerCount = 2,
      .nextUndoCost = Room::kUndoGems[0],
      .maxUndoCost = Game::kUndos};
  Complete(ack, guest);
  const wire::GameEnd& result = entrants_[guest.entrant]->result;
  // A result is stored only by the final, when it ends or when somebody leaves it early.
  if (!result.ranks.empty()) TellResult(ack, result);
  guest.SendFirst("RCA", ack);
}

// The client adds the prizes itself.
void Tournament::TellResult(wire::RoomCheckAck& ack, const wire::GameEnd& result) {
  ack.gameState = GameState::Over;
  // Also while others still play the final: for somebody who has their result it is over.
  ack.tournamentState = TournamentState::Over;
  ack.gameEnd = result;
  for (const auto& prize : result.tournWinReward) {
    // The balance holds the prizes already. With 1500 coins, 500 of them won, the answer says 1000
    // and the client arrives at 1500. Only the answer changes, not the account.
    if (prize->type == GameCurrencyType::Gold) ack.coins -= prize->count;
    if (prize->type == GameCurrencyType::Gem) ack.gems -= prize->count;
  }
}

// --- Watching and looking ---

void Tournament::Watch(Guest& guest, const wire::AddSpectator& wanted) {
  enum Refusal { kPlays = 1, kNotStarted = 4, kOver = 5 };
  auto room = std::ranges::find_if(
      rooms_, [&](const auto& each) { return each && each->Kind().roomId == wanted.roomId; });
  // The order matters: the room must be found before its state is read. A final that isn't made
  // yet gives kNotStarted, and so does an unknown id.
  int error = guest.room                              ? kPlays
              : room == rooms_.end()                  ? kNotStarted
              : (*room)->State() != GameState::Active ? kOver
                                                      : 0;
  if (error) {
    return guest.SendFirst("ASA",
                           wire::AddSpectatorAck{.errorCode = error, .roomId = wanted.roomId});
  }
  // A guest watches one room at a time.
  if (guest.watched) guest.watched->StopWatching(guest, state_);
  (*room)->Watch(guest);
}

// Their game ended while it was on its way.
bool Tournament::Gift(int entrant, const wire::GiftPayload& gift) {
  const Entrant& giver = *entrants_[entrant];
  bool wasInFinal =
      state_ == TournamentState::Over && giver.player.tournamentStatus == TournamentStatus::Final;
  // Place 5 gives in room 2. Before any room is made, the slot is empty and the gift is refused.
  const auto& room = rooms_[wasInFinal ? kFinal : entrant / 2];
  return room && room->PayGift(*giver.guest, gift);
}

bool Tournament::ShowPlayer(int viewer, const wire::GetPlayerStat& wanted) {
  for (const auto& entrant : entrants_) {
    Guest& guest = *entrants_[viewer]->guest;
    // A finalist answers to both places: the one from place 5 is found under 5 and under 10. First
    // places end at 7 and those of the final start at 8, so no two entrants match.
    if (!entrant || (entrant->player.index != wanted.index &&
                     Describe(*entrant, guest).index != wanted.index)) {
      continue;
    }
    wire::PlayerStat stat = entrant->guest ? StatOf(entrant->guest->player.user) : entrant->stat;
    // Repeats the index that was asked for, which for a finalist may differ from the stored one.
    stat.index = wanted.index;
    guest.Send("PS", stat);
  }
  return true;
}

}  // namespace server
