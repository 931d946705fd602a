/*
 * Shows a table at chosen moments of a game by composing a RoomCheckAck and feeding it to the game
 * manager as if the player were reconnecting. GuestsTable makes the basic state, OwnTurn and
 * VeskoTable build on it, and entries adjust the result before passing it to Return. Return opens
 * the table and runs frames, so parts such as the chat or the board may be used only after it.
 * Play takes a different path and starts a new game against bots through Init.
 */
#include <stdexcept>

#include "account/user_manager.h"
#include "examples/example.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "foundation/yr_time.h"
#include "play/board/chat_ui.h"
#include "play/board/undo_handler.h"
#include "play/modals.h"
#include "table/game_manager.h"
#include "table/table_parts.h"
#include "wire/table/room_check.h"

namespace examples {
namespace {

using wire::GameType;

// A table with bots, as one with people looks.
template <GameType type>
void Play() {
  // The game type is a template argument, so each instance is a plain function that can stand in
  // the list without a lambda. Snakes and ladders is set up for two, other types for four.
  rules::GameConfiguration game;
  game.gameMode =
      type == GameType::SnakeAndLadder ? wire::GameMode::OneVsOne : wire::GameMode::FourPlayer;
  game.gameType = type;
  game.roomType = wire::RoomType::Classic;
  game.roomCost = 1000;
  game.isRemoteGame = true;
  game.againstAI = true;
  game::The<game::GameManager>().Init(game);
}

using wire::PlayerInfo;
using wire::PlayerState;
using wire::PlayerType;

wire::List<wire::Box<wire::TokenInfo>> Pawns(std::initializer_list<int> squares) {
  auto pawns = wire::List<wire::Box<wire::TokenInfo>>::Empty();
  for (int square : squares) {
    // The id is the list's size before the pawn is added, so ids count up from 0: for {0, 12, 33,
    // 0} the pawn with id 2 stands on 33. Several pawns may share a square.
    pawns.push_back(wire::TokenInfo{.id = int(pawns.size()), .position = square});
  }
  return pawns;
}

// The name serves as the id too, so guests at one table need different names.
PlayerInfo Guest(int seat, const char* name, const char* avatar, int lastRoll,
                 std::initializer_list<int> squares) {
  return {.index = seat,
          .id = name,
          .name = name,
          .avatarId = avatar,
          .playerType = PlayerType::Remote,
          .tokens = Pawns(squares),
          .lastRolls = {lastRoll}};
}

// Four guests in the middle of a game. The player has sent gifts before.
wire::RoomCheckAck GuestsTable() {
  PlayerInfo self = Guest(0, "Player 1", "avatar_7", 5, {0, 12, 33, 0});
  // The player starts out as a guest, then gets the current user's id and the type Self, which
  // mark this seat as the player's own.
  self.id = std::string(game::CurrentUser().id);
  self.playerType = PlayerType::Self;
  // This and the preference below go into shared state, not into the answer, so they remain set
  // for examples opened later.
  game::CurrentUser().gameStat.gamesPlayed = 60;
  game::YRPlayerPrefs::SetBool(game::Prefs::SentFirstGift, true);
  return {.coins = 48'250,
          .gems = 320,
          .roomCost = 1'000,
          .roomId = "31",
          .players = {self, Guest(1, "Player 12", "avatar_3", 2, {0, 0, 27, 4}),
                      Guest(2, "Player 4821", "avatar_12", 6, {9, 44, 0, 0}),
                      Guest(3, "Christopher", "avatar_20", 3, {0, 18, 0, 38})},
          .gameMode = wire::GameMode::FourPlayer,
          .gameType = GameType::Ludo,
          .roomType = wire::RoomType::Classic,
          .activeIndex = 1,
          .timeLeft = 9,
          .gameState = wire::GameState::Active,
          .turnTime = 12,
          .playerCount = 4,
          .undoCost = {5, 10, 20},
          .nextUndoCost = 5,
          .maxUndoCost = 3};
}

// The player has rolled and may move; one roll waits.
wire::RoomCheckAck OwnTurn() {
  // GuestsTable composes a new answer at each call, so changes made here don't reach other
  // examples.
  wire::RoomCheckAck table = GuestsTable();
  table.activeIndex = 0;
  table.players[0]->rolls = {6, 5};
  table.players[0]->lastRolls = {5};
  return table;
}

wire::RoomCheckAck VeskoTable() {
  wire::RoomCheckAck table = OwnTurn();
  table.gameType = GameType::Vesko;
  // Gives the seats {2, 3}, {3, 3}, {4, 3} and {5, 3}. The player's own pair is then overwritten
  // below, so this loop has to come first.
  for (auto& player : table.players) player->lastRolls = {player->index + 2, 3};
  table.players[0]->rolls = {5, 3};
  table.players[0]->lastRolls = {5, 3};
  return table;
}

// Opens the given table. Mode, type, room and cost are taken from the answer itself, so an entry
// has to change them before this call to keep the configuration and the answer in agreement.
void Return(const wire::RoomCheckAck& table) {
  auto& games = game::The<game::GameManager>();
  games.Reconnect({.gameMode = table.gameMode,
                   .gameType = table.gameType,
                   .roomType = table.roomType,
                   .roomCost = table.roomCost,
                   .isRemoteGame = true},
                  false, table.gameState);
  // The answer is queued after the reconnect, and the frames that follow give the game the chance
  // to handle it. They pass a time of 0, so they don't advance the clock by themselves.
  games.Enqueue(table);
  engine::World::Current()->Frame(0);
  engine::World::Current()->Frame(0);
  // Stops here with a clear message, so that entries can follow gameData after Return without
  // testing it.
  if (!games.gameData) throw std::runtime_error("the table does not open");
}

// Finds a part of the open table by its type, so it belongs after Return. It throws where the part
// is absent, which spares callers a null check.
template <class Part>
Part& OfTable() {
  Part* part = engine::World::Current()->Find<Part>();
  if (!part) throw std::runtime_error("the table does not show it");
  return *part;
}

// The server plays for the player; one has finished, one has left.
void ReturnToPlayedSeat() {
  wire::RoomCheckAck table = GuestsTable();
  table.players[0]->playerType = PlayerType::SelfBot;
  table.players[1]->playerState = PlayerState::Completed;
  table.players[1]->rank = 1;
  // The goal count follows the pawns on 99: four of them here with a count of 4, one for seat 3
  // with a count of 1. Change both together.
  table.players[1]->tokens = Pawns({99, 99, 99, 99});
  table.players[1]->goalCount = 4;
  table.players[3]->tokens = Pawns({99, 18, 0, 38});
  table.players[3]->goalCount = 1;
  table.players[2]->playerState = PlayerState::Left;
  // Seat 1 has finished and seat 2 has left, so the turn is given to a seat that still plays.
  table.activeIndex = 3;
  Return(table);
}

const Examples table = {
    {"Seat", [] { Return(GuestsTable()); }},
    {"SeatPlayed", &ReturnToPlayedSeat},
    {"SeatLongNames",
     [] {
       wire::RoomCheckAck table = GuestsTable();
       // Only the shown names change; the ids stay. Besides two long Latin names there is one in
       // Arabic script, which runs from right to left, and one in Bengali.
       const char* names[] = {"Maximilian Otto", "Wilhelmina", "عبد الرحمن بن خالد",
                              "মোহাম্মদ রফিকুল"};
       for (int i = 0; i < 4; ++i) table.players[size_t(i)]->name = names[i];
       table.roomCost = 250'000;
       Return(table);
     }},
    {"EmojiWrapper",
     [] {
       wire::RoomCheckAck table = GuestsTable();
       table.gameMode = wire::GameMode::Private;
       Return(table);
       OfTable<game::ChatUI>().EmojiOpen();
     }},
    // The last minute of an event.
    {"InfoPanel",
     [] {
       // The event's time belongs to the user, not to the table, so it is filled in before the
       // table opens. The duration and the end time both say 59 seconds and must agree.
       wire::LbTime& time = game::CurrentUser().lbEventInfo.Make().time.Make();
       time.maxDuration = 3'600;
       time.playDuration = 59;
       time.playTime = game::YRTime::UtcAfter(59);
       wire::RoomCheckAck table = GuestsTable();
       table.lbEventId = "wins";
       Return(table);
     }},
    {"SpeechBubble",
     [] {
       Return(GuestsTable());
       auto& board = game::The<game::GameManager>().Board();
       board.NewEmoji(4, 0);
       board.NewMessage("NICE_MOVE", 2);
     }},
    {"GameScene", &Play<GameType::Ludo>},
    {"LudoBoard", [] { Return(OwnTurn()); }},
    {"VeskoBoard", [] { Return(VeskoTable()); }},
    {"TeamHandler",
     [] {
       wire::RoomCheckAck table = OwnTurn();
       // The team game is stated twice, as the mode and as a flag, and both are set before Return.
       table.gameMode = wire::GameMode::Teamup;
       table.teamUp = true;
       Return(table);
     }},
    {"SnakeBoard",
     [] {
       wire::RoomCheckAck table = GuestsTable();
       table.gameType = GameType::SnakeAndLadder;
       table.gameMode = wire::GameMode::OneVsOne;
       table.playerCount = 2;
       // The new list is built from copies of the first and third player before it replaces the
       // old one. Seat 2 now stands at position 1 but keeps its index of 2.
       table.players = {*table.players[0], *table.players[2]};
       table.players[0]->tokens = Pawns({24});
       table.players[1]->tokens = Pawns({61});
       // This names a player by index, not by position in the list, so 2 means the second of the
       // two players here.
       table.activeIndex = 2;
       Return(table);
     }},
    // A private one, while the player waits for a friend.
    {"SnakeBoardWaiting",
     [] {
       wire::RoomCheckAck table = GuestsTable();
       table.gameType = GameType::SnakeAndLadder;
       table.gameMode = wire::GameMode::Private;
       table.gameState = wire::GameState::Matching;
       table.playerCount = 2;
       table.timeLeft = 0;
       // One player is left while playerCount stays at 2, so a place remains free. Return also
       // passes the Matching state on to the reconnect.
       table.players = {*table.players[0]};
       table.players[0]->tokens = Pawns({0});
       table.roomId = "48213";
       Return(table);
     }},
    // The final of a tournament, seen by those who are out.
    {"SpectatorScreen",
     [] {
       wire::RoomCheckAck table = GuestsTable();
       Return(table);
       // Indices 0 to 3 become 8 to 11. This comes after the table has opened with its usual seats
       // and before the list goes into the spectator's answer.
       for (auto& player : table.players) player->index += 8;  // the room of the final
       wire::AddSpectatorAck watched{.roomCost = table.roomCost,
                                     .roomId = table.roomId,
                                     .players = table.players,
                                     .gameMode = table.gameMode,
                                     .gameType = table.gameType,
                                     .roomType = table.roomType,
                                     .matchType = wire::MatchType::Tournament,
                                     .activeIndex = 1,
                                     .timeLeft = 9,
                                     .gameState = wire::GameState::Active,
                                     .turnTime = 12,
                                     .playerCount = 4};
       // Adds twelve spectators, with ids "1" to "12" and avatars to match.
       for (int i = 1; i < 13; ++i) {
         watched.spectators.push_back(wire::Spectator{.userId = std::to_string(i),
                                                      .avatarId = "avatar_" + std::to_string(i)});
       }
       // This answer goes straight to the audience part instead of through the queue that Return
       // uses.
       game::The<game::GameManager>().With().audience.AddSpectatorAck(watched);
     }},
    // Parts of a table can't stand alone.
    {"FourCornerBoard", &Play<GameType::Ludo>},
    // In a tournament, where no prizes stand above the board.
    {"GameHud",
     [] {
       Return(GuestsTable());
       // The table was opened as a game for four; the tournament's configuration is handed to the
       // display alone.
       game::The<game::GameManager>().Hud().UpdateInfo({.gameMode = wire::GameMode::OneVsOne,
                                                        .gameType = GameType::Ludo,
                                                        .roomType = wire::RoomType::QuickArrow,
                                                        .matchType = wire::MatchType::Tournament,
                                                        .roomCost = 500,
                                                        .isRemoteGame = true});
     }},
    {"ChatUI",
     [] {
       Return(GuestsTable());
       auto& lines = *game::The<game::GameManager>().gameData;
       // The last number is the sender's seat and has to fit the name: "Player 4821" sits at 2 in
       // GuestsTable. The flag is true only for the player's own line.
       lines.AddChatMessages({"Have fun", "Player 4821", false, 2});
       lines.AddChatMessages({"That was so close that I almost dropped my phone into the soup",
                              "Christopher", false, 3});
       lines.AddChatMessages({"Watch my last pawn!", "Player 1", true, 0});
       lines.AddChatMessages({"مباراة جميلة", "Player 12", false, 1});
       // The chat is opened once the lines are in place.
       OfTable<game::ChatUI>().ChatOpen();
     }},
    {"UndoAd",
     [] {
       game::UserData& player = game::CurrentUser();
       // Sets this one experiment and leaves the others as they are, before the table opens.
       player.experimentData["FUXP"] = 2;
       player.freeUndoAdsEnabled = true;
       player.freeUndoCount = 1;
       Return(OwnTurn());
     }},
    {"UndoHandler",
     [] {
       Return(OwnTurn());
       // The 9 and 12 repeat timeLeft and turnTime of GuestsTable, so the undo's clock agrees with
       // the turn.
       OfTable<game::UndoHandler>().EnableForTime(20, 9, 12);
     }},
    {"SnakeLadderRulesModal", [] { game::modals::OpenSnakeLadderRulesModal(); }},
};

}  // namespace
}  // namespace examples
