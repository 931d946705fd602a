#pragma once

#include "wire/common.h"
#include "wire/message.h"
#include "wire/table/game_enums.h"

namespace wire {

// Opens a game.
struct GameStart {
  GameState gameState = GameState::InActive;
  float turnTime = 0;  // seconds
  int32_t activeIndex = 0;
  Text roomId;
  int32_t playerCount = 0;
  List<int32_t> dices;
  bool undoDisabled = false;
  Text channelCode;  // chat channel of the table

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::gameState>("GS"),
      Field<&T::turnTime>("TT"),
      Field<&T::activeIndex>("AI"),
      Field<&T::roomId>("RI"),
      Field<&T::playerCount>("PC"),
      Field<&T::dices>("DS"),
      Field<&T::undoDisabled>("UND"),
      Field<&T::channelCode>("CLC"));
};
using GameStartMessage = Message<GameStart>;

// Withdraws from a table that still waits for players.
struct GameCancel {
  int32_t index = 0;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::index>("IN"));
};
using GameCancelMessage = Message<GameCancel>;

// The result of a game.
struct GameEnd {
  Text gameEndMessage;  // locale tag, or a text made on the device
  List<int32_t> ranks;  // by seat; 0 for none
  int32_t roomIndex = 0;
  List<Text> roomIndToId;
  int32_t xp = 0;
  int32_t killCount = 0;
  int32_t goalCount = 0;
  int32_t killBoosterLeft = 0;
  int32_t goalBoosterLeft = 0;
  int32_t quest1Progress = 0;
  int32_t quest2Progress = 0;
  List<Box<ChestRewardData>> tournWinReward;
  List<int32_t> lbPoints;  // by seat
  bool draw = false;
  List<int32_t> clubPoints;  // by seat
  int32_t selfClubPoints = 0;
  Text roomSummary;           // goes back with the ad reward request
  int32_t recoveryCoins = 0;  // can be won back with an ad
  int32_t recoveryGems = 0;   // the same

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::gameEndMessage>("GM"),
      Field<&T::ranks>("RK"),
      Field<&T::roomIndex>("RI"),
      Field<&T::roomIndToId>("RII"),
      Field<&T::xp>("XP"),
      Field<&T::killCount>("KC"),
      Field<&T::goalCount>("GC"),
      Field<&T::killBoosterLeft>("KBL"),
      Field<&T::goalBoosterLeft>("GBL"),
      Field<&T::quest1Progress>("1"),
      Field<&T::quest2Progress>("2"),
      Field<&T::tournWinReward>("TWR"),
      Field<&T::lbPoints>("LBP"),
      Field<&T::draw>("DW"),
      Field<&T::clubPoints>("CP"),
      Field<&T::selfClubPoints>("SCP"),
      Field<&T::roomSummary>("RS"),
      Field<&T::recoveryCoins>("RCO"),
      Field<&T::recoveryGems>("RGM"));
};
using GameEndMessage = Message<GameEnd>;

// A player leaves a running game.
struct GameQuit {
  int32_t index = 0;
  int32_t xp = 0;
  int32_t killCount = 0;
  int32_t goalCount = 0;
  int32_t killBoosterLeft = 0;
  int32_t goalBoosterLeft = 0;
  int32_t quest1Progress = 0;
  int32_t quest2Progress = 0;
  Box<GameEnd> gameEnd;    // the leaving player's own result
  bool forceQuit = false;  // left to accept an invitation
  List<Text> roomIndToId;

  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::index>("IN"),
      Field<&T::xp>("XP"),
      Field<&T::killCount>("KC"),
      Field<&T::goalCount>("GC"),
      Field<&T::killBoosterLeft>("KBL"),
      Field<&T::goalBoosterLeft>("GBL"),
      Field<&T::quest1Progress>("1"),
      Field<&T::quest2Progress>("2"),
      Field<&T::gameEnd>("GE"),
      Field<&T::forceQuit>("FQ"),
      Field<&T::roomIndToId>("RII"));
};
using GameQuitMessage = Message<GameQuit>;

using GameResultRecords = Records<
    GameStart,
    GameStartMessage,
    GameCancel,
    GameCancelMessage,
    GameEnd,
    GameEndMessage,
    GameQuit,
    GameQuitMessage>;

}  // namespace wire
