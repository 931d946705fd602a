/*
 * Covers watching a room: asking to enter or leave, the answers, and the notices that somebody
 * joined or left the audience. AddSpectatorAck gives the room's present state, with the audience
 * as a list of Spectator; the notices carry one Spectator each, by which such a list can be kept
 * up to date. They derive from Spectator without adding members, so each gets a message type of
 * its own with the same content.
 */
#pragma once

#include "wire/table/game_result.h"
#include "wire/table/player_info.h"

namespace wire {

// One member of the audience of a room.
struct Spectator {
  // Identifies the member; a notice of leaving carries this same id, so it can be matched with an
  // entry of the list.
  Text userId;
  Text avatarId;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::userId>("UI"),
      Field<&T::avatarId>("AV"));
};

// Asks to watch a room.
struct AddSpectator {
  // Also names the room to leave. RemoveSpectatorMessage is an alias for the very same type as
  // AddSpectatorMessage, so overloads or template specialisations cannot tell the two requests
  // apart.
  Text roomId;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::roomId>("RI"));
};
using AddSpectatorMessage = Message<AddSpectator>;
using RemoveSpectatorMessage = Message<AddSpectator>;

// The room to watch as it stands.
struct AddSpectatorAck {
  // There is no message text beside the code here, unlike in RemoveSpectatorAck.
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
  // Dice of the table as a whole, in addition to the dice lists inside each entry of players.
  List<int32_t> dices;
  bool teamUp = false;
  List<Box<Spectator>> spectators;

  // Apart from DS, these keys are all found in RoomCheckAck with the same meaning. Keep them alike
  // if both answers are to be read the same way.
  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::errorCode>("ER"),
      Field<&T::roomCost>("RC"),
      Field<&T::roomId>("RI"),
      Field<&T::players>("PL"),
      Field<&T::gameMode>("GM"),
      Field<&T::gameType>("GT"),
      Field<&T::roomType>("RT"),
      Field<&T::matchType>("MT"),
      Field<&T::activeIndex>("AI"),
      Field<&T::timeLeft>("TL"),
      Field<&T::gameState>("GS"),
      Field<&T::turnTime>("TT"),
      Field<&T::playerCount>("PC"),
      Field<&T::gameEnd>("GE"),
      Field<&T::undoCost>("UC"),
      Field<&T::undoDisabled>("UND"),
      Field<&T::dices>("DS"),
      Field<&T::teamUp>("TU"),
      Field<&T::spectators>("S"));
};
using AddSpectatorAckMessage = Message<AddSpectatorAck>;

// Ends watching.
struct RemoveSpectatorAck {
  int32_t errorCode = 0;
  Text errorMessage;
  // Read together with tournamentState, which has a meaning of its own only for a tournament and
  // otherwise can stay None.
  MatchType matchType = MatchType::None;
  TournamentState tournamentState = TournamentState::None;
  // Separates leaving by choice from being removed; it is false unless set.
  bool selfRemove = false;  // at their own wish

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::errorCode>("ER"),
      Field<&T::errorMessage>("EM"),
      Field<&T::matchType>("MT"),
      Field<&T::tournamentState>("TS"),
      Field<&T::selfRemove>("SR"));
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
