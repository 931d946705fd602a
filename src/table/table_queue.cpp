#include "table/table_queue.h"

#include "account/user_manager.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "table/table_parts.h"
#include "wire/competitions/special_event.h"
#include "wire/json.h"
#include "wire/social/buddy.h"
#include "wire/table/table_chat.h"

namespace game {
namespace {

using rules::GameState;
using Kind = TableQueue::Kind;

// Reads a message of a code and hands it on.
using Receive = void (*)(GameManager& games, std::string_view data);

template <class Payload, auto Handle>
void AtOnce(GameManager& games, std::string_view data) {
  if (auto payload = wire::ReadPayload<Payload>(data)) Handle(games, *payload);
}

// Without one of these the table would be out of step.
template <class Payload, auto Handle>
void Queued(GameManager& games, std::string_view data) {
  auto payload = wire::ReadPayload<Payload>(data);
  if (!payload) return games.Reconnect();
  games.With().queue.Add(
      [&games, payload = std::move(*payload)]() mutable { Handle(games, payload); });
}

// Leads into another room, unless that is refused.
template <class Payload, auto Handle>
void NewRoom(GameManager& games, std::string_view data) {
  auto answer = wire::ReadPayload<Payload>(data);
  if (!answer) return games.Reconnect();
  if constexpr (std::derived_from<Payload, wire::RoomJoinAck>) RoomAnswers::TakeBalance(*answer);
  games.With().queue.Add([&games, answer] { Handle(games, *answer); },
                         answer->errorCode == 0 ? Kind::Room : Kind::Ordinary);
}

// Both are asked for again soon when they can't be read.
void OnRoomJoinAck(GameManager& games, std::string_view data) {
  // The lobby has asked since: this is a seat that the player has given up.
  if (games.lobbyCheck) return;
  auto answer = wire::ReadPayload<wire::RoomJoinAck>(data);
  if (!answer) return;
  games.gameState = GameState::Matching;
  if (answer->matchType == games.gameConfiguration->matchType) games.With().requests.OnHeard();
  RoomAnswers::TakeBalance(*answer);
  // The player's data may come before this is played, and know of the start already.
  if (auto& users = The<UserManager>(); !users.userGetDone) users.Renew();
  if (answer->errorCode == 0 && games.With().requests.HasSlept()) return games.Reconnect();
  games.With().queue.Add([&games, answer] { games.RoomJoinAck(*answer); }, Kind::Room);
}

// Whoever asks for a seat in a game that they are in gets its table, but in a tournament. Other
// tables were on their way before the player set out for this one.
bool IsWanted(const rules::GameConfiguration& game, const wire::RoomCheckAck& answer) {
  using rules::MatchType;
  if (answer.errorCode != 0 || answer.gameState != GameState::Active ||
      answer.matchType != MatchType::None || game.matchType != MatchType::None ||
      answer.gameMode != game.gameMode || answer.gameType != game.gameType)
    return false;
  // A code can lead to a table of another name, but not to the one that the lobby asked for.
  if (!game.roomId.empty()) {
    return answer.roomId == game.roomId || answer.roomId != YRPlayerPrefs::GetString(Prefs::RoomId);
  }
  return answer.roomType == game.roomType && answer.roomCost == game.roomCost &&
         answer.teamUp == game.IsTeamup() && answer.lbEventId == game.lbEventId &&
         answer.bigBetId == game.bigBetId;
}

void OnRoomCheckAck(GameManager& games, std::string_view data) {
  auto answer = wire::ReadPayload<wire::RoomCheckAck>(data);
  if (!answer) return;
  if (games.gameState == GameState::Joining) {
    if (games.lobbyCheck) return games.lobbyCheck.End();  // the lobby had asked first
    if (!IsWanted(*games.gameConfiguration, *answer)) return;
  }
  games.gameState = answer->errorCode != 0 ? answer->gameState : GameState::Matching;
  games.With().queue.Clear();
  games.Enqueue(*answer);
  games.readQueue = true;
}

void AddClubPoints(int points) {
  if (auto& club = CurrentUser().clubData) club->clubPoints += points;
}

// The points count at once, however long the result waits for its turn.
void OnGameEnd(GameManager& games, std::string_view data) {
  auto end = wire::ReadPayload<wire::GameEnd>(data);
  if (!end) return games.Reconnect();
  AddClubPoints(end->selfClubPoints);
  games.With().queue.Add([&games, end] { games.GameEnd(*end); });
}

void OnGameQuit(GameManager& games, std::string_view data) {
  auto quit = wire::ReadPayload<wire::GameQuit>(data);
  if (!quit) return games.Reconnect();
  if (quit->gameEnd) AddClubPoints(quit->gameEnd->selfClubPoints);
  // Whoever leaves a running game does not wait for what was still to be shown; what it brought
  // them is in their account. The start itself takes the stake, and in a tournament it counts for
  // others.
  const rules::GameData& table = *games.gameData;
  bool isOwn = games.gameState == GameState::Active && quit->index == table.GetSelfIndex();
  if (isOwn && !games.IsTournament()) {
    games.With().queue.Clear();
    The<UserManager>().Renew();
  }
  // The table may have come back since they said yes, and wait for their move.
  if (isOwn && table.activeIndex == quit->index) games.readQueue = true;
  games.With().queue.Add([&games, quit] { games.With().departures.OnQuit(*quit); });
}

// Handlers of the manager and of its parts, as values for the templates above.
template <auto Handler>
constexpr auto Own = [](GameManager& games, const auto& payload) { (games.*Handler)(payload); };
template <auto Part, auto Handler>
constexpr auto To =
    [](GameManager& games, const auto& payload) { (games.With().*Part.*Handler)(payload); };
using Parts = GameManager::Parts;

struct Code {
  std::string_view code;
  Receive receive;
};
constexpr Code kCodes[] = {
    {"RJA", OnRoomJoinAck},
    {"RCA", OnRoomCheckAck},
    {"PA", Queued<wire::PlayerInfo, Own<&GameManager::AddPlayer>>},
    {"GS", Queued<wire::GameStart, Own<&GameManager::GameStart>>},
    {"TS", Queued<wire::TurnSwitch, Own<&GameManager::TurnSwitch>>},
    {"DR", Queued<wire::DiceRoll, Own<&GameManager::DiceRoll>>},
    {"ED", Queued<wire::ExtraDiceRoll, Own<&GameManager::ExtraDiceRoll>>},
    {"TM", Queued<wire::TokenMove, Own<&GameManager::TokenMove>>},
    {"FDA", Queued<wire::FetchDiceAck, To<&Parts::turns, &TurnMessages::FetchDiceAck>>},
    {"UD", Queued<wire::UpdateDice, To<&Parts::turns, &TurnMessages::UpdateDice>>},
    {"UNA", Queued<wire::UndoAck, To<&Parts::turns, &TurnMessages::UndoAck>>},
    {"CB", Queued<wire::ConvertBot, To<&Parts::turns, &TurnMessages::ConvertBot>>},
    {"CH", Queued<wire::ConvertHuman, To<&Parts::turns, &TurnMessages::ConvertHuman>>},
    {"TFJ", NewRoom<wire::TournFinalsJoin, To<&Parts::answers, &RoomAnswers::TournFinalsJoin>>},
    {"RPA", Queued<wire::RoomPurchaseAck, To<&Parts::answers, &RoomAnswers::RoomPurchaseAck>>},
    {"ASA", NewRoom<wire::AddSpectatorAck, To<&Parts::audience, &Audience::AddSpectatorAck>>},
    {"RSA", NewRoom<wire::RemoveSpectatorAck, To<&Parts::audience, &Audience::RemoveSpectatorAck>>},
    {"GE", OnGameEnd},
    {"QGA", OnGameQuit},
    {"CM", AtOnce<wire::Chat, To<&Parts::talk, &TableTalk::Chat>>},
    {"EM", AtOnce<wire::Emoji, To<&Parts::talk, &TableTalk::Emoji>>},
    {"GM", AtOnce<wire::GiftPayload, To<&Parts::talk, &TableTalk::Gift>>},
    {"AB", AtOnce<wire::AddBuddy, To<&Parts::talk, &TableTalk::AddBuddy>>},
    {"BR", AtOnce<wire::BuddyResponse, To<&Parts::talk, &TableTalk::BuddyResponse>>},
    {"SAM", AtOnce<wire::SpecialEventAmmo, To<&Parts::talk, &TableTalk::SpecialEventAmmo>>},
    {"PS", AtOnce<wire::PlayerStat, To<&Parts::talk, &TableTalk::PlayerStat>>},
    {"ASB", AtOnce<wire::SpectatorAdd, To<&Parts::audience, &Audience::SpectatorAdd>>},
    {"RSB", AtOnce<wire::SpectatorRemove, To<&Parts::audience, &Audience::SpectatorRemove>>},
    {"UAWK", AtOnce<wire::FreeUndoAdWatched, To<&Parts::turns, &TurnMessages::FreeUndoAdWatched>>},
};

}  // namespace

bool TableQueue::IsExpected(std::string_view code) const {
  if (!games_.gameConfiguration || !games_.gameConfiguration->isRemoteGame) return false;
  switch (games_.gameState) {
    case GameState::InActive:
      return games_.IsTournament();
    case GameState::Joining:
      return code == "RJA" || code == "RCA";
    case GameState::Reconnecting:
      return code == "RCA";
    case GameState::Over:
      return code != "RCA" && code != "RJA";  // the result is shown; these were asked for before
    default:
      return true;
  }
}

void TableQueue::OnMessage(int sequence, std::string_view code, std::string_view data) {
  if (!IsExpected(code)) {
    // The server has played on for who gave up the way back to their game, or began it on another
    // phone. It counts also when the next one ends it.
    if (code == "GE" || code == "QGA") The<UserManager>().Renew();
    if (code == "RCA") games_.lobbyCheck.End();
    return;
  }
  // Messages are missing. 0 and 1 start anew.
  if (sequence >= 2 && sequence != serverSeq_ + 1) return games_.Reconnect();
  serverSeq_ = sequence;
  for (const Code& known : kCodes) {
    if (known.code == code) return known.receive(games_, data);
  }
}

void TableQueue::Stamp(wire::YRMessage& message) { message.Sequence = ++clientSeq_; }

void TableQueue::Add(std::function<void()> play, Kind kind) {
  if (kind != Kind::Ordinary) serverSeq_ = 1;
  waiting_.push_back({std::move(play), kind});
}

void TableQueue::Play() {
  while (games_.HasBoard() && games_.readQueue && !waiting_.empty()) {
    // After the end only the answer that told of it is still played.
    bool isOver = games_.gameState == GameState::Over;
    if (isOver && waiting_.front().kind != Kind::RoomCheck) return;
    Record record = std::move(waiting_.front());
    waiting_.pop_front();
    if (record.kind != Kind::Ordinary) clientSeq_ = 1;
    record.play();
  }
}

}  // namespace game
