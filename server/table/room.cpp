/*
 * Seats guests and bots at a table and runs the wait until its game can begin. Join, Fill and
 * Adopt put people in seats and announce them through Arrived, while Free takes them out again.
 * Each of these ends in Wait, which looks at the seats afresh and sets the next step in next_:
 * Fill for one more player, or Begin for the game. Clients get the whole table from Welcome,
 * Restore or Watch, and single changes after that. An entry in seats_ without a guest still counts
 * as taken: it is a bot, or somebody who left during the game.
 */
#include "server/table/room.h"

#include <algorithm>
#include <span>

#include "server/chance.h"
#include "server/dices.h"
#include "server/presence.h"
#include "server/server.h"
#include "server/table/people.h"

// Who sits at a table, and how it waits for players.
namespace server {
namespace {

using wire::GameMode;
using wire::GameState;
using wire::PlayerType;

// In which order they take their seats. The first two sit opposite each other, but for a full table
// of strangers: the screen on which they wait shows them in the order in which they come.
std::span<const int> SeatOrder(const rules::GameConfiguration& game) {
  // Static, because the span only points at these arrays. A table for two uses just 0 and 2, since
  // FreeSeat stops at the table's size.
  static constexpr int kOpposite[] = {0, 2, 1, 3}, kAround[] = {0, 1, 2, 3};
  return game.gameMode == GameMode::FourPlayer && !game.IsTeamup() ? kAround : kOpposite;
}

// People have a moment to come before bots do.
constexpr float kFirstBot = 3;
// Everybody sees who has come, and the bets fly into the pool. The board is ready when clients
// show it.
constexpr double kMatched = 3.4;
// For a full table of an event, and the least that a full private one waits.
constexpr double kWithoutBets = 1;
// Whoever comes to a private table sees its stake, and can still go.
constexpr double kStakeShown = 3;

wire::Spectator SpectatorOf(const Guest& guest) {
  return {.userId = guest.player.user.userId, .avatarId = guest.player.user.avatarId};
}

}  // namespace

// The configuration is copied, since Begin writes the real number of players into it.
Room::Room(Server& server, Clock& clock, const rules::GameConfiguration& game, RoomOwner* owner)
    : server_(server), clock_(clock), game_(game), owner_(owner), next_(clock) {}

// --- Who is there ---

int Room::Seated() const {
  return static_cast<int>(
      std::ranges::count_if(seats_, [](const auto& seat) { return seat.has_value(); }));
}

// The size comes first, because seats_ can be larger than the table: with two players on 0 and 2,
// the seats 1 and 3 are empty but not to be given out. It also makes sure that the search, whose
// result is used unchecked, has something to find.
int Room::FreeSeat() const {
  if (Seated() >= Size()) return -1;
  return *std::ranges::find_if(SeatOrder(game_), [&](int seat) { return !seats_[seat]; });
}

// Any index will do, also the -1 that stands for watchers.
Guest* Room::GuestAt(int seat) const {
  return seat >= 0 && seat < std::ssize(seats_) && seats_[seat] ? seats_[seat]->guest : nullptr;
}

// Bots don't keep a table. Whoever leaves at second 100 keeps it until 105, so that somebody who
// follows them still finds it; left_ starts at -kWay, so a table that nobody left has no such
// delay.
bool Room::IsDeserted() const {
  return watchers_.empty() && clock_.Now() >= left_ + kWay &&
         std::ranges::none_of(seats_, [](const auto& seat) { return seat && seat->guest; });
}

bool Room::HasGuestFrom(std::string_view table) const {
  return std::ranges::any_of(seats_, [&](const auto& seat) {
    return seat && seat->guest && seat->guest->leftTable == table;
  });
}

bool Room::IsAnybodyHere() const {
  return std::ranges::any_of(
      seats_, [](const auto& seat) { return seat && seat->guest && seat->guest->IsHere(); });
}

// The first two of a team get the seats 0 and 2 from SeatOrder. Both must be guests, so a player
// whose partner is a bot is not matched with another team here.
bool Room::IsTeamReady() const {
  return state_ == GameState::Matching && game_.gameMode == GameMode::Teamup && Seated() == 2 &&
         GuestAt(0) && GuestAt(2);
}

// The seat must be taken. To everybody else a player is Remote, bots included; only the viewer's
// own seat says whether the server plays for it, and only there are the dealt dice shown, and not
// while it does.
wire::PlayerInfo Room::Describe(int index, const Guest& viewer) const {
  const Seat& seat = *seats_[index];
  wire::PlayerInfo info = play_ ? play_->Describe(seat.player) : seat.player;
  bool isAutomatic = play_ && play_->IsAutomatic(index);
  info.playerType = PlayerType::Remote;
  if (seat.guest == &viewer) {
    info.playerType = isAutomatic ? PlayerType::SelfBot : PlayerType::Self;
    if (play_ && !isAutomatic) info.dices = play_->Dealt(index);
  }
  // In a tournament the client counts places through all the rooms, so this replaces the index at
  // this table.
  if (seat.place != -1) info.index = seat.place;
  return info;
}

wire::List<wire::Box<wire::PlayerInfo>> Room::DescribeAll(const Guest& viewer) const {
  auto players = wire::List<wire::Box<wire::PlayerInfo>>::Empty();
  for (int seat : SeatOrder(game_)) {
    if (seats_[seat]) players.push_back(Describe(seat, viewer));
  }
  return players;
}

// --- Coming ---

void Room::Place(int index, Seat seat) {
  // The guest and the seat point to each other, and both sides are set here, before the seat is
  // moved away. shared_from_this needs a room that a shared_ptr already owns.
  seat.player.index = index;
  if (seat.guest) {
    seat.guest->room = shared_from_this();
    seat.guest->seat = index;
  }
  seats_[index] = std::move(seat);
}

// There must be a free seat: the index is not checked here. The guest is seated before Welcome,
// whose answer reads their seat, and the others hear of them only afterwards, from Arrived.
void Room::Join(Guest& guest, const wire::RoomJoin& wanted) {
  wire::UserPayload& user = guest.player.user;
  Seat seat{.player = SeatOf(user), .guest = &guest};
  TableDice dice = DiceFor(user, game_.gameMode, game_.roomType);
  seat.player.diceId = dice.id;
  seat.undoCost = dice.undoCost;
  seat.maxUndos += dice.hasExtraUndo;
  seat.player.clientVersion = guest.ClientVersion();
  // A film watched before joining counts only while the account has free undos left. With 1 left
  // it becomes 0 and both flags are set; with 0 left both stay false.
  seat.undoAdWatched = seat.freeUndo = wanted.undoAdWatched && user.freeUndoCount > 0;
  if (seat.freeUndo) --user.freeUndoCount;
  int index = FreeSeat();
  Place(index, std::move(seat));
  Welcome(guest);
  // There friends can join them.
  if (game_.gameMode == GameMode::Private) ShowPresence(server_, guest.player);
  Arrived(index);
}

// Both answers have these fields under the same names. The guest must already sit here, as their
// seat is looked up by guest.seat.
template <class Answer>
Answer Room::DescribeTo(const Guest& guest) const {
  const wire::UserPayload& user = guest.player.user;
  const Seat& seat = *seats_[guest.seat];
  Answer answer;
  answer.coins = user.coins;
  answer.gems = user.gems;
  answer.roomCost = game_.roomCost;
  answer.roomId = game_.roomId;
  answer.players = DescribeAll(guest);
  answer.gameMode = game_.gameMode;
  answer.gameType = game_.gameType;
  answer.roomType = game_.roomType;
  answer.winType = game_.winType;
  answer.lbEventId = game_.lbEventId;
  answer.teamUp = game_.teamup;
  answer.nextUndoCost = UndoCost(seat);
  answer.maxUndoCost = seat.maxUndos;
  answer.bigBetId = game_.bigBetId;
  answer.freeUndoAvailable = seat.freeUndo;
  answer.freeUndoAdWatched = seat.undoAdWatched;
  return answer;
}

// Wait is called again because its step gives up when nobody is connected; somebody who joins once
// more sets it going.
void Room::Welcome(Guest& guest) {
  auto ack = DescribeTo<wire::RoomJoinAck>(guest);
  if (!game_.lbEventId.empty()) {
    ack.lbEventPlayDur = guest.player.EventSecondsLeft(server_.clock);
    ack.lbEventMaxDur = guest.player.EventLength();
  }
  guest.SendFirst("RJA", ack);
  Wait();
}

// There is no game before Begin, hence the zeros for turn and time while the table is still
// matching.
void Room::Restore(Guest& guest) {
  auto ack = DescribeTo<wire::RoomCheckAck>(guest);
  ack.activeIndex = play_ ? play_->ActiveSeat() : 0;
  ack.timeLeft = state_ == GameState::Active ? play_->TimeLeft() : 0;
  ack.gameState = state_;
  ack.turnTime = Game::kTurnSeconds;
  ack.playerCount = Size();
  ack.spectators = Audience();
  // OnEnd has credited the game already, so the account holds the win. With 1500 coins after
  // winning 500, the client is told 1000 and gets back to 1500 by itself.
  if (state_ == GameState::Over) {
    const wire::GameEnd& result = seats_[guest.seat]->result;
    ack.gameEnd = result;
    // The client adds what was won.
    ack.coins -= game_.WinAmount(result.ranks[guest.seat]);
  }
  if (owner_) owner_->Complete(ack, guest);
  guest.SendFirst("RCA", ack);
}

// The seat is handed back before the description is made, or the client would be told that it is
// still a SelfBot, and would get no dice.
void Room::Return(Guest& guest) {
  if (state_ == GameState::Active) play_->SetAutomatic(guest.seat, false);
  if (state_ == GameState::Matching) Wait();
  Restore(guest);
}

// --- The audience ---

wire::List<wire::Box<wire::Spectator>> Room::Audience() const {
  auto audience = wire::List<wire::Box<wire::Spectator>>::Empty();
  for (const Guest* guest : watchers_) audience.push_back(SpectatorOf(*guest));
  return audience;
}

// Needs a game that has begun. The others are told before the guest joins watchers_, so the
// newcomer doesn't hear of themselves, but the list in their answer includes them.
void Room::Watch(Guest& guest) {
  Tell("ASB", wire::SpectatorAdd{SpectatorOf(guest)});
  watchers_.push_back(&guest);
  guest.watched = shared_from_this();
  guest.SendFirst("ASA", wire::AddSpectatorAck{.roomCost = game_.roomCost,
                                               .roomId = game_.roomId,
                                               .players = DescribeAll(guest),
                                               .gameMode = game_.gameMode,
                                               .gameType = game_.gameType,
                                               .roomType = game_.roomType,
                                               .matchType = game_.matchType,
                                               .activeIndex = play_->ActiveSeat(),
                                               .timeLeft = play_->TimeLeft(),
                                               .gameState = state_,
                                               .turnTime = Game::kTurnSeconds,
                                               .playerCount = Size(),
                                               .dices = wire::List<int32_t>::Empty(),
                                               .spectators = Audience()});
}

// Taken off the list first, so that they get only their own answer and not the news for the
// others.
void Room::StopWatching(Guest& guest, wire::TournamentState state) {
  std::erase(watchers_, &guest);
  guest.watched = nullptr;
  Tell("RSB", wire::SpectatorRemove{SpectatorOf(guest)});
  guest.SendFirst("RSA",
                  wire::RemoveSpectatorAck{
                      .matchType = game_.matchType, .tournamentState = state, .selfRemove = true});
}

// The index -1 says that no seat is speaking. Tell can leave out a seat but not a watcher, so the
// loops are written out here.
void Room::CheerFrom(const Guest& watcher, const wire::Emoji& emoji) {
  wire::Emoji cheer{
      .activeIndex = -1, .emoji = emoji.emoji, .spectatorId = watcher.player.user.userId};
  for (const auto& seat : seats_) {
    if (seat && seat->guest) seat->guest->Send("EM", cheer);
  }
  for (Guest* guest : watchers_) {
    if (guest != &watcher) guest->Send("EM", cheer);
  }
}

// --- Waiting for players ---

void Room::Arrived(int seat) {
  // Set before Wait, which counts the pause of a private table from this moment.
  came_ = clock_.Now();
  for (const auto& other : seats_) {
    if (other && other->guest && other->player.index != seat) {
      other->guest->Send("PA", Describe(seat, *other->guest));
    }
  }
  Wait();
}

// For more players, then for the start. Private tables wait for the people who have their code, and
// no table goes on while nobody is here.
void Room::Wait() {
  // Works everything out from the seats as they are now, so it can be called after any change, and
  // as often as needed.
  bool isPrivate = game_.gameMode == GameMode::Private;
  bool isFull = FreeSeat() == -1;
  bool isAlone = game_.gameMode == GameMode::Teamup && Seated() == 1;
  bool hasBots = std::ranges::any_of(seats_, [](const auto& seat) { return seat && !seat->guest; });
  // When too few are left to play, the call to start lapses and has to be made again.
  isCalled_ = isCalled_ && Seated() >= 2;
  bool isForFriends = isPrivate && !isFull && !isCalled_;
  if (isForFriends || isAlone) next_.Cancel();
  if (isForFriends) return;
  bool isEvent = !game_.lbEventId.empty();
  // If the last player came at second 10 and the start is called at 11, a private table waits 2
  // more seconds; called at 20, it begins at once. Otherwise the first case that fits decides, so
  // a full table never waits for an invitation or a bot.
  double pause = isPrivate ? std::max(came_ + kStakeShown - clock_.Now(), isFull ? kWithoutBets : 0)
                 : isFull && isEvent ? kWithoutBets
                 : isFull            ? kMatched
                 : isAlone           ? kInviteSeconds
                 : hasBots           ? Chance().Float(0.5f, 1.5f)
                                     : kFirstBot;
  // Whether the table is ready is fixed now and not when the time is up, so a change of seats must
  // call Wait again. With nobody connected the step is dropped, until Welcome or Return brings it
  // back.
  next_.Set(pause, [this, isReady = isFull || isPrivate] {
    if (!IsAnybodyHere()) return next_.Cancel();
    isReady ? Begin() : Fill();
  });
}

// Adds one bot at a time: Arrived calls Wait, which sets the pause before the next. The pointer
// keeps the other team's room alive while Adopt empties it.
void Room::Fill() {
  if (std::shared_ptr<Room> team = server_.tables.FindOpponents(*this)) return Adopt(*team);
  int index = FreeSeat();
  wire::PlayerStat bot = MakeBot(seats_);
  Place(index, {.player = SeatOf(bot), .stat = bot});
  Arrived(index);
}

// This team holds 0 and 2, so the other gets 1 and 3. Whole seats move, with their undo prices and
// free undos, and the old table is left empty. Its id is kept because the newcomers may still use
// it.
void Room::Adopt(Room& other) {
  adopted_ = other.game_.roomId;
  for (int from : {0, 2}) {
    int seat = FreeSeat();
    Place(seat, *std::exchange(other.seats_[from], std::nullopt));
    Arrived(seat);
  }
  // Only now they see everybody.
  for (int seat : {1, 3}) Restore(*GuestAt(seat));
}

// Somebody left before the game began.
void Room::Free(int seat) {
  // Sent while the guest still sits here, so they get it too. No coins go back, as Begin is what
  // takes the stake.
  Tell("QGA", wire::GameQuit{.index = seat});
  Guest& guest = *seats_[seat]->guest;
  guest.room = nullptr;
  guest.leftTable = game_.roomId;
  left_ = clock_.Now();
  seats_[seat].reset();
  Wait();
}

// True even when nothing happens: the message is accepted, just without effect.
bool Room::Start(int) {
  if (state_ == GameState::Matching && game_.gameMode == GameMode::Private && Seated() >= 2 &&
      !game_.IsTeamup()) {
    // Must be set before Wait, which would otherwise cancel the step and go on waiting for
    // friends.
    isCalled_ = true;
    if (HasSpace()) Wait();  // a full table starts by itself
  }
  return true;
}

// Too late when the game has begun.
bool Room::Cancel(int seat, const wire::GameCancel&) {
  if (state_ == GameState::Matching) Free(seat);
  return true;
}

}  // namespace server
