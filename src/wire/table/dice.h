#pragma once

#include "wire/message.h"

namespace wire {

// Hands the turn to a seat, with the dice that it will roll.
struct TurnSwitch {
  int32_t activeIndex = 0;
  List<int32_t> dices;
  int32_t nextUndoCost = 0;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::activeIndex>("AI"),
      Field<&T::dices>("DS"),
      Field<&T::nextUndoCost>("NUC"));
};
using TurnSwitchMessage = Message<TurnSwitch>;

// A seat rolled the next of its dealt dice.
struct DiceRoll {
  int32_t activeIndex = 0;
  int32_t numDices = 0;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::activeIndex>("AI"),
      Field<&T::numDices>("ND"));
};
using DiceRollMessage = Message<DiceRoll>;

// Asks for more dealt dice.
struct FetchDice {
  int32_t activeIndex = 0;
  int32_t numDices = 0;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::activeIndex>("AI"),
      Field<&T::numDices>("ND"));
};
using FetchDiceMessage = Message<FetchDice>;

// More dealt dice, and how many to roll now.
struct FetchDiceAck {
  int32_t activeIndex = 0;
  int32_t numDices = 0;
  List<int32_t> dices;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::activeIndex>("AI"),
      Field<&T::numDices>("ND"),
      Field<&T::dices>("DS"));
};
using FetchDiceAckMessage = Message<FetchDiceAck>;

// Reserved in the protocol: nothing sends it.
struct GetDice {
  int32_t activeIndex = 0;
  int32_t numDices = 0;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::activeIndex>("AI"),
      Field<&T::numDices>("ND"));
};
using GetDiceMessage = Message<GetDice>;

// Replaces the dealt dice of a seat.
struct UpdateDice {
  int32_t activeIndex = 0;
  int32_t numDices = 0;
  List<int32_t> dices;
  bool rollDice = false;  // roll numDices of them at once
  int32_t nextUndoCost = 0;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::activeIndex>("AI"),
      Field<&T::numDices>("ND"),
      Field<&T::dices>("DS"),
      Field<&T::rollDice>("RD"),
      Field<&T::nextUndoCost>("NUC"));
};
using UpdateDiceMessage = Message<UpdateDice>;

// Grants an extra roll.
struct ExtraDiceRoll {
  int32_t activeIndex = 0;
  int32_t numDices = 0;
  List<int32_t> dices;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::activeIndex>("AI"),
      Field<&T::numDices>("ND"),
      Field<&T::dices>("DS"));
};
using ExtraDiceRollMessage = Message<ExtraDiceRoll>;

using DiceRecords = Records<
    TurnSwitch,
    TurnSwitchMessage,
    DiceRoll,
    DiceRollMessage,
    FetchDice,
    FetchDiceMessage,
    FetchDiceAck,
    FetchDiceAckMessage,
    GetDice,
    GetDiceMessage,
    UpdateDice,
    UpdateDiceMessage,
    ExtraDiceRoll,
    ExtraDiceRollMessage>;

}  // namespace wire
