/*
 * Runs one board game on the server: it deals dice, passes and times turns, and tells its audience
 * what happened. The rules engine moves the tokens; the game serves as its board and notes in
 * moved_ which token moved, and in shownUntil_ how long devices show it. Roll and Move lead to
 * GoOn, which reports such moves to the engine and then ends the game, passes the turn on or waits
 * through AwaitActive. Timers set there remember their step and do nothing once step_ has changed.
 */
#include "server/table/game.h"

#include <algorithm>

#include "rules/game_ai.h"
#include "server/chance.h"

namespace server {
namespace {

using wire::PlayerState;
using wire::PlayerType;

constexpr int kDealtDices = 6;
constexpr int kUndosPerRoll = 2;

// How long the devices show things.
constexpr double kRollShown = 1;
constexpr double kStepShown = 0.15;
constexpr double kCaptureShown = 1.25;
constexpr double kRideShown = 1;
constexpr double kLastPawnShown = 1.5;
// What a message may take on its way.
constexpr double kGrace = 2;

}  // namespace

Game::Game(Clock& clock, GameAudience& audience, const rules::GameConfiguration& configuration,
           const std::vector<wire::PlayerInfo>& players)
    : timers_(clock), audience_(audience) {
  gameConfiguration = std::make_shared<rules::GameConfiguration>(configuration);
  gameConfiguration->isRemoteGame = true;
  gameConfiguration->matchType = wire::MatchType::None;
  gameConfiguration->teamup = configuration.IsTeamup();
  gameConfiguration->playerCount = static_cast<int>(players.size());
  gameBoard = this;
  snakeBoard = this;
  gameEngine = rules::MakeGameEngine(*this);
  gameAI = rules::MakeGameAI(*this);
  gameData = std::make_unique<rules::GameData>(static_cast<TableContext&>(*this));
  // AddPlayer is given the goal by the engine, so the engine has to exist by now.
  for (const wire::PlayerInfo& player : players) {
    gameData->AddPlayer(player, configuration.gameType, gameEngine->GetGoalEnd());
  }
}

// --- Turns ---

void Game::Start() {
  gameState = wire::GameState::Active;
  gameData->turnTime = kTurnSeconds;
  gameEngine->Initialize();
  const auto& players = gameData->GetPlayers();
  BeginTurn(players[Random(0, static_cast<int>(players.size()) - 1)]->index);
}

void Game::BeginTurn(int seat) {
  auto dealt = wire::List<int32_t>::Empty();
  // A bot gets no dice in advance; Roll draws them when it comes to roll.
  if (!IsAutomatic(seat)) dealt = Draw(*gameData->GetPlayer(seat));
  gameData->SwitchTurn({.activeIndex = seat, .dices = dealt});
  audience_.OnTurn(seat, dealt);
  AwaitActive();
}

// What the active seat has to do next.
Game::Awaited Game::Next() const {
  rules::PlayerData& player = *gameData->GetActivePlayer();
  if (player.IsGameOver()) return Awaited::Nothing;
  if (player.GetState(true) == PlayerState::DiceRoll) return Awaited::Roll;
  if (gameEngine->HasMoves(player)) return Awaited::Move;
  // An extra roll that is owed waits until no move is left, hence its place after HasMoves.
  bool owed = player.rewardState == wire::RewardState::DiceRollImmediate ||
              player.rewardState == wire::RewardState::DiceRollTurnEnd;
  return owed ? Awaited::Roll : Awaited::Nothing;
}

// After anything that the active seat did.
void Game::GoOn() {
  // If TokenMoved moves another token, moved_ is set anew. Emptying it before the call keeps that
  // move from being lost, and the loop goes on until nothing more has moved.
  while (auto moved = std::exchange(moved_, std::nullopt)) {
    gameEngine->TokenMoved(moved->seat, moved->token);
  }
  if (gameData->IsGameOver()) return End();
  if (Next() == Awaited::Nothing) return PassOn();
  AwaitActive();
}

// Everybody has the time of a turn for each roll and the moves that follow. The clocks on the
// devices stand still while something is shown. A bot chooses its moves by itself.
void Game::AwaitActive() {
  int seat = ActiveSeat(), step = ++step_;
  double now = timers_.Now(), shown = std::max(shownUntil_ - now, 0.0);
  // A roll gets the full time of a turn. For a move the old time runs on, with what is still being
  // shown added: 8 seconds left and 1 second shown make 9.
  turnEnds_ = shown + (Next() == Awaited::Roll ? now + kTurnSeconds : std::max(turnEnds_, now));
  // The grace is not part of turnEnds_, so TimeLeft does not count it. The step check keeps a
  // timer set for an earlier state from ending the present turn.
  timers_.After(turnEnds_ + kGrace - timers_.Now(), [this, step] {
    if (step == step_) TimeUp();
  });
  if (!IsAutomatic(seat) || Next() != Awaited::Roll) return;
  RunAfterTime(RandomSeconds(0.7f, 1.8f), [this, seat, step] {
    if (step == step_) Roll(seat, gameConfiguration->GetNumDices());
  });
}

void Game::TimeUp() {
  int seat = ActiveSeat();
  if (!IsAutomatic(seat)) {
    // The seat stays with a bot beyond this turn, until SetAutomatic hands it back.
    gameData->GetActivePlayer()->playerType = PlayerType::Bot;
    audience_.OnTimeUp(seat);
  }
  PassOn();
}

void Game::PassOn() {
  int seat = ActiveSeat();
  do {
    // Starts again at seat 0 after the last one and skips empty seats and players who are through.
    // Somebody must still be playing, or the loop would not end; GoOn and Leave check IsGameOver
    // first.
    seat = (seat + 1) % rules::GameData::Seats;
  } while (!IsPlaying(seat));
  BeginTurn(seat);
}

void Game::End() {
  // Makes the timers set in AwaitActive stale, so that no time-up or bot roll follows the end.
  ++step_;
  gameState = wire::GameState::Over;
  for (const auto& player : gameData->GetPlayers()) {
    if (player->rank == 0) player->rank = gameEngine->GetNextRank();
  }
  audience_.OnEnd();
}

// --- What seats do ---

// The player whose turn it is, if it is this seat's.
rules::PlayerData* Game::Acting(int seat) const {
  return gameState == wire::GameState::Active && seat == ActiveSeat() ? gameData->GetPlayer(seat)
                                                                      : nullptr;
}

wire::List<int32_t> Game::Draw(const rules::PlayerData& player) {
  auto dices = wire::List<int32_t>::Empty();
  while (dices.size() < kDealtDices) dices.push_back(RollDie());
  int first = gameConfiguration->GetNumDices();
  // The six must be among the dice of the next roll. With two dice, 3 1 6 2 5 4 becomes 6 1 6 2 5
  // 4 for a player who has waited.
  bool hasSix = std::find(dices.begin(), dices.begin() + first, 6) != dices.begin() + first;
  if (rules::HasWaitedForSix(player) && !hasSix) dices[0] = 6;
  return dices;
}

std::optional<wire::List<int32_t>> Game::Deal(int seat, int numDices) {
  rules::PlayerData* player = Acting(seat);
  // Whoever still holds enough dice gets no others, so asking again cannot bring a better roll.
  if (!player || Next() != Awaited::Roll || numDices != gameConfiguration->GetNumDices() ||
      player->HasDices(numDices)) {
    return {};
  }
  auto dices = Draw(*player);
  player->AddDices(dices);
  return dices;
}

bool Game::Roll(int seat, int numDices) {
  rules::PlayerData* player = Acting(seat);
  if (!player || Next() != Awaited::Roll || numDices != gameConfiguration->GetNumDices()) {
    return false;
  }
  if (!player->HasDices(numDices)) {
    if (!IsAutomatic(seat)) return false;
    player->AddDices(Draw(*player));
  }
  player->lastRolls = gameData->RollDice(seat, numDices);
  player->ResetSameTurnUndoCount();
  sixes_[seat] += static_cast<int>(std::ranges::count(player->lastRolls, 6));
  // Booked before RollComplete, so that anything the engine starts through RunAfterTime waits
  // until the roll has been shown.
  Show(kRollShown);
  audience_.OnRoll(seat, player->lastRolls);
  gameEngine->RollComplete(seat, numDices, 0);
  GoOn();
  return true;
}

bool Game::Move(const wire::TokenMove& move) {
  rules::PlayerData* player = gameData->GetActivePlayer();
  if (gameState != wire::GameState::Active) return false;
  // A refused move costs no die. When no move is awaited, only one fits that was forced and is made
  // already: devices report some of these.
  std::vector<int> rolled = player->rolledDices;
  if (Next() != Awaited::Move) player->rolledDices.clear();
  bool fits = gameEngine->MoveToken(move.activeIndex, move.tokenIndex, move.num, move.start);
  // The engine sets moved_ through MoveToken below when a token really moves. If it is empty the
  // dice are put back, and the result can still be true, for a move that was made already.
  if (!moved_) {
    player->rolledDices = std::move(rolled);
    return fits;
  }
  audience_.OnMove(move);
  GoOn();
  return true;
}

void Game::TokenMove(const wire::TokenMove& move) {
  if (IsAutomatic(move.activeIndex)) Move(move);
}

std::optional<wire::UndoAck> Game::TakeBack(int seat, int numDices, int most) {
  rules::PlayerData* player = Acting(seat);
  // The limit stops the first undo of a roll but not a further one: with most and undoCount both
  // at 3, the request is refused only while sameTurnUndoCount is 0.
  if (!player || Next() != Awaited::Roll || numDices != gameConfiguration->GetNumDices() ||
      !player->HasDices(numDices) ||
      (player->undoCount >= most && player->sameTurnUndoCount == 0)) {
    return {};
  }
  // Filled in before Undo is applied, so canNextUndo has to count this one itself: 0 + 1 < 2
  // allows another, 1 + 1 < 2 does not.
  wire::UndoAck ack{.activeIndex = seat,
                    .numDices = numDices,
                    .consecutive = player->consecutiveTurn,
                    .dices = Draw(*player),
                    .rolls = player->rolledDices,
                    .canNextUndo = player->sameTurnUndoCount + 1 < kUndosPerRoll};
  player->Undo(ack);
  AwaitActive();
  return ack;
}

void Game::Leave(int seat) {
  rules::PlayerData* player = gameData->GetPlayer(seat);
  if (!player || player->IsGameOver()) return;
  player->SetState(PlayerState::Left);
  player->rank = gameEngine->GetLastRank();
  gameEngine->MoveAllTokenToHome(*player);
  if (gameData->IsGameOver()) return End();
  if (seat == ActiveSeat()) PassOn();
}

void Game::Decide() {
  auto isAhead = [](const auto& one, const auto& other) {
    return std::pair(one->goalCount, one->killCount) >
           std::pair(other->goalCount, other->killCount);
  };
  std::vector<const rules::PlayerData*> players;
  for (const auto& player : gameData->GetPlayers()) players.push_back(player.get());
  std::ranges::sort(players, isAhead);
  // The weakest leave first, from the back of the list: 1 goal and 5 kills goes before 2 goals and
  // no kills. A Leave can end the game, so the state is checked before the next one.
  while (gameState == wire::GameState::Active && !players.empty()) {
    Leave(players.back()->index);
    players.pop_back();
  }
}

void Game::SetAutomatic(int seat, bool automatic) {
  rules::PlayerData* player = gameData->GetPlayer(seat);
  if (!player || IsAutomatic(seat) == automatic) return;
  player->playerType = automatic ? PlayerType::Bot : PlayerType::Remote;
  // An empty list suits both sides: Roll draws for a bot that has no dice, and Deal gives some to
  // a person who has none.
  player->UpdateDice({});
  if (!Acting(seat)) return;
  if (automatic) gameEngine->ReStartTurn(seat);
  // AwaitActive builds on the old turnEnds_ when a move is due, so without this the new side would
  // inherit whatever time was left.
  turnEnds_ = timers_.Now() + kTurnSeconds;
  GoOn();
}

// --- How things stand ---

float Game::TimeLeft() const {
  // turnEnds_ includes the time for showing things, so it can lie more than a turn ahead, and
  // during the grace it has passed already. The clamp covers both.
  return std::clamp(static_cast<float>(turnEnds_ - timers_.Now()), 0.1f, kTurnSeconds);
}

bool Game::IsAutomatic(int seat) const {
  const rules::PlayerData* player = gameData->GetPlayer(seat);
  return player && player->playerType == PlayerType::Bot;
}

bool Game::IsPlaying(int seat) const {
  const rules::PlayerData* player = gameData->GetPlayer(seat);
  return player && !player->IsGameOver();
}

wire::PlayerInfo Game::Describe(wire::PlayerInfo info) const {
  const rules::PlayerData& player = *gameData->GetPlayer(info.index);
  info.playerState = player.playerState;
  info.teamState = player.partnerState;
  info.rewardState = player.rewardState;
  info.killCount = player.killCount;
  info.goalCount = player.goalCount;
  info.rank = player.rank;
  info.consecutive = player.consecutiveTurn;
  info.rolls = player.rolledDices;
  info.lastRolls = player.lastRolls;
  info.undoCount = player.undoCount;
  info.sameTurnUndoCount = player.sameTurnUndoCount;
  info.tokens.clear();
  for (const auto& token : player.tokenData) {
    if (!token) continue;
    // Shifted by one, since 0 stands for no partner: a partner with index 0 is sent as 1.
    int partner = token->partner ? token->partner->index + 1 : 0;
    info.tokens.push_back(wire::TokenInfo{.id = token->index,
                                          .position = token->position,
                                          .doubled = token->doubled,
                                          .partnerId = partner});
  }
  return info;
}

Score Game::ScoreOf(int seat) const {
  const rules::PlayerData& player = *gameData->GetPlayer(seat);
  return {.rank = Ranks()[seat],
          .kills = player.killCount,
          .goals = player.goalCount,
          .sixes = sixes_[seat]};
}

wire::List<int32_t> Game::Ranks() const {
  wire::List<int32_t> ranks = {0, 0, 0, 0};
  // Whoever leaves is last: no prize is left over for them.
  for (const auto& player : gameData->GetPlayers()) {
    bool hasLeft = player->playerState == PlayerState::Left;
    ranks[player->index] = hasLeft ? gameConfiguration->PlayerCount() : player->rank;
  }
  if (!gameConfiguration->IsTeamup() || gameState != wire::GameState::Over) return ranks;
  // Seats 0 and 2 play against 1 and 3, and a first place of one partner wins for both: ranks 3,
  // 2, 1, 4 become 1, 2, 1, 2. Until the game is over players keep their own ranks.
  for (int seat : {0, 1}) {
    bool won = ranks[seat] == 1 || ranks[seat + 2] == 1;
    ranks[seat] = ranks[seat + 2] = won ? 1 : 2;
  }
  return ranks;
}

// --- The context and the boards ---

void Game::Show(double seconds) { shownUntil_ = std::max(shownUntil_, timers_.Now()) + seconds; }

void Game::RunAfterTime(float seconds, std::function<void()> action) {
  // The wait begins when the devices have shown everything: 1 second still to show and 0.7 asked
  // for make 1.7.
  double wait = std::max(shownUntil_ - timers_.Now(), 0.0) + seconds;
  timers_.After(wait, std::move(action));
}

// The upper end is included, hence the + 1; Start needs it to reach the last player.
int Game::Random(int low, int high) { return Chance().Int(low, high + 1); }
// People wait for the bots, so these think for half as long as on a phone of their own.
float Game::RandomSeconds(float low, float high) { return Chance().Float(low, high) / 2; }

void Game::MoveToken(int index, rules::TokenData& token, rules::TokenData*,
                     std::span<rules::TokenData* const> killed, int, int, std::span<const int> path,
                     int arrowEnd) {
  PlayerState state = gameData->GetPlayer(token.playerIndex)->playerState;
  bool isThrough = state == PlayerState::Completed || state == PlayerState::Partner;
  // Four steps with a capture take 4 * 0.15 + 1.25 = 1.85 seconds.
  Show(kStepShown * static_cast<double>(path.size()) + (killed.empty() ? 0 : kCaptureShown) +
       (arrowEnd == -1 ? 0 : kRideShown) + (isThrough ? kLastPawnShown : 0));
  // Just noted here; GoOn tells the engine after the engine call that led here has returned.
  moved_ = {index, token.index};
}

void Game::MoveToken(int index, rules::TokenData& token, int, int, std::span<const int> path,
                     std::span<const rules::Ride> snakes, std::span<const rules::Ride> ladders) {
  // Three steps and one ladder take 3 * 0.15 + 1 = 1.45 seconds.
  Show(kStepShown * static_cast<double>(path.size()) +
       kRideShown * static_cast<double>(snakes.size() + ladders.size()));
  moved_ = {index, token.index};
}

}  // namespace server
