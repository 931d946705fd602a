/*
 * Carries one seat through its turns: dealt values wait in `dices`, `RollDices` moves them to
 * `rolledDices`, and `RemoveDice` uses them up. After each roll the virtual `ApplyRoll` decides
 * whether the seat rolls again, moves a token or loses the roll. Ludo grants the extra roll
 * through the turn state, Vesko through `rewardState`. While a seat plays its partner's tokens,
 * `playerState` stays `Partner` and the turn's state lives in `partnerState`.
 */
#include "rules/player_data.h"

#include <algorithm>
#include <numeric>

namespace rules {
namespace {

// A roll that a server reported, without values that no die has.
std::vector<int> KnownDice(std::span<const int32_t> values) {
  std::vector<int> dice;
  std::ranges::copy_if(values, std::back_inserter(dice), IsDie);
  return dice;
}

// Links the pairs that the records name. Every token belongs to one pair at most.
void LinkPairs(PlayerData& player, const PlayerInfo& record) {
  for (const auto& info : record.tokens) {
    // `partnerId` counts from one while `id` counts from zero, so a `partnerId` of 3 names slot 2
    // and anything below 1 means no pair.
    if (!info || info->partnerId < 1) continue;
    TokenData* leader = player.GetToken(info->id);
    TokenData* carried = player.GetToken(info->partnerId - 1);
    if (!leader || !carried || leader == carried || leader->partner || carried->partner) continue;
    // The checks above catch tokens that lead a pair; this scan catches those already carried in
    // one. The first record to claim a token wins.
    bool taken = std::ranges::any_of(player.tokenData, [&](const auto& token) {
      return token && (token->partner == leader || token->partner == carried);
    });
    if (!taken) leader->SetPartner(*carried);
  }
}

}  // namespace

void PlayerData::Init(const PlayerInfo& player, int seat, int room, int goalEnd) {
  index = seat;
  roomIndex = room;
  id = player.id;
  name = player.name;
  avatarId = player.avatarId;
  profilePicURL = player.profilePicURL;
  fbid = player.fbid;
  playerType = player.playerType;
  playerState = player.playerState;
  partnerState = player.teamState;
  rewardState = player.rewardState;
  tournamentStatus = player.tournamentStatus;
  goalCount = player.goalCount;
  rank = player.rank;
  killCount = player.killCount;
  undoCount = player.undoCount;
  sameTurnUndoCount = player.sameTurnUndoCount;
  canUndo = true;
  diceId = player.diceId;
  gameCode = player.gameCode;
  clientVersion = player.clientVersion;
  ammoCount = player.ammoCount;
  rolledDices = KnownDice(player.rolls);
  lastRolls = KnownDice(player.lastRolls);
  // Dealt values are stored unfiltered, unlike the rolls above; `RollDices` tests them when their
  // turn comes.
  UpdateDice(player.dices);
  consecutiveTurn = std::clamp(player.consecutive, 0, MaxConsecutiveTurn);

  tokenData = {};
  for (const auto& info : player.tokens) {
    if (!info || info->id < 0 || info->id >= static_cast<int>(tokenData.size())) continue;
    tokenData[info->id].emplace().Init(index, goalEnd, *info);
  }
  // Has to wait until all slots are filled: a partner can come later in the list, and a repeated
  // id rebuilds its slot, which would leave a link to the old token dangling.
  LinkPairs(*this, player);
}

// Values left over from the turn before are dropped, both dealt and rolled; `AddDices` is the one
// that appends.
void PlayerData::StartTurn(std::span<const int32_t> dealt) {
  SetTurnState(PlayerState::DiceRoll);
  rewardState = RewardState::None;
  UpdateDice(dealt);
  rolledDices.clear();
  consecutiveTurn = 0;
  canUndo = canUndoInTurn = true;
  sameTurnUndoCount = 0;
}

bool PlayerData::EnableRoll() const {
  if (!IsSelf()) return false;
  // An owed roll counts even while the turn's state is `TokenMove`, which is how a Vesko double
  // gets its second roll.
  return GetState(true) == PlayerState::DiceRoll || rewardState == RewardState::DiceRollImmediate ||
         rewardState == RewardState::DiceRollTurnEnd;
}

void PlayerData::AddDices(std::span<const int32_t> dealt) {
  dices.insert(dices.end(), dealt.begin(), dealt.end());
}

void PlayerData::UpdateDice(std::span<const int32_t> dealt) {
  dices.assign(dealt.begin(), dealt.end());
}

std::vector<int> PlayerData::RollDices(int num, bool undoable) {
  if (num < 1 || !HasDices(num)) return {};
  std::vector<int> rolled(dices.begin(), dices.begin() + num);
  // Tested on a copy before anything is taken, so a bad second value leaves the first one in the
  // queue too.
  if (!std::ranges::all_of(rolled, IsDie)) return {};
  dices.erase(dices.begin(), dices.begin() + num);
  // Must precede `ApplyRoll`, which may take the values out of `rolledDices` again when a third
  // six or double is lost.
  rolledDices.insert(rolledDices.end(), rolled.begin(), rolled.end());
  canUndo = undoable;
  ApplyRoll(rolled);
  return rolled;
}

bool PlayerData::RemoveDice(int num) {
  // Removes one match only: using a 6 from 6, 6, 3 leaves 6, 3.
  auto at = std::ranges::find(rolledDices, num);
  if (at == rolledDices.end()) return false;
  rolledDices.erase(at);
  return true;
}

void PlayerData::ClearRolledDice() {
  rolledDices.clear();
  canUndo = true;
}

void PlayerData::Undo(const UndoAck& undoAck) {
  consecutiveTurn = std::clamp(undoAck.consecutive, 0, MaxConsecutiveTurn);
  UpdateDice(undoAck.dices);
  rolledDices = KnownDice(undoAck.rolls);
  canUndoInTurn = undoAck.canNextUndo;
  if (sameTurnUndoCount == 0) ++undoCount;  // one paid undo per roll, however often it is repeated
  ++sameTurnUndoCount;
  canUndo = canUndoInTurn;
  // Closes the series, so the next undo counts in `undoCount` again. Two undos, the second with
  // `canNextUndo` false, add 1 in total; a third one adds another.
  if (!canUndoInTurn) sameTurnUndoCount = 0;
}

PlayerState PlayerData::GetState(bool partner) const {
  return partner && playerState == PlayerState::Partner ? partnerState : playerState;
}

void PlayerData::SetState(PlayerState state) {
  // Saves the running turn's state before `Partner` replaces it, so the turn goes on where it was.
  if (state == PlayerState::Partner) partnerState = playerState;
  // `Left` and `Completed` go to `playerState` even in partner play, because `IsGameOver` reads
  // nothing else.
  bool ofTurn = playerState == PlayerState::Partner && state != PlayerState::Left &&
                state != PlayerState::Completed && state != PlayerState::Partner;
  (ofTurn ? partnerState : playerState) = state;
}

void PlayerData::SetTurnState(PlayerState state) {
  (playerState == PlayerState::Partner ? partnerState : playerState) = state;
}

bool PlayerData::IsGameOver() const {
  return playerState == PlayerState::Left || playerState == PlayerState::Completed;
}

bool PlayerData::AllInHome() const {
  // Empty slots count as home, so a seat without tokens gives true.
  return std::ranges::all_of(
      tokenData, [](const auto& token) { return !token || token->state == TokenState::Home; });
}

TokenData* PlayerData::GetToken(int tokenId) {
  if (tokenId < 0 || tokenId >= static_cast<int>(tokenData.size())) return nullptr;
  auto& token = tokenData[tokenId];
  return token ? &*token : nullptr;
}

int PlayerData::GetTotalAmmoCount() const {
  return std::accumulate(ammoCount.begin(), ammoCount.end(), 0,
                         [](int sum, const auto& entry) { return sum + entry.second; });
}

std::string PlayerData::GetEventID() const {
  // Takes the key of the last entry; stepping back from `end()` needs at least one.
  return ammoCount.empty() ? wire::Text() : (ammoCount.end() - 1)->first;
}

void PlayerData::UpdateAmmoCount(const AmmoCount& ammo) {
  if (!ammo.IsNull()) ammoCount = ammo;
}

void LudoPlayerData::ApplyRoll(std::span<const int> rolled) {
  // Looks at the first value alone, so a Ludo roll is taken as one die.
  if (rolled.front() != 6) {
    consecutiveTurn = 0;
    ++lastOutOfHomeDice;
    return SetTurnState(PlayerState::TokenMove);
  }
  lastOutOfHomeDice = 0;
  // A lost triple leaves the count at three, and the turn can still go on with an earlier die.
  if (consecutiveTurn >= MaxConsecutiveTurn) consecutiveTurn = 0;
  if (++consecutiveTurn < MaxConsecutiveTurn) return SetTurnState(PlayerState::DiceRoll);
  // Drops the last three values, or as many as there are: `RemoveDice` may have used one, and the
  // unsigned subtraction would wrap. 4, 6, 6, 6 leaves the 4 and a `TokenMove`; 6, 6, 6 leaves
  // nothing and ends in `Active`.
  rolledDices.resize(rolledDices.size() - std::min<size_t>(rolledDices.size(), MaxConsecutiveTurn));
  SetTurnState(rolledDices.empty() ? PlayerState::Active : PlayerState::TokenMove);
}

void VeskoPlayerData::Init(const PlayerInfo& player, int seat, int room, int goalEnd) {
  PlayerData::Init(player, seat, room, goalEnd);
  canRollAgain = false;
}

void VeskoPlayerData::ApplyRoll(std::span<const int> rolled) {
  bool single = rolled.size() == 1;
  bool six = rolled[0] == 6 || (!single && rolled[1] == 6);
  lastOutOfHomeDice = six ? 0 : lastOutOfHomeDice + 1;
  // A lone die owes another roll on a six, two dice on a double. So 6 and 2 ends the run without a
  // six counted as missed, while 3 and 3 rolls again.
  canRollAgain = single ? six : rolled[0] == rolled[1];
  rewardState = canRollAgain ? RewardState::DiceRollTurnEnd : RewardState::None;
  consecutiveTurn = canRollAgain ? consecutiveTurn + 1 : 0;
  // The count stays at three after a loss, which `TurnSkippedDueToTripleDouble` reports until a
  // later roll or `StartTurn` changes it.
  if (consecutiveTurn != MaxConsecutiveTurn) return SetTurnState(PlayerState::TokenMove);
  rewardState = RewardState::None;
  canRollAgain = false;
  // Unlike Ludo, this clears every value of the turn, not just the last three.
  rolledDices.clear();
  SetTurnState(PlayerState::Active);
}

}  // namespace rules
