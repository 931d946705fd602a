#pragma once

#include "wire/message.h"

namespace wire {

// A seat moves a token.
struct TokenMove {
  int32_t tokenIndex = 0;
  int32_t activeIndex = 0;
  int32_t num = 0;    // die value
  int32_t start = 0;  // square before the move

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::tokenIndex>("TI"),
      Field<&T::activeIndex>("AI"),
      Field<&T::num>("NM"),
      Field<&T::start>("SP"));
};
using TokenMoveMessage = Message<TokenMove>;

// Takes back a roll.
struct DiceUndo {
  int32_t activeIndex = 0;
  int32_t numDices = 0;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::activeIndex>("AI"),
      Field<&T::numDices>("ND"));
};
using UndoMessage = Message<DiceUndo>;

// The dice after an undo.
struct UndoAck {
  int32_t activeIndex = 0;
  int32_t numDices = 0;
  int32_t consecutive = 0;
  List<int32_t> dices;
  List<int32_t> rolls;
  bool canNextUndo = false;
  int32_t nextUndoCost = 0;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::activeIndex>("AI"),
      Field<&T::numDices>("ND"),
      Field<&T::consecutive>("CS"),
      Field<&T::dices>("DS"),
      Field<&T::rolls>("RL"),
      Field<&T::canNextUndo>("NU"),
      Field<&T::nextUndoCost>("NUC"));
};
using UndoAckMessage = Message<UndoAck>;

// Up: the ad for a free undo was watched. Down: the undo is granted.
struct FreeUndoAdWatched {
  bool adWatched = false;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::adWatched>("AW"));
};
using FreeUndoAdWatchedMessage = Message<FreeUndoAdWatched>;

// The server plays the seat from now on.
struct ConvertBot {
  int32_t activeIndex = 0;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::activeIndex>("AI"));
};
using ConvertBotMessage = Message<ConvertBot>;

// The player has the seat back.
struct ConvertHuman {
  int32_t activeIndex = 0;
  float timeLeft = 0;  // seconds of the running turn

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::activeIndex>("AI"),
      Field<&T::timeLeft>("TL"));
};
using ConvertHumanMessage = Message<ConvertHuman>;

using MoveRecords = Records<
    TokenMove,
    TokenMoveMessage,
    DiceUndo,
    UndoMessage,
    UndoAck,
    UndoAckMessage,
    FreeUndoAdWatched,
    FreeUndoAdWatchedMessage,
    ConvertBot,
    ConvertBotMessage,
    ConvertHuman,
    ConvertHumanMessage>;

}  // namespace wire
