/*
 * Plays stretches of a player's life in which the phone is closed, asleep, cut off or slow while
 * the server goes on, and checks that the two agree afterwards. BusyLife holds the phone, the
 * server and the clock they live by. Its Pass lets the phone take part, while moving the clock
 * alone after a pause or a close leaves the phone behind. Where the outcome hangs on luck, a test
 * seeds the server's chance with 1, 2, 3 and so on until the wanted case comes up, and fails at 50
 * instead of looping on.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "clubs/modals.h"
#include "engine/files.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "lobby/table_manager.h"
#include "net/network.h"
#include "rules/tournament_seats.h"
#include "server/chance.h"
#include "social/club_manager.h"
#include "social/modals.h"
#include "table/game_manager.h"
#include "tests/days/busy_life.h"
#include "tests/support/game/table_taps.h"
#include "wire/social/club_chat.h"
#include "wire/social/club_directory.h"

namespace game {
namespace {

// The server plays on, and tells the result when the game is opened again. The account has it then.
TEST(Away, AFinalCountsOnce) {
  // Some seeds lose the qualifier and prove nothing about the final, so the loop goes on until one
  // ends in it. Each seed gets a new life, and no coins carry over from the last try.
  bool wasInFinal = false;
  for (uint32_t seed = 1; !wasInFinal; ++seed) {
    ASSERT_LT(seed, 50u);
    BusyLife life;
    server::Chance().Seed(seed);
    life.Begin();
    life.Enrich();
    rules::GameConfiguration tournament = GameFor(wire::GameMode::OneVsOne);
    tournament.matchType = wire::MatchType::Tournament;
    The<GameManager>().Init(tournament);
    life.PassUntil([] { return The<GameManager>().gameState == wire::GameState::Active; });
    life.CloseGame();
    life.clock.Pass(2 * kHour);
    life.OpenGame();
    life.Pass(20);
    wasInFinal = The<GameManager>().gameState == wire::GameState::Over;
    if (!wasInFinal) continue;
    The<GameManager>().MoveToLobby();
    life.Pass(10);
    // An empty text means that phone and account agree; otherwise the failure prints the part that
    // differs. A prize counted both by the server and again by the phone would show up here.
    EXPECT_EQ(life.WrongBelongings(), "");
  }
}

// Its leader has edited it on another phone.
TEST(Away, TheClubIsAsItWasLeft) {
  // The edit reaches the phone once in the lobby and once at a table, where the club has to be
  // right after the way back.
  for (bool plays : {false, true}) {
    BusyLife life;
    life.Begin();
    TableManager::InScene()->OpenClub(false);
    life.Pass(2);
    if (plays) {
      The<GameManager>().Init(GameFor(wire::GameMode::FourPlayer));
      life.PassUntil([] { return The<GameManager>().gameState == wire::GameState::Active; });
    }
    life.PlayElsewhere([] {
      Network::Send("us", "CE",
                    wire::ClubGet{.type = wire::ClubType::CLOSE, .description = "We are old"});
    });
    life.Pass(3);
    if (plays) life.GoToLobby();
    const auto& club = The<ClubManager>().clubData;
    ASSERT_TRUE(club);
    EXPECT_EQ(club->description, "We are old") << plays;
    EXPECT_EQ(club->type, wire::ClubType::CLOSE);
  }
}

// The news of the player's own club would take its place.
TEST(Away, WhoWasNotAwayGoesOnLookingAtAnotherClub) {
  BusyLife life;
  life.Begin();
  TableManager::InScene()->OpenClub(false);
  life.Pass(2);
  const auto& clubs = life.server.clubs.All();
  auto other = std::ranges::find_if(
      clubs, [&](const auto& club) { return club->data.clubCode != life.Account().Club(); });
  // Must hold before the iterator is used below: a server with no club but the player's own would
  // give the end.
  ASSERT_NE(other, clubs.end());
  modals::OpenClubInfoModal((*other)->data.clubCode);
  life.Pass(2);
  // The feed begins anew, because a gift came too late.
  Network::Send("us", "CDM", wire::PostChat{.data = wire::ClubChatMessage()});
  life.Pass(2);
  EXPECT_TRUE(life.phone->Shows((*other)->data.clubCode));
}

// The phone is far behind the server, which has played for the player and won.
TEST(Away, WhoLeavesTakesTheirCoinsAlong) {
  bool hasWon = false;
  for (uint32_t seed = 1; !hasWon; ++seed) {
    ASSERT_LT(seed, 50u);
    BusyLife life;
    server::Chance().Seed(seed);
    life.Begin();
    auto& games = The<GameManager>();
    games.Init(GameFor(wire::GameMode::FourPlayer));
    life.PassUntil([&] { return games.gameState == wire::GameState::Active; });
    auto room = life.server.tables.GuestOf(life.Account()).room;
    int64_t coins = life.Account().user.coins;
    auto isRunning = [&] { return room->State() == wire::GameState::Active; };
    // The player is through once they have a rank above 0 while the room still plays on. The
    // server is asked, because the phone knows nothing of it yet.
    auto isThrough = [&] {
      auto players = room->DescribeAll(life.server.tables.GuestOf(life.Account()));
      return std::ranges::any_of(players, [&](const auto& player) {
        return player->id == life.Account().user.userId && player->rank > 0;
      });
    };
    while (isRunning() && !isThrough()) life.clock.Pass(5);
    // If the whole game ended within the same five seconds there is nothing left to leave, so
    // another seed is tried.
    if (!isRunning()) continue;
    games.GameQuit();
    life.Pass(1);
    life.phone->Tap("redBtn");
    life.PassUntil([&] { return life.IsInLobby(); });
    life.Pass(10);
    // Being through may also mean a place that pays nothing. Such a seed still has its belongings
    // compared, but the loop goes on until one has brought coins.
    hasWon = life.Account().user.coins > coins;
    EXPECT_EQ(life.WrongBelongings(), "");
  }
}

// The phone fell asleep before the answer, but the line did not break, and all that came since has
// waited. They have watched a film for a free undo.
TEST(Away, WhoSleptAsTheySatDownSeesTheTableAsItIs) {
  BusyLife life;
  life.Begin();
  life.Account().user.freeUndoCount = 1;
  auto& games = The<GameManager>();
  // The delay changes three times: 1 second while the seat is asked for, 120 during the first
  // second of sleep, and 0.03 for the other 119. The phone is put to sleep after half a second,
  // before the first answer is due, and sleeps for 120 seconds in all.
  life.delay = 1;
  rules::GameConfiguration game = GameFor(wire::GameMode::OneVsOne);
  game.freeUndoAdWatched = true;
  games.Init(game);
  life.Pass(0.5);
  life.phone->world.paused.Raise(true);
  life.delay = 120;
  life.clock.Pass(1);
  life.delay = 0.03;
  life.clock.Pass(119);
  life.phone->world.paused.Raise(false);
  life.PassUntil([&] { return life.phone->Shows("Your next undo is free!"); });
  life.Pass(5);
  auto& guest = life.server.tables.GuestOf(life.Account());
  ASSERT_TRUE(guest.room && games.gameData);
  // Compares each token with the server's own description, so a move that was skipped or played
  // twice on waking shows as a wrong position.
  for (const auto& player : guest.room->DescribeAll(guest)) {
    for (const auto& token : player->tokens) {
      EXPECT_EQ(games.gameData->GetPlayer(player->index)->tokenData[token->id]->position,
                token->position);
    }
  }
}

// The answer that gives them the seat has come, but was not played yet.
TEST(Away, WhoLosesTheLineAsTheySitDownHearsOfTheirFreeUndoOnce) {
  BusyLife life;
  life.Begin();
  auto& games = The<GameManager>();
  rules::GameConfiguration game = GameFor(wire::GameMode::OneVsOne);
  game.freeUndoAdWatched = true;
  games.Init(game);
  life.PassUntil([&] { return games.gameState == wire::GameState::Matching; });
  life.Sleep(1);
  life.PassUntil([&] { return life.phone->Shows("Your next undo is free!"); });
  life.Sleep(1);
  life.Pass(3);
  // The line breaks twice, before and after the message is seen, and the undo must still be
  // counted a single time.
  EXPECT_EQ(CurrentUser().freeUndoCountForSession, 1);
}

// The same between two games of a tournament: the final has begun without them.
TEST(Away, WhoSleptBetweenTwoGamesSeesTheFinalAsItIs) {
  BusyLife life;
  life.Begin();
  life.Enrich();
  auto& games = The<GameManager>();
  // Taken once as a reference: its room is the qualifier's when Decide is called below, and the
  // final's when the tokens are compared.
  auto& guest = life.server.tables.GuestOf(life.Account());
  rules::GameConfiguration tournament = GameFor(wire::GameMode::OneVsOne);
  tournament.matchType = wire::MatchType::Tournament;
  for (uint32_t seed = 1; !games.selfWon; ++seed) {
    ASSERT_LT(seed, 50u);
    if (games.gameConfiguration) games.MoveToLobby();
    life.Pass(2);
    server::Chance().Seed(seed);
    games.Init(tournament);
    life.PassUntil([&] { return games.gameState == wire::GameState::Active; });
    guest.room->Decide();
    // Inactive is the gap between the qualifier and the final, and the phone has to fall asleep in
    // it.
    life.PassUntil([&] { return games.gameState == wire::GameState::InActive; });
  }
  life.phone->world.paused.Raise(true);
  life.clock.Pass(200);
  life.phone->world.paused.Raise(false);
  life.Pass(3);
  ASSERT_TRUE(guest.room && games.gameData);
  EXPECT_EQ(games.gameState, wire::GameState::Active);
  for (const auto& player : guest.room->DescribeAll(guest)) {
    auto [room, seat] = rules::GetRoomAndPlayerIndex(player->index);
    for (const auto& token : player->tokens) {
      // The server also describes players of the other rooms. The phone's board is that of room 4,
      // the final, so a seat number from elsewhere would be compared with the wrong player.
      if (room != 4) continue;
      EXPECT_EQ(games.gameData->GetPlayer(seat)->tokenData[token->id]->position, token->position);
    }
  }
}

// The phone had kept it in the middle, and ends the application at the result.
TEST(Away, AGameOnOnePhoneIsNotOfferedAgainAfterItsEnd) {
  BusyLife life;
  life.Begin();
  auto& games = The<GameManager>();
  games.Init({.gameMode = wire::GameMode::OneVsOne,
              .gameType = wire::GameType::Ludo,
              .roomType = wire::RoomType::Quick,
              .numOfAI = 2});
  life.PassUntil([&] { return games.gameState == wire::GameState::Active; });
  life.phone->world.paused.Raise(true);
  // Falling asleep saves the running game. Without this check the test would also pass if nothing
  // had ever been saved.
  EXPECT_NE(YRPlayerPrefs::GetString(Prefs::SaveOfflineGame), "");
  life.phone->world.paused.Raise(false);
  life.PassUntil([&] { return games.gameState == wire::GameState::Over; }, 2 * kHour);
  life.CloseGame();
  life.OpenGame();
  EXPECT_EQ(YRPlayerPrefs::GetString(Prefs::SaveOfflineGame), "");
}

// Right after a tap, or as it sleeps in the middle of a game on one phone.
TEST(Away, NothingIsForgottenWhenThePhoneKillsTheGame) {
  BusyLife life;
  life.Begin();
  std::string settings = life.data.Folder() + "/AdvancedYRPlayerPrefs.txt";
  // Closing it here gives everybody time to write.
  auto kill = [&] {
    // Keeps the settings as they are at this moment and puts them back after closing, so whatever
    // was written during the close is lost, as in a real kill. A missing file counts as empty.
    std::string left = files::Read(settings).value_or("");
    life.CloseGame();
    files::Write(settings, left);
    life.OpenGame();
  };
  modals::OpenProfileSettingsModal();
  life.Pass(1);
  life.phone->Tap("sound");
  kill();
  // The fallback is true, so false can come only from a setting that was stored before the kill.
  EXPECT_FALSE(YRPlayerPrefs::GetBool(Prefs::Sound, true));

  The<GameManager>().Init({.gameMode = wire::GameMode::OneVsOne,
                           .gameType = wire::GameType::Ludo,
                           .roomType = wire::RoomType::Quick,
                           .numOfAI = 2});
  life.PassUntil([] { return The<GameManager>().gameState == wire::GameState::Active; });
  life.phone->world.paused.Raise(true);
  kill();
  EXPECT_NE(YRPlayerPrefs::GetString(Prefs::SaveOfflineGame), "");
}

// Their time goes on when they come back.
TEST(Away, WhoHasJustTakenARollBackStillHasATurnThatEnds) {
  BusyLife life;
  life.Begin();
  life.Enrich();
  auto& games = The<GameManager>();
  games.Init(GameFor(wire::GameMode::OneVsOne));
  // Rolls whenever the dice can be tapped, until the price of an undo appears, which means there
  // is a roll to take back.
  while (!life.phone->IsShown("costContainer")) {
    tests::TapTable(*life.phone, {"diceButton"});
    life.Pass(0.5);
  }
  life.phone->Tap("undoBtn");
  life.Sleep(1);
  // Nobody taps the dice any more, so the turn can pass to the other player only if its time runs
  // out after the sleep.
  life.PassUntil([&] {
    return games.gameState == wire::GameState::Active &&
           games.gameData->activeIndex != games.gameData->GetSelfIndex();
  });
}

// Until the answer comes, the board is the one before.
TEST(Away, ARollOnTheWayBackIsMadeAgain) {
  BusyLife life;
  life.Begin();
  YRPlayerPrefs::SetBool(Prefs::UndoActive, false);
  auto& games = The<GameManager>();
  games.Init(
      GameFor(wire::GameMode::OneVsOne, wire::RoomType::Classic, wire::GameType::SnakeAndLadder));
  life.PassUntil([&] { return tests::TableButton(*life.phone, {"diceButton"}); });
  life.Pass(1);
  // With a delay of 2 the answer to Reconnect is still on its way when the dice are tapped, so the
  // tap falls on the old board.
  life.delay = 2;
  games.Reconnect();
  tests::TapTable(*life.phone, {"diceButton"});
  life.Pass(7);
  EXPECT_TRUE(tests::TableButton(*life.phone, {"diceButton"}));
  auto& guest = life.server.tables.GuestOf(life.Account());
  EXPECT_TRUE(guest.room->DescribeAll(guest)[0]->lastRolls.empty());
}

}  // namespace
}  // namespace game
