#pragma once

#include "wire/table/game_result.h"
#include "wire/table/player_info.h"

namespace wire {

// One member of the audience of a room.
struct Spectator {
  Text userId;
  Text avatarId;

  static constexpr auto wire = Fields(
      Field<&Spectator::userId>("UI"),
      Field<&Spectator::avatarId>("AV"));
};

// Asks to watch a room.
struct AddSpectator {
  Text roomId;

  static constexpr auto wire = Fields(
      Field<&AddSpectator::roomId>("RI"));
};
using AddSpectatorMessage = Message<AddSpectator>;
using RemoveSpectatorMessage = Message<AddSpectator>;

// The room to watch as it stands.
struct AddSpectatorAck {
  int32_t errorCode = 0;
  int32_t roomCost = 0;
  Text roomId;
  List<Box<PlayerInfo>> players;
  GameMode gameMode = GameMode::None;
  GameType gameType = GameType::None;
  RoomType roomType = RoomType::None;
  MatchType matchType = MatchType::None;
  int32_t activeIndex = 0;
  float timeLeft = 0;  // seconds
  GameState gameState = GameState::InActive;
  float turnTime = 0;  // seconds
  int32_t playerCount = 0;
  Box<GameEnd> gameEnd;
  List<int32_t> undoCost;
  bool undoDisabled = false;
  List<int32_t> dices;
  bool teamUp = false;
  List<Box<Spectator>> spectators;

  static constexpr auto wire = Fields(
      Field<&AddSpectatorAck::errorCode>("ER"),
      Field<&AddSpectatorAck::roomCost>("RC"),
      Field<&AddSpectatorAck::roomId>("RI"),
      Field<&AddSpectatorAck::players>("PL"),
      Field<&AddSpectatorAck::gameMode>("GM"),
      Field<&AddSpectatorAck::gameType>("GT"),
      Field<&AddSpectatorAck::roomType>("RT"),
      Field<&AddSpectatorAck::matchType>("MT"),
      Field<&AddSpectatorAck::activeIndex>("AI"),
      Field<&AddSpectatorAck::timeLeft>("TL"),
      Field<&AddSpectatorAck::gameState>("GS"),
      Field<&AddSpectatorAck::turnTime>("TT"),
      Field<&AddSpectatorAck::playerCount>("PC"),
      Field<&AddSpectatorAck::gameEnd>("GE"),
      Field<&AddSpectatorAck::undoCost>("UC"),
      Field<&AddSpectatorAck::undoDisabled>("UND"),
      Field<&AddSpectatorAck::dices>("DS"),
      Field<&AddSpectatorAck::teamUp>("TU"),
      Field<&AddSpectatorAck::spectators>("S"));
};
using AddSpectatorAckMessage = Message<AddSpectatorAck>;

// Ends watching.
struct RemoveSpectatorAck {
  int32_t errorCode = 0;
  Text errorMessage;
  MatchType matchType = MatchType::None;
  TournamentState tournamentState = TournamentState::None;
  bool selfRemove = false;  // at their own wish

  static constexpr auto wire = Fields(
      Field<&RemoveSpectatorAck::errorCode>("ER"),
      Field<&RemoveSpectatorAck::errorMessage>("EM"),
      Field<&RemoveSpectatorAck::matchType>("MT"),
      Field<&RemoveSpectatorAck::tournamentState>("TS"),
      Field<&RemoveSpectatorAck::selfRemove>("SR"));
};
using RemoveSpectatorAckMessage = Message<RemoveSpectatorAck>;

// Somebody joined the audience.
struct SpectatorAdd : Spectator {};
using SpectatorAddMessage = Message<SpectatorAdd>;

// Somebody left it.
struct SpectatorRemove : Spectator {};
using SpectatorRemoveMessage = Message<SpectatorRemove>;

using SpectatorRecords = Records<
    Spectator,
    AddSpectator,
    AddSpectatorMessage,
    RemoveSpectatorMessage,
    AddSpectatorAck,
    AddSpectatorAckMessage,
    RemoveSpectatorAck,
    RemoveSpectatorAckMessage,
    SpectatorAdd,
    SpectatorAddMessage,
    SpectatorRemove,
    SpectatorRemoveMessage>;

}  // namespace wire
