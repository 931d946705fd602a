/*
 * Starts the game of a room, passes on what happens in it and settles the results. Begin makes
 * play_, which then reports through OnTurn, OnRoll, OnMove, OnTimeUp and OnEnd; most of these turn
 * into messages for the table. Requests from guests go the other way: they are checked against the
 * seat and handed to play_. state_ goes from Matching to Active with the first turn and to Over in
 * OnEnd, and Leave acts differently in each. For a room with an owner, stakes and final messages
 * are not handled here.
 */
#include <algorithm>
#include <cmath>

#include "server/presence.h"
#include "server/server.h"
#include "server/special_events.h"
#include "server/table/people.h"
#include "server/table/room.h"
#include "wire/competitions/special_event.h"

// The game at a table, as its players hear of it.
namespace server {

using wire::GameState;
using wire::PlayerType;

// When FreeUnpaid answers true, this attempt is over and no game is made.
void Room::Begin() {
  auto free = [this](int seat) { Free(seat); };
  // A private table that was called to start thus waits its three seconds again.
  auto wait = [this] {
    came_ = clock_.Now();  // or a private table would try again at once
    Wait();
  };
  if (!owner_ && FreeUnpaid(seats_, game_.roomCost, next_, free, wait)) return;
  // A private table for four may begin with three. From here on Size() is 3, so no seat counts as
  // free any more.
  game_.playerCount = Seated();
  std::vector<wire::PlayerInfo> players;
  for (auto& seat : seats_) {
    if (!seat) continue;
    players.push_back(seat->player);
    // The game has to know who is a bot. This is set in the copy only; what clients see comes from
    // Describe.
    players.back().playerType = seat->guest ? PlayerType::Remote : PlayerType::Bot;
    if (seat->guest && !owner_) TakeStake(seat->guest->player, game_.roomCost);
  }
  // Room inherits GameAudience privately, so the cast must be made here: make_unique could not do
  // it. Start comes separately, because the callbacks use play_, which has to be set by then.
  play_ = std::make_unique<Game>(clock_, static_cast<GameAudience&>(*this), game_, players);
  play_->Start();
  for (auto& seat : seats_) {
    if (seat && seat->guest) ShowPresence(server_, seat->guest->player);
  }
}

// --- What the game tells ---

void Room::OnTurn(int active, const wire::List<int32_t>& dealt) {
  // Only the player whose turn it is sees the dealt dice; everybody else, watchers included, gets
  // an empty list.
  auto dices = [&](int seat) { return seat == active ? dealt : wire::List<int32_t>::Empty(); };
  // The first turn is what makes the game active, and it is announced as the start instead of as a
  // switch.
  if (std::exchange(state_, GameState::Active) == GameState::Matching) {
    return Tell("GS", [&](int seat) {
      return wire::GameStart{.gameState = GameState::Active,
                             .turnTime = Game::kTurnSeconds,
                             .activeIndex = active,
                             .roomId = game_.roomId,
                             .playerCount = Size(),
                             .dices = dices(seat)};
    });
  }
  // Watchers have the seat -1, which must not be looked up in seats_.
  Tell("TS", [&](int seat) {
    return wire::TurnSwitch{.activeIndex = active,
                            .dices = dices(seat),
                            .nextUndoCost = seat == -1 ? 0 : UndoCost(*seats_[seat])};
  });
}

// Whoever rolled by hand has seen it already.
void Room::OnRoll(int seat, const wire::List<int32_t>& values) {
  // When the server plays for the seat, its guest has not seen the roll, so -1 leaves nobody out.
  wire::ExtraDiceRoll roll{
      .activeIndex = seat, .numDices = static_cast<int>(values.size()), .dices = values};
  Tell("ED", roll, play_->IsAutomatic(seat) ? -1 : seat);
}

void Room::OnMove(const wire::TokenMove& move) {
  Tell("TM", move, play_->IsAutomatic(move.activeIndex) ? -1 : move.activeIndex);
}

void Room::OnTimeUp(int seat) { GuestAt(seat)->Send("CB", wire::ConvertBot{.activeIndex = seat}); }

// Captures are worth ammunition for the special event.
void Room::GiveAmmo() {
  // Five captures count as three.
  constexpr int kMost = 3;
  wire::Text event = OpenSpecialEvent(clock_);
  bool counts = game_.gameType == wire::GameType::Ludo && game_.gameMode != wire::GameMode::Private;
  if (event.empty() || !counts) return;
  // One entry for each seat, so that a player's index fits even when fewer play. Bots are listed
  // too, but only guests have an account to credit.
  wire::SpecialEventAmmo won{.ammo = {{}, {}, {}, {}}};
  for (const auto& seat : seats_) {
    if (!seat) continue;
    int index = seat->player.index;
    int count = std::min(play_->ScoreOf(index).kills, kMost);
    won.ammo[index] = {{event, count}};
    if (seat->guest) seat->guest->player.user.specialEventData[event].Make().secondaryAmmo += count;
  }
  Tell("SAM", won);
}

// The state changes first, because Settle looks at it to see who was left alone. Two rounds are
// needed: each result knows only its own points until all are settled, and then everybody gets the
// full lists.
void Room::OnEnd() {
  state_ = GameState::Over;
  GiveAmmo();
  wire::GameEnd all{.ranks = play_->Ranks(), .lbPoints = {0, 0, 0, 0}, .clubPoints = {0, 0, 0, 0}};
  for (auto& seat : seats_) {
    if (!seat) continue;
    int index = seat->player.index;
    Settle(*seat);
    // A result from Settle has one entry, whatever the seat: the points of seat 2 are at 0 there
    // and go to 2 here.
    all.lbPoints[index] = seat->result.lbPoints[0];
    all.clubPoints[index] = seat->result.selfClubPoints;
  }
  for (auto& seat : seats_) {
    if (!seat) continue;
    seat->result.ranks = all.ranks;
    seat->result.lbPoints = all.lbPoints;
    seat->result.clubPoints = all.clubPoints;
    if (seat->guest && !owner_) seat->guest->Send("GE", seat->result);
  }
  if (!owner_) return TellClubs();
  // The audience is let go only after the owner has dealt with the end of the room.
  owner_->OnRoomEnd(*this);
  for (Guest* guest : watchers_) guest->watched = nullptr;
  watchers_.clear();
}

// --- What people do ---

bool Room::Roll(int seat, const wire::DiceRoll& roll) {
  // A guest can roll only for their own seat, and not while the server plays for it. The order
  // matters: play_ is empty before the game.
  return play_ && roll.activeIndex == seat && !play_->IsAutomatic(seat) &&
         play_->Roll(seat, roll.numDices);
}

bool Room::FetchDice(int seat, const wire::FetchDice& fetch) {
  if (!play_ || fetch.activeIndex != seat || play_->IsAutomatic(seat)) return false;
  auto dices = play_->Deal(seat, fetch.numDices);
  if (!dices) return false;
  GuestAt(seat)->Send(
      "FDA", wire::FetchDiceAck{.activeIndex = seat, .numDices = fetch.numDices, .dices = *dices});
  return true;
}

bool Room::Move(int seat, const wire::TokenMove& move) {
  return play_ && move.activeIndex == seat && !play_->IsAutomatic(seat) && play_->Move(move);
}

// --- Taking rolls back ---

int Room::UndoCost(const Seat& seat) const {
  // The price goes by the undos already made: 5, 10, then 20 for each further one. A factor of 0.5
  // makes 2.5 of the first, which rounds to 3.
  if (seat.freeUndo) return 0;
  int gems = kUndoGems[std::min<size_t>(seat.undos, std::size(kUndoGems) - 1)];
  return static_cast<int>(std::lround(seat.undoCost * static_cast<float>(gems)));
}

// The price is worked out before the undo is counted, and paid only once the game has taken the
// roll back, so a refusal costs nothing.
bool Room::Undo(int index, const wire::DiceUndo& undo) {
  Seat& seat = *seats_[index];
  int64_t& gems = seat.guest->player.user.gems;
  int cost = UndoCost(seat);
  if (!play_ || undo.activeIndex != index || play_->IsAutomatic(index) || gems < cost) return false;
  auto ack = play_->TakeBack(index, undo.numDices, seat.maxUndos);
  if (!ack) return false;
  gems -= cost;
  seat.guest->player.user.undoNotUsed = false;
  // A free undo counts as well: after one at the start, the next costs 10 and not 5, before the
  // factor.
  ++seat.undos;
  seat.freeUndo = false;
  ack->nextUndoCost = UndoCost(seat);
  seat.guest->Send("UNA", *ack);
  // With no further undo to decide on, the roll is played at once. The answer goes out before it,
  // so the client hears of both in order.
  if (!ack->canNextUndo) play_->Roll(index, undo.numDices);
  return true;
}

// Refusals are answered too, with adWatched false. What is granted makes the next undo free, and a
// second film at this table earns nothing.
bool Room::WatchedUndoAd(int index, const wire::FreeUndoAdWatched& ad) {
  Seat& seat = *seats_[index];
  int32_t& left = seat.guest->player.user.freeUndoCount;
  bool isGranted = ad.adWatched && !seat.undoAdWatched && left > 0;
  if (isGranted) {
    --left;
    seat.undoAdWatched = seat.freeUndo = true;
  }
  seat.guest->Send("UAWK", wire::FreeUndoAdWatched{.adWatched = isGranted});
  return true;
}

// --- Leaving and coming back ---

bool Room::Quit(int seat, const wire::GameQuit& quit) {
  if (quit.index != seat) return false;
  Leave(seat, quit.forceQuit);
  return true;
}

// A partner is not left alone: the server plays on for somebody who leaves a team.
void Room::Leave(int index, bool forced) {
  // Before the game the seat becomes empty; later it stays, without its guest, so that the results
  // keep their places.
  if (state_ == GameState::Matching) return Free(index);
  Seat& seat = *seats_[index];
  Guest& guest = *seat.guest;
  guest.room = nullptr;
  seat.stat = StatOf(guest.player.user);
  if (state_ == GameState::Over) {
    seat.guest = nullptr;
    return;
  }
  // Asked before play_->Leave, which can change the answer.
  bool isThrough = !play_->IsPlaying(index);
  if (!isThrough) {
    if (game_.IsTeamup()) {
      play_->SetAutomatic(index, true);
    } else {
      // The one who leaves gets a fuller message at the end.
      Tell("QGA", wire::GameQuit{.index = index}, index);
    }
  }
  // Must come while the seat still has its guest, as only guests are rewarded.
  Settle(seat);
  seat.result.ranks = play_->Ranks();
  seat.guest = nullptr;
  // This can end the game and run OnEnd before it returns. The guest is already gone from the seat
  // by then, so they are not rewarded twice and get no GE.
  if (!game_.IsTeamup()) play_->Leave(index);

  const wire::GameEnd& result = seat.result;
  wire::GameQuit quit{.index = index,
                      .xp = result.xp,
                      .killCount = result.killCount,
                      .goalCount = result.goalCount,
                      .killBoosterLeft = result.killBoosterLeft,
                      .goalBoosterLeft = result.goalBoosterLeft,
                      .quest1Progress = result.quest1Progress,
                      .quest2Progress = result.quest2Progress,
                      .forceQuit = forced};
  // If leaving ended the game, OnEnd has completed the ranks and points in this result, and it
  // travels with the goodbye.
  if (state_ == GameState::Over && !forced && !owner_) quit.gameEnd = result;
  if (owner_) return owner_->OnLeave(guest, isThrough ? &result : nullptr, quit);
  guest.Send("QGA", quit);
}

// The time left is theirs only when it is their turn; otherwise it is 0.
bool Room::TakeSeatBack(int seat) {
  if (state_ != GameState::Active) return false;
  play_->SetAutomatic(seat, false);
  bool isActive = play_->ActiveSeat() == seat;
  GuestAt(seat)->Send(
      "CH", wire::ConvertHuman{.activeIndex = seat, .timeLeft = isActive ? play_->TimeLeft() : 0});
  return true;
}

// --- Results ---

// Somebody who leaves has no rank, unless they had reached one.
void Room::Settle(Seat& seat) {
  // Bots only get event points, for the list that all see. Somebody who left has theirs from the
  // moment of leaving, and these are kept.
  Score score = play_->ScoreOf(seat.player.index);
  if (seat.guest) {
    seat.result = Reward(clock_, seat.guest->player, game_, score);
    // Somebody wins without having come home when nobody else is left.
    bool isLeftAlone = state_ == GameState::Over && score.rank == 1 &&
                       play_->IsPlaying(seat.player.index) && !game_.IsTeamup();
    if (isLeftAlone) seat.result.gameEndMessage = Size() == 2 ? "OPPONENT_LEFT" : "PLAYER_LEFT";
  } else if (seat.result.lbPoints.empty()) {
    seat.result.lbPoints = {EventPoints(game_, score)};
  }
}

}  // namespace server
