/*
 * Holds the state of one table: who sits where, whose turn it is, their tokens and their results.
 * `players_` owns the players, while `seats_` and `tokens_` only point into them and must change
 * together with it. The `Init` methods fill the table from a server answer through `AddPlayer`,
 * and the turn methods then pass each message on to the player at the named seat. When a message
 * does not fit this state, `OutOfStep` lets the table go on or reconnect.
 */
#include "rules/game_data.h"

#include <algorithm>

#include "rules/game_engine.h"
#include "rules/tournament_seats.h"

namespace rules {
namespace {

int RoomOf(const PlayerInfo& player) { return GetRoomAndPlayerIndex(player.index).room; }

// Whether somebody in a tournament belongs to this player's table when this player joins it.
bool JoinsTable(TournamentState state, const PlayerInfo& self, const PlayerInfo& player) {
  TournamentStatus status = player.tournamentStatus;
  if (status != TournamentStatus::Qualifier && status != TournamentStatus::Final) return false;
  // While matching, the table is the player's own room. In the qualifier state only finalists are
  // seated, whatever room they come from.
  if (state == TournamentState::Matching) return RoomOf(player) == RoomOf(self);
  return state == TournamentState::Qualifier && status == TournamentStatus::Final;
}

// The same when this player comes back to the table.
bool RejoinsTable(TournamentState state, const PlayerInfo& self, const PlayerInfo& player) {
  TournamentStatus status = player.tournamentStatus;
  if (status == TournamentStatus::None) return false;
  bool sameRoom = RoomOf(player) == RoomOf(self);
  bool finalist = status == TournamentStatus::Final;
  // Here players who are already out can still belong to the table, unlike on a first join. In the
  // qualifier state it depends on how far this player has come: one still in the qualifier sees
  // the own room, a finalist sees the finalists.
  switch (state) {
    case TournamentState::Matching:
      return sameRoom;
    case TournamentState::Finals:
    case TournamentState::Over:
      return finalist;
    case TournamentState::Qualifier:
      return (sameRoom && self.tournamentStatus == TournamentStatus::Qualifier) ||
             (finalist && self.tournamentStatus == TournamentStatus::Final);
    default:
      return false;
  }
}

}  // namespace

GameData::GameData(TableContext& table)
    : gameConfig(table.gameConfiguration),
      isTournament(gameConfig->matchType != MatchType::None),
      table_(table) {
  chatMessages.push_front({table.GetText("CHAT_ABUSE_INFO"), "Tarnwick Protect", true, Seats});
}

// All five go together, because seats and tokens point into the players that are destroyed here.
void GameData::ClearSeats() {
  players_.clear();
  gameCodeIndexMap.clear();
  seats_ = {};
  tokens_.clear();
  playerStats_ = {};
}

const PlayerInfo* GameData::FindSelf(const PlayerInfos& players) {
  auto self = std::ranges::find_if(players, [](const auto& player) {
    return player &&
           (player->playerType == PlayerType::Self || player->playerType == PlayerType::SelfBot);
  });
  // Also records the place in the message's list, with null entries counted, which is not the
  // seat. The returned pointer lives only as long as the message.
  selfArrayIndex = self == players.end() ? -1 : static_cast<int>(self - players.begin());
  return self == players.end() ? nullptr : self->get();
}

void GameData::Init(const RoomJoinAck& joinAck, int goalEnd) {
  roomId = joinAck.roomId;
  tournamentId = joinAck.tournamentId;
  isTournament = joinAck.matchType != MatchType::None;
  ClearSeats();
  nextUndoCost = joinAck.nextUndoCost;
  maxUndoCount = joinAck.maxUndoCost;
  freeUndoAvailable = joinAck.freeUndoAvailable;

  // If a tournament answer does not contain this player, nobody is seated.
  const PlayerInfo* self = isTournament ? FindSelf(joinAck.players) : nullptr;
  for (const auto& player : joinAck.players) {
    if (!player) continue;
    if (!isTournament || (self && JoinsTable(table_.tournamentState, *self, *player)))
      AddPlayer(*player, gameConfig->gameType, goalEnd);
  }
}

void GameData::Init(const RoomCheckAck& ack, int goalEnd) {
  roomId = ack.roomId;
  isTournament = ack.matchType != MatchType::None;
  ClearSeats();
  nextUndoCost = ack.nextUndoCost;
  maxUndoCount = ack.maxUndoCost;
  freeUndoAvailable = ack.freeUndoAvailable;

  // A spectator has no self and gets everybody in the watched room instead.
  const PlayerInfo* self = isTournament && !ack.isSpectator ? FindSelf(ack.players) : nullptr;
  for (const auto& player : ack.players) {
    if (!player) continue;
    bool watched = ack.isSpectator && RoomOf(*player) == ack.spectatorRoomIndex;
    bool own = self && RejoinsTable(table_.tournamentState, *self, *player);
    if (!isTournament || watched || own) AddPlayer(*player, gameConfig->gameType, goalEnd);
  }

  // A new serial marks the turn as another one, even if the same seat goes on.
  ++table_.turnSerial;
  // Only in a running game it is somebody's turn, whatever seat the answer names.
  bool isRunning = ack.gameState == GameState::Active;
  // The seats have to be filled before this, or `GetPlayer` would find nobody.
  activeIndex = isRunning && GetPlayer(ack.activeIndex) ? ack.activeIndex : -1;
  turnTime = ack.turnTime;
  // Without time left in the answer, the turn counts as full: 0 left of 15 gives 15.
  timeLeft = ack.timeLeft > 0 ? ack.timeLeft : turnTime;
  undoDisabled = ack.undoDisabled;
  gameConfig->freeUndoAdWatched = ack.freeUndoAdWatched;
}

// Seats are not cleared here: players already known are updated, and those the answer leaves out
// remain.
void GameData::Init(const AddSpectatorAck& ack, int goalEnd) {
  roomId = ack.roomId;
  isTournament = ack.matchType != MatchType::None;
  for (const auto& player : ack.players) {
    if (player) AddPlayer(*player, gameConfig->gameType, goalEnd);
  }
  ++table_.turnSerial;
  activeIndex = GetPlayer(ack.activeIndex) ? ack.activeIndex : -1;
  turnTime = ack.turnTime;
  timeLeft = ack.timeLeft > 0 ? ack.timeLeft : turnTime;
  undoDisabled = ack.undoDisabled;
}

PlayerData* GameData::AddPlayer(const PlayerInfo& info, GameType gameType, int goalEnd) {
  TournamentPlace place{0, info.index};
  // Only this match type packs room and seat into one index; otherwise the index is the seat.
  if (gameConfig->matchType == MatchType::Tournament) place = GetRoomAndPlayerIndex(info.index);
  if (info.id.empty() || place.seat < 0 || place.seat >= Seats) return nullptr;

  // A player who is known by id keeps the same object, even at a new seat.
  auto known = std::ranges::find(
      players_, info.id, [](const auto& player) -> const std::string& { return player->id; });
  if (known == players_.end()) {
    if (gameType == GameType::Vesko)
      players_.push_back(std::make_unique<VeskoPlayerData>());
    else
      players_.push_back(std::make_unique<LudoPlayerData>());
    // Adding may have made the old iterator invalid.
    known = players_.end() - 1;
  }
  // `RemovePlayer` below can make `known` invalid too, but the object itself stays where it is.
  PlayerData* player = known->get();
  // The player leaves the old seat first, so as not to sit at two. Whoever holds the new seat is
  // removed if from the same room; somebody from another room only loses the seat and remains in
  // `players_`.
  std::ranges::replace(seats_, player, static_cast<PlayerData*>(nullptr));
  // Finalists of a tournament can still carry the seats of their different qualifiers.
  if (PlayerData* former = seats_[place.seat]; former && former->roomIndex == place.room)
    RemovePlayer(place.seat);
  seats_[place.seat] = player;
  playerStats_[place.seat].reset();  // that of who sat there before
  if (!info.gameCode.empty()) gameCodeIndexMap[info.gameCode] = place.seat;

  player->Init(info, place.seat, place.room, goalEnd);
  // Needs the index and the tokens that `Init` has just set.
  KeepOnBoard(*player, goalEnd);
  ListTokens();
  if (player->IsOwnSeat()) selfIndex = place.seat;
  // In a local game the configured colour decides, whatever the players' types say.
  if (!gameConfig->isRemoteGame) selfIndex = gameConfig->offlineColorIndex;
  return player;
}

void GameData::KeepOnBoard(PlayerData& player, int goalEnd) {
  // Without an engine the positions cannot be checked and stay as they are.
  if (!table_.gameEngine) return;
  for (auto& token : player.tokenData) {
    if (token && !table_.gameEngine->IsSquare(player.index, token->position))
      token->SetPosition(0, goalEnd);
  }
}

void GameData::RemovePlayer(int index) {
  PlayerData* player = GetPlayer(index);
  if (!player) return;
  // The seat is emptied and the tokens are listed anew before the player is destroyed, so neither
  // list ever points to freed memory.
  seats_[index] = nullptr;
  ListTokens();
  std::erase_if(players_, [&](const auto& entry) { return entry.get() == player; });
}

void GameData::StartGame(const GameStart& start) {
  undoDisabled = start.undoDisabled;
  // Has to be set before `StartTurn`, which copies it into `timeLeft`.
  turnTime = start.turnTime;
  StartTurn(start.activeIndex, start.dices);
  channelCode = start.channelCode;
  if (!channelCode.IsNull()) table_.FetchGameChat(channelCode);
}

void GameData::StartGame(const AddSpectatorAck& ack) {
  undoDisabled = ack.undoDisabled;
  turnTime = ack.turnTime;
  StartTurn(ack.activeIndex, ack.dices);
}

// Returns the seat whose turn it was. If the new seat is empty, `activeIndex` does not change, but
// the undo cost is still taken over.
int GameData::SwitchTurn(const TurnSwitch& turnSwitch) {
  int previous = activeIndex;
  StartTurn(turnSwitch.activeIndex, turnSwitch.dices);
  // The turn may have begun before the film was seen that makes the undo free.
  nextUndoCost = freeUndoAvailable ? 0 : turnSwitch.nextUndoCost;
  return previous;
}

void GameData::StartTurn(int index, std::span<const int32_t> dices) {
  timeLeft = turnTime;
  PlayerData* player = GetPlayer(index);
  if (!player) {
    OutOfStep();
    return;
  }
  ++table_.turnSerial;
  activeIndex = index;
  player->StartTurn(dices);
}

std::vector<int> GameData::RollDice(int index, int numDices, bool canUndo) {
  PlayerData* player = GetPlayer(index);
  std::vector<int> rolled;
  if (player) rolled = player->RollDices(numDices, canUndo);
  // An empty seat and a player without a roll to give are treated alike.
  if (rolled.empty()) OutOfStep();
  return rolled;
}

std::vector<int> GameData::RollExtraDice(int index, int numDices, std::span<const int32_t> dices) {
  // An empty seat is skipped here, and `RollDice` then reports it.
  if (PlayerData* player = GetPlayer(index)) player->AddDices(dices);
  return RollDice(index, numDices);
}

void GameData::UpdateDice(int index, int /*numDices*/, std::span<const int32_t> dices) {
  if (PlayerData* player = GetPlayer(index)) player->UpdateDice(dices);
}

bool GameData::Undo(const UndoAck& undoAck) {
  PlayerData* player = GetPlayer(undoAck.activeIndex);
  if (!player) {
    OutOfStep();
    return false;
  }
  player->Undo(undoAck);
  table_.LogEvent("undo_used");
  return true;
}

void GameData::OutOfStep() {
  // Normally a board sets this after it has shown a move. Only a remote game has a server to
  // reconnect to.
  table_.readQueue = true;
  if (gameConfig->isRemoteGame) table_.Reconnect();
}

PlayerData* GameData::GetPlayer(int index) const {
  // Gives null for an empty seat as well as for a number outside the table, so callers may pass
  // -1.
  return index < 0 || index >= Seats ? nullptr : seats_[index];
}

void GameData::ListTokens() {
  tokens_.clear();
  for (PlayerData* player : seats_) {
    if (!player) continue;
    for (auto& token : player->tokenData) {
      if (token) tokens_.push_back(&*token);
    }
  }
}

bool GameData::HasPlayerWithFbid(std::string_view fbid) const {
  return std::ranges::any_of(seats_,
                             [&](PlayerData* player) { return player && player->fbid == fbid; });
}

// Outside a tournament every room counts as the same, provided this player has a seat. In one, a
// player who is out no longer belongs to any room.
bool GameData::IsSameRoom(int roomIndex) const {
  if (selfIndex == -1) return false;
  if (!isTournament) return true;
  PlayerData* self = GetPlayer(selfIndex);
  return self && self->roomIndex == roomIndex && self->tournamentStatus != TournamentStatus::Out;
}

void GameData::AddPlayerStat(const PlayerStat& stat) {
  PlayerData* player = GetPlayer(stat.index);
  if (!player) return;
  // Name and pictures come from the seated player and replace those in the message. The entry
  // outlives `RemovePlayer` and is dropped when somebody takes the seat.
  PlayerStat& stored = playerStats_[stat.index].emplace(stat);
  stored.name = player->name;
  stored.avatarId = player->avatarId;
  stored.profilePicUrl = player->profilePicURL;
}

const PlayerStat* GameData::GetPlayerStat(int index) const {
  if (index < 0 || index >= Seats || !playerStats_[index]) return nullptr;
  return &*playerStats_[index];
}

std::array<int, GameData::Seats> GameData::GetRanks() {
  std::array<int, Seats> ranks{};
  for (int seat = 0; seat < Seats; ++seat) {
    PlayerData* player = seats_[seat];
    if (!player) continue;
    // Players without a rank get the last one, and keep it: with four seats, two unranked players
    // both become 4. An empty seat stays 0.
    if (player->rank == 0) player->rank = gameConfig->PlayerCount();
    ranks[seat] = player->rank;
  }
  return ranks;
}

bool GameData::IsGameOver() const {
  int players = gameConfig->PlayerCount();
  int left = 0, finished = 0;
  for (const auto& player : players_) {
    left += player->playerState == PlayerState::Left;
    finished += player->IsGameOver();  // those who left included
  }
  // A team game of four ends once one player has left or two have finished; without teams it takes
  // three.
  if (gameConfig->teamup) return left >= 1 || finished >= players - 2;
  return finished >= players - 1;
}

}  // namespace rules
