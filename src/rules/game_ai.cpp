/*
 * Runs a local game by feeding the table the messages a server would send, and plays the bots'
 * seats. Joining seats the bots one by one and then starts the game; afterwards rolls, moves and
 * turn switches are each scheduled with a pause. For a choice between several tokens, each one is
 * rated by its standing and by what its dice lead to, and a fixed order of preferences picks the
 * token and die. Delayed steps carry only numbers and look the players up again when they run.
 */
#include "rules/game_ai.h"

#include <algorithm>
#include <string>

namespace rules {
namespace {

PlayerInfo NewPlayer(int seat, std::string id, std::string name, PlayerType type) {
  PlayerInfo player;
  player.index = seat;
  player.id = std::move(id);
  player.name = std::move(name);
  player.playerType = type;
  // The loop's `id` hides the parameter, which has been moved from by now.
  for (int id = 0; id < 4; ++id) player.tokens.push_back(TokenInfo{.id = id});
  return player;
}

enum class Standing { Home, Threatened, Sheltered, Exposed };

// How one token stands, and the die that would take it to a capture, to safety, into danger or to
// the goal. 0 is no die.
struct Rating {
  int tokenIndex = 0;
  Standing standing = Standing::Home;
  int kill = 0;
  int safe = 0;
  int risky = 0;
  int goal = 0;
};

using Ratings = FixedList<Rating, 4>;

// Threat is tested before shelter, so `Sheltered` and `Exposed` both mean that nothing can capture
// the token now.
Standing StandingOf(const GameEngine& engine, const TokenData& token, int partnerIndex) {
  if (token.state == TokenState::Home) return Standing::Home;
  if (engine.CanBeKilled(token, token.position, partnerIndex)) return Standing::Threatened;
  return engine.IsSafe(token, token.position, partnerIndex) ? Standing::Sheltered
                                                            : Standing::Exposed;
}

// `combinedEnd` is where all dice together would take the token, or -1.
Rating Rate(const GameEngine& engine, const TokenData& token, const Moves& moves, int combinedEnd,
            int partnerIndex) {
  Rating rating{.tokenIndex = token.index, .standing = StandingOf(engine, token, partnerIndex)};
  // A token at home keeps 0 for all its dice; `Choose` plays a 6 for it without looking at them.
  if (rating.standing == Standing::Home) return rating;
  // Each move lands in one class, and a later move of the same class replaces the earlier one. A
  // capture counts as such even if the token could be captured there, and a goal also counts as
  // safe.
  for (const Move& move : moves) {
    if (engine.CanKill(token, move.end, partnerIndex)) {
      rating.kill = move.num;
    } else if (engine.CanBeKilled(token, move.end, partnerIndex)) {
      rating.risky = move.num;
    } else {
      rating.safe = move.num;
      if (engine.CanGoal(token, move.end)) rating.goal = move.num;
    }
  }
  // A rating names a die to play and not a sum, so a gain at the combined end is entered under the
  // last move's die. With moves of 3 and 5 and a capture 8 squares ahead, `kill` becomes 5. A
  // danger at the combined end is not noted.
  if (combinedEnd == -1) return rating;
  if (rating.kill == 0 && engine.CanKill(token, combinedEnd, partnerIndex))
    rating.kill = moves.back().num;
  else if (!engine.CanBeKilled(token, combinedEnd, partnerIndex))
    rating.safe = moves.back().num;
  return rating;
}

// Gives the first match, as a pointer into `ratings`, or null.
const Rating* FindStanding(const Ratings& ratings, Standing standing, bool withSafeMove) {
  auto at = std::ranges::find_if(ratings, [&](const Rating& rating) {
    return rating.standing == standing && (rating.safe != 0 || !withSafeMove);
  });
  return at == ratings.end() ? nullptr : &*at;
}

// Where only one token is kept, the one rated last is.
template <class Test>
const Rating* FindLast(const Ratings& ratings, Test test) {
  const Rating* last = nullptr;
  for (const Rating& rating : ratings) {
    if (test(rating)) last = &rating;
  }
  return last;
}

struct Choice {
  int tokenIndex;
  int num;
  bool risky = false;
};

// `Choose` comes here only when no token has a capture, so a token with moves has a safe or a
// risky die. The flag makes `SelectToken` wait 2 to 4 seconds instead of 1 to 3.
Choice SafeElseRisky(const Rating& rating) {
  if (rating.safe != 0) return {rating.tokenIndex, rating.safe};
  return {rating.tokenIndex, rating.risky, true};
}

// The bot's order of preferences.
Choice Choose(const Ratings& ratings) {
  // For captures the first token in the list wins, for goals the last.
  auto kill = std::ranges::find_if(ratings, [](const Rating& rating) { return rating.kill != 0; });
  if (kill != ratings.end()) return {kill->tokenIndex, kill->kill};
  if (auto* goal = FindLast(ratings, [](const Rating& r) { return r.goal != 0; }))
    return {goal->tokenIndex, goal->goal};
  // A threatened token flees even when its only move is risky.
  if (auto* token = FindStanding(ratings, Standing::Threatened, false))
    return SafeElseRisky(*token);
  if (auto* token = FindLast(ratings, [](const Rating& r) { return r.standing == Standing::Home; }))
    return {token->tokenIndex, 6};
  // A safe move matters more than the standing: a sheltered token with a safe die goes before an
  // exposed one that has only a risky die. The second round takes what is left.
  for (bool safe : {true, false}) {
    for (Standing standing : {Standing::Exposed, Standing::Sheltered}) {
      if (auto* token = FindStanding(ratings, standing, safe)) return SafeElseRisky(*token);
    }
  }
  // Only an empty list gets here, because the steps above cover all four standings.
  return {-1, 0};
}

}  // namespace

// Other modes leave both counts as they are; while these are still 0, the game starts without
// bots.
void GameAI::JoinRoom(const RoomJoin& roomJoin) {
  if (roomJoin.gameMode == GameMode::OneVsOne) {
    playerLeft_ = 1;
    population_ = 2;
  } else if (roomJoin.gameMode == GameMode::FourPlayer) {
    playerLeft_ = 3;
    population_ = 4;
  }

  LocalUser user = table_.GetLocalUser();
  PlayerInfo self = NewPlayer(0, user.id, user.name, PlayerType::Self);
  self.avatarId = user.avatarId;
  RoomJoinAck answer;
  answer.coins = user.gold;
  answer.gems = user.gems;
  answer.roomId = "123456";
  answer.gameMode = roomJoin.gameMode;
  answer.gameType = roomJoin.gameType;
  answer.roomType = roomJoin.roomType;
  answer.roomCost = roomJoin.roomCost;
  answer.players.push_back(self);
  table_.RoomJoinAck(answer);
  table_.RunInGame(2, [this] { SeatNextBot(); });
}

void GameAI::SeatNextBot() {
  if (playerLeft_ == 0) return StartGame();
  // A single bot sits at seat 2, opposite the player at 0. At a table of four the seats are 4 - 3
  // = 1, then 2 and 3.
  int seat = population_ == 2 ? 2 : population_ - playerLeft_;
  // The count is part of the id, so it may drop only afterwards. `GameData` tells players apart by
  // id and would take two bots with the same one for a single player.
  table_.AddPlayer(NewPlayer(seat, "12345" + std::to_string(playerLeft_),
                             "Guest" + std::to_string(table_.Random(1000, 9998)), PlayerType::Bot));
  --playerLeft_;
  table_.RunInGame(2, [this] { SeatNextBot(); });
}

void GameAI::StartGame() {
  rules::GameStart start;
  start.gameState = GameState::Active;
  start.activeIndex = 0;
  start.dices = DrawDices(table_);
  table_.GameStart(start);
}

void GameAI::SwitchTurn() {
  table_.RunInTurn(0.5f, [this] {
    GameData& data = *table_.gameData;
    int next = NextSeat(data, data.activeIndex);
    // -1 means that nobody is left to play.
    if (next == -1) return table_.GameEnd(MakeGameEnd(data));
    rules::TurnSwitch turn{.activeIndex = next, .dices = DrawDices(table_)};
    // The six replaces the first die before the switch is announced, so the table sees only the
    // final roll.
    if (OwesSix(*data.GetPlayer(next), turn.dices)) turn.dices[0] = 6;
    table_.TurnSwitch(turn);
  });
}

void GameAI::GetDice(int index) {
  table_.RunInTurn(table_.RandomSeconds(0.5f, 1.5f), [this, index] {
    const PlayerData* player = table_.gameData->GetPlayer(index);
    if (!player) return;
    auto dices = DrawDices(table_);
    // Unlike at a turn switch, the die is replaced only if the roll has no six yet.
    if (HasWaitedForSix(*player) && !HasSix(dices)) dices[0] = 6;
    table_.ExtraDiceRoll({.activeIndex = index, .numDices = NumDices(), .dices = dices});
  });
}

void GameAI::RollDice(int index) {
  const PlayerData* player = table_.gameData->GetPlayer(index);
  if (!player) return;
  // The limit is two dice whatever `NumDices` says; below it the seat gets new dice and the roll
  // in one message.
  if (!player->HasDices(2)) return GetDice(index);
  table_.RunInTurn(table_.RandomSeconds(1, 3), [this, index] {
    table_.DiceRoll({.activeIndex = index, .numDices = NumDices()});
  });
}

void GameAI::SelectToken(int index, const ActiveTokens& activeTokens) {
  PlayerData* player = table_.gameData->GetPlayer(index);
  if (!player || activeTokens.empty()) return;
  // With one token there is nothing to weigh, so its first move is played.
  if (activeTokens.size() == 1)
    return SelectDice(index, activeTokens[0].tokenIndex, activeTokens[0].moves);

  const GameEngine& engine = *table_.gameEngine;
  // The dice are those of the seat itself, while the tokens and `HasKilled` come from the player
  // that `GetMover` names.
  PlayerData& mover = engine.GetMover(*player);
  int partnerIndex = engine.GetPartnerIndex(index);
  // Holds four ratings, so `activeTokens` must not list more.
  Ratings ratings;
  for (const MovableToken& movable : activeTokens) {
    const TokenData& token = *mover.GetToken(movable.tokenIndex);
    int sum = CombinedRoll(*player, movable.moves);
    int end = sum == 0 ? -1 : engine.CanMove(token, sum, mover.HasKilled());
    ratings.push_back(Rate(engine, token, movable.moves, end, partnerIndex));
  }
  Choice choice = Choose(ratings);
  if (choice.tokenIndex == -1) return;
  Play(index, choice.tokenIndex, choice.num, choice.risky ? 2 : 1, choice.risky ? 4 : 3);
}

void GameAI::SelectDice(int index, int tokenIndex, const Moves& moves) {
  // `moves` must not be empty.
  Play(index, tokenIndex, moves[0].num, 0.5f, 1.5f);
}

void GameAI::Play(int index, int tokenIndex, int num, float minPause, float maxPause) {
  table_.RunInTurn(table_.RandomSeconds(minPause, maxPause), [this, index, tokenIndex, num] {
    // The seat or token may be gone after the pause, and `start` has to be the position at that
    // moment.
    PlayerData* player = table_.gameData->GetPlayer(index);
    TokenData* token = player ? table_.gameEngine->GetMover(*player).GetToken(tokenIndex) : nullptr;
    if (!token) return;
    table_.TokenMove(
        {.tokenIndex = tokenIndex, .activeIndex = index, .num = num, .start = token->position});
  });
}

}  // namespace rules
