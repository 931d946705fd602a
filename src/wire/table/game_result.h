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

  static constexpr auto wire = Fields(
      Field<&GameStart::gameState>("GS"),
      Field<&GameStart::turnTime>("TT"),
      Field<&GameStart::activeIndex>("AI"),
      Field<&GameStart::roomId>("RI"),
      Field<&GameStart::playerCount>("PC"),
      Field<&GameStart::dices>("DS"),
      Field<&GameStart::undoDisabled>("UND"),
      Field<&GameStart::channelCode>("CLC"));
};
using GameStartMessage = Message<GameStart>;

// Withdraws from a table that still waits for players.
struct GameCancel {
  int32_t index = 0;

  static constexpr auto wire = Fields(
      Field<&GameCancel::index>("IN"));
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

  static constexpr auto wire = Fields(
      Field<&GameEnd::gameEndMessage>("GM"),
      Field<&GameEnd::ranks>("RK"),
      Field<&GameEnd::roomIndex>("RI"),
      Field<&GameEnd::roomIndToId>("RII"),
      Field<&GameEnd::xp>("XP"),
      Field<&GameEnd::killCount>("KC"),
      Field<&GameEnd::goalCount>("GC"),
      Field<&GameEnd::killBoosterLeft>("KBL"),
      Field<&GameEnd::goalBoosterLeft>("GBL"),
      Field<&GameEnd::quest1Progress>("1"),
      Field<&GameEnd::quest2Progress>("2"),
      Field<&GameEnd::tournWinReward>("TWR"),
      Field<&GameEnd::lbPoints>("LBP"),
      Field<&GameEnd::draw>("DW"),
      Field<&GameEnd::clubPoints>("CP"),
      Field<&GameEnd::selfClubPoints>("SCP"),
      Field<&GameEnd::roomSummary>("RS"),
      Field<&GameEnd::recoveryCoins>("RCO"),
      Field<&GameEnd::recoveryGems>("RGM"));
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

  static constexpr auto wire = Fields(
      Field<&GameQuit::index>("IN"),
      Field<&GameQuit::xp>("XP"),
      Field<&GameQuit::killCount>("KC"),
      Field<&GameQuit::goalCount>("GC"),
      Field<&GameQuit::killBoosterLeft>("KBL"),
      Field<&GameQuit::goalBoosterLeft>("GBL"),
      Field<&GameQuit::quest1Progress>("1"),
      Field<&GameQuit::quest2Progress>("2"),
      Field<&GameQuit::gameEnd>("GE"),
      Field<&GameQuit::forceQuit>("FQ"),
      Field<&GameQuit::roomIndToId>("RII"));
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
