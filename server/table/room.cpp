#include "server/table/room.h"

#include <algorithm>

#include "server/built_in.h"
#include "server/chance.h"
#include "server/server.h"
#include "server/table/people.h"
#include "server/table/results.h"
#include "wire/economy/reward_config.h"

namespace server {
namespace {

using wire::GameMode;
using wire::GameState;
using wire::PlayerType;

// The first two sit opposite each other.
constexpr int kSeatOrder[] = {0, 2, 1, 3};
constexpr int kUndoGems[] = {5, 10, 20};

// People have a moment to come before bots do.
constexpr float kFirstBot = 3;
constexpr float kPartnerBot = 30;
// Everybody sees who has come, and the bets fly into the pool.
constexpr double kMatched = 4.5;
constexpr double kPrivateStart = 1;

}  // namespace

Room::Room(Server& server, Clock& clock, const rules::GameConfiguration& game)
    : server_(server), clock_(clock), game_(game), timers_(clock) {}

// --- Who is there ---

int Room::Seated() const {
  return static_cast<int>(
      std::ranges::count_if(seats_, [](const auto& seat) { return seat.has_value(); }));
}

int Room::FreeSeat() const {
  if (Seated() >= Size()) return -1;
  return *std::ranges::find_if(kSeatOrder, [&](int seat) { return !seats_[seat]; });
}

bool Room::IsDeserted() const {
  return std::ranges::none_of(seats_, [](const auto& seat) { return seat && seat->guest; });
}

wire::PlayerInfo Room::Describe(int seat, const Guest& viewer) const {
  wire::PlayerInfo info = seats_[seat]->player;
  bool isOwn = seats_[seat]->guest == &viewer;
  if (play_) {
    info = play_->Describe(info);
    if (isOwn && !play_->IsAutomatic(seat)) info.dices = play_->Dealt(seat);
  }
  info.playerType = !isOwn                              ? PlayerType::Remote
                    : play_ && play_->IsAutomatic(seat) ? PlayerType::SelfBot
                                                        : PlayerType::Self;
  return info;
}

wire::List<wire::Box<wire::PlayerInfo>> Room::DescribeAll(const Guest& viewer) const {
  auto players = wire::List<wire::Box<wire::PlayerInfo>>::Empty();
  for (int seat : kSeatOrder) {
    if (seats_[seat]) players.push_back(Describe(seat, viewer));
  }
  return players;
}

void Room::Join(Guest& guest, const wire::RoomJoin& wanted) {
  guest.room = shared_from_this();
  guest.seat = FreeSeat();
  const wire::UserPayload& user = guest.player.user;
  Seat& seat = seats_[guest.seat].emplace();
  seat.guest = &guest;
  seat.player = SeatOf(user);
  seat.player.index = guest.seat;
  seat.player.clientVersion = guest.ClientVersion();
  seat.freeUndo = wanted.undoAdWatched && user.freeUndoCount > 0;
  if (seat.freeUndo) --guest.player.user.freeUndoCount;
  Welcome(guest);
  Arrived(guest.seat);
}

void Room::Welcome(Guest& guest) {
  const wire::UserPayload& user = guest.player.user;
  const Seat& seat = *seats_[guest.seat];
  guest.SendFirst("RJA", wire::RoomJoinAck{.coins = user.coins,
                                           .gems = user.gems,
                                           .roomCost = game_.roomCost,
                                           .roomId = game_.roomId,
                                           .players = DescribeAll(guest),
                                           .gameMode = game_.gameMode,
                                           .gameType = game_.gameType,
                                           .roomType = game_.roomType,
                                           .winType = game_.winType,
                                           .lbEventId = game_.lbEventId,
                                           .teamUp = game_.teamup,
                                           .nextUndoCost = UndoCost(seat),
                                           .maxUndoCost = Game::kUndos,
                                           .bigBetId = game_.bigBetId,
                                           .freeUndoAvailable = seat.freeUndo,
                                           .freeUndoAdWatched = seat.freeUndo});
}

void Room::Restore(Guest& guest) {
  const wire::UserPayload& user = guest.player.user;
  const Seat& seat = *seats_[guest.seat];
  bool isOver = state_ == GameState::Over;
  wire::RoomCheckAck ack{.coins = user.coins,
                         .gems = user.gems,
                         .roomCost = game_.roomCost,
                         .roomId = game_.roomId,
                         .players = DescribeAll(guest),
                         .gameMode = game_.gameMode,
                         .gameType = game_.gameType,
                         .roomType = game_.roomType,
                         .winType = game_.winType,
                         .activeIndex = play_ ? play_->ActiveSeat() : 0,
                         .timeLeft = state_ == GameState::Active ? play_->TimeLeft() : 0,
                         .gameState = state_,
                         .turnTime = Game::kTurnSeconds,
                         .playerCount = Size(),
                         .nextUndoCost = UndoCost(seat),
                         .maxUndoCost = Game::kUndos,
                         .teamUp = game_.teamup,
                         .lbEventId = game_.lbEventId,
                         .bigBetId = game_.bigBetId,
                         .freeUndoAvailable = seat.freeUndo,
                         .freeUndoAdWatched = seat.freeUndo};
  // The client adds what was won.
  if (isOver) {
    ack.gameEnd = seat.result;
    ack.coins -= game_.WinAmount(seat.result.ranks[guest.seat]);
  }
  guest.SendFirst("RCA", ack);
}

void Room::Return(Guest& guest) {
  if (state_ == GameState::Active) play_->SetAutomatic(guest.seat, false);
  Restore(guest);
}

// --- Waiting for players ---

void Room::Arrived(int seat) {
  for (const auto& other : seats_) {
    if (other && other->guest && other->player.index != seat) {
      other->guest->Send("PA", Describe(seat, *other->guest));
    }
  }
  if (FreeSeat() != -1) return FillSoon();
  timers_.After(game_.gameMode == GameMode::Private ? kPrivateStart : kMatched, [this] {
    if (state_ == GameState::Matching && FreeSeat() == -1) Begin();
  });
}

// Private tables wait for the people who have their code.
void Room::FillSoon() {
  if (game_.gameMode == GameMode::Private) return;
  bool isAlone = game_.gameMode == GameMode::Teamup && Seated() == 1;
  bool hasBots = std::ranges::any_of(seats_, [](const auto& seat) { return seat && !seat->guest; });
  float pause = isAlone ? kPartnerBot : hasBots ? Chance().Float(0.5f, 1.5f) : kFirstBot;
  timers_.After(pause, [this, arrivals = ++arrivals_] {
    if (arrivals == arrivals_ && HasSpace() && !IsDeserted()) AddBot();
  });
}

void Room::AddBot() {
  int index = FreeSeat();
  wire::PlayerStat bot = MakeBot();
  seats_[index] = Seat{.player = SeatOf(bot), .stat = bot};
  seats_[index]->player.index = index;
  Arrived(index);
}

// Somebody left before the game began.
void Room::Free(int seat) {
  Tell("QGA", wire::GameQuit{.index = seat});
  seats_[seat]->guest->room = nullptr;
  seats_[seat].reset();
  FillSoon();
}

bool Room::Start(int) {
  if (state_ == GameState::Matching && game_.gameMode == GameMode::Private && Seated() >= 2 &&
      !game_.IsTeamup()) {
    Begin();
  }
  return true;
}

// Too late when the game has begun.
bool Room::Cancel(int seat, const wire::GameCancel&) {
  if (state_ == GameState::Matching) Free(seat);
  return true;
}

void Room::Begin() {
  game_.playerCount = Seated();
  std::vector<wire::PlayerInfo> players;
  for (auto& seat : seats_) {
    if (!seat) continue;
    players.push_back(seat->player);
    players.back().playerType = seat->guest ? PlayerType::Remote : PlayerType::Bot;
    if (seat->guest) seat->guest->player.user.coins -= game_.roomCost;
  }
  play_ = std::make_unique<Game>(clock_, static_cast<GameAudience&>(*this), game_, players);
  play_->Start();
}

// --- The game ---

void Room::OnTurn(int active, const wire::List<int32_t>& dealt) {
  bool begins = std::exchange(state_, GameState::Active) == GameState::Matching;
  for (const auto& seat : seats_) {
    if (!seat || !seat->guest) continue;
    auto dices = seat->player.index == active ? dealt : wire::List<int32_t>::Empty();
    if (begins) {
      seat->guest->Send("GS", wire::GameStart{.gameState = GameState::Active,
                                              .turnTime = Game::kTurnSeconds,
                                              .activeIndex = active,
                                              .roomId = game_.roomId,
                                              .playerCount = Size(),
                                              .dices = dices});
    } else {
      seat->guest->Send(
          "TS",
          wire::TurnSwitch{.activeIndex = active, .dices = dices, .nextUndoCost = UndoCost(*seat)});
    }
  }
}

// Who rolled by hand has seen it already.
void Room::OnRoll(int seat, const wire::List<int32_t>& values) {
  wire::ExtraDiceRoll roll{
      .activeIndex = seat, .numDices = static_cast<int>(values.size()), .dices = values};
  Tell("ED", roll, play_->IsAutomatic(seat) ? -1 : seat);
}

void Room::OnMove(const wire::TokenMove& move) {
  Tell("TM", move, play_->IsAutomatic(move.activeIndex) ? -1 : move.activeIndex);
}

void Room::OnTimeUp(int seat) {
  seats_[seat]->guest->Send("CB", wire::ConvertBot{.activeIndex = seat});
}

void Room::OnEnd() {
  state_ = GameState::Over;
  wire::List<int32_t> ranks = play_->Ranks();
  for (auto& seat : seats_) {
    if (!seat || !seat->guest) continue;
    int index = seat->player.index;
    seat->result = Reward(seat->guest->player, game_, play_->ScoreOf(index));
    seat->result.ranks = ranks;
    seat->guest->Send("GE", seat->result);
  }
}

bool Room::Roll(int seat, const wire::DiceRoll& roll) {
  return play_ && roll.activeIndex == seat && !play_->IsAutomatic(seat) &&
         play_->Roll(seat, roll.numDices);
}

bool Room::FetchDice(int seat, const wire::FetchDice& fetch) {
  if (!play_ || fetch.activeIndex != seat || play_->IsAutomatic(seat)) return false;
  auto dices = play_->Deal(seat, fetch.numDices);
  if (!dices) return false;
  seats_[seat]->guest->Send(
      "FDA", wire::FetchDiceAck{.activeIndex = seat, .numDices = fetch.numDices, .dices = *dices});
  return true;
}

bool Room::Move(int seat, const wire::TokenMove& move) {
  return play_ && move.activeIndex == seat && !play_->IsAutomatic(seat) && play_->Move(move);
}

// --- Taking rolls back ---

int Room::UndoCost(const Seat& seat) const {
  return seat.freeUndo ? 0 : kUndoGems[std::min<size_t>(seat.undos, std::size(kUndoGems) - 1)];
}

bool Room::Undo(int index, const wire::DiceUndo& undo) {
  Seat& seat = *seats_[index];
  int64_t& gems = seat.guest->player.user.gems;
  int cost = UndoCost(seat);
  if (!play_ || undo.activeIndex != index || play_->IsAutomatic(index) || gems < cost) return false;
  auto ack = play_->TakeBack(index, undo.numDices);
  if (!ack) return false;
  gems -= cost;
  ++seat.undos;
  seat.freeUndo = false;
  ack->nextUndoCost = UndoCost(seat);
  seat.guest->Send("UNA", *ack);
  if (!ack->canNextUndo) play_->Roll(index, undo.numDices);
  return true;
}

bool Room::WatchedUndoAd(int index, const wire::FreeUndoAdWatched& ad) {
  Seat& seat = *seats_[index];
  int32_t& left = seat.guest->player.user.freeUndoCount;
  bool granted = ad.adWatched && !seat.freeUndo && left > 0;
  if (granted) {
    --left;
    seat.freeUndo = true;
  }
  seat.guest->Send("UAWK", wire::FreeUndoAdWatched{.adWatched = granted});
  return true;
}

// --- Leaving and coming back ---

bool Room::Quit(int seat, const wire::GameQuit& quit) {
  if (quit.index != seat) return false;
  Leave(seat, quit.forceQuit);
  return true;
}

void Room::Leave(int index, bool forced) {
  if (state_ == GameState::Matching) return Free(index);
  Seat& seat = *seats_[index];
  Guest& guest = *std::exchange(seat.guest, nullptr);
  guest.room = nullptr;
  if (state_ == GameState::Over) return;

  // A partner is not left alone: the server plays on for them.
  if (game_.IsTeamup()) {
    play_->SetAutomatic(index, true);
  } else if (play_->IsPlaying(index)) {
    Tell("QGA", wire::GameQuit{.index = index});
    play_->Leave(index);
  }
  Score score = play_->ScoreOf(index);
  if (play_->IsPlaying(index)) score.rank = 0;
  wire::GameEnd result = Reward(guest.player, game_, score);
  wire::GameQuit quit{.index = index,
                      .xp = result.xp,
                      .killCount = result.killCount,
                      .goalCount = result.goalCount,
                      .killBoosterLeft = result.killBoosterLeft,
                      .goalBoosterLeft = result.goalBoosterLeft,
                      .quest1Progress = result.quest1Progress,
                      .quest2Progress = result.quest2Progress,
                      .forceQuit = forced};
  if (state_ == GameState::Over && !forced) {
    result.ranks = play_->Ranks();
    quit.gameEnd = result;
  }
  guest.Send("QGA", quit);
}

bool Room::TakeSeatBack(int seat) {
  if (state_ != GameState::Active) return false;
  play_->SetAutomatic(seat, false);
  bool isActive = play_->ActiveSeat() == seat;
  seats_[seat]->guest->Send(
      "CH", wire::ConvertHuman{.activeIndex = seat, .timeLeft = isActive ? play_->TimeLeft() : 0});
  return true;
}

// --- Talk ---

bool Room::Chat(int seat, const wire::Chat& chat) {
  wire::Chat line = chat;
  line.activeIndex = seat;
  if (chat.targetIndex == -1) {
    Tell("CM", line, seat);
  } else if (Guest* target = GuestAt(chat.targetIndex)) {
    target->Send("CM", line);
  }
  return true;
}

bool Room::Emoji(int seat, const wire::Emoji& emoji) {
  Tell("EM", wire::Emoji{.activeIndex = seat, .emoji = emoji.emoji}, seat);
  return true;
}

// Paid for each seat that receives one.
bool Room::Gift(int index, const wire::GiftPayload& gift) {
  static const auto gifts = BuiltIn<wire::GiftConfig>("Config/gift_config").gifts;
  const auto* known = gifts.Get(gift.giftId);
  auto receives = [&](int seat) {
    return seat != index && seat >= 0 && seat < std::ssize(seats_) && seats_[seat] &&
           (!play_ || play_->Describe(seats_[seat]->player).playerState != wire::PlayerState::Left);
  };
  int count = 0;
  for (int seat : kSeatOrder) count += receives(seat);
  if (!gift.sendAll) count = receives(gift.receiver);
  if (!known || count == 0) return true;

  wire::UserPayload& user = seats_[index]->guest->player.user;
  int64_t& balance = (*known)->costType == 1 ? user.coins : user.gems;
  int64_t price = int64_t{(*known)->cost} * count;
  if (balance < price) return true;
  balance -= price;
  AdvanceQuests(user, "gift", 1);
  wire::GiftPayload thrown = gift;
  thrown.sender = index;
  Tell("GM", thrown, index);
  return true;
}

bool Room::ShowPlayer(int seat, const wire::GetPlayerStat& wanted) {
  if (wanted.index < 0 || wanted.index >= std::ssize(seats_) || !seats_[wanted.index]) return true;
  const Seat& shown = *seats_[wanted.index];
  wire::PlayerStat stat = shown.guest ? StatOf(shown.guest->player.user) : shown.stat;
  stat.index = wanted.index;
  seats_[seat]->guest->Send("PS", stat);
  return true;
}

Guest* Room::GuestAt(int seat) const {
  return seat >= 0 && seat < std::ssize(seats_) && seats_[seat] ? seats_[seat]->guest : nullptr;
}

}  // namespace server
