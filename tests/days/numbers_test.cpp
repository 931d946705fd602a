/*
 * Lets a player gain, spend or play, and then checks that phone and server agree. After deals the
 * screen's texts are compared before and after a new login; after games WrongBelongings must come
 * back empty; after a double tap the level in the account counts. Each test starts with Begin,
 * since the rest needs an open game.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <set>

#include "dice/modals.h"
#include "play/modals.h"
#include "server/login.h"
#include "table/game_manager.h"
#include "tests/days/busy_life.h"
#include "tests/server/table_client.h"

// Whatever a dialog gave or took, it shows what it opens with next, and the lobby what the server
// has written down.
namespace game {
namespace {

struct Deal {
  std::string_view screen;
  std::vector<const char*> taps;
};
const Deal kDeals[] = {{"magic chest", {"openButton", "collectButton"}},
                       {"wheel", {"readySpinWrapper/spinBtn", "congratsWrapper/Button"}},
                       {"magic roll", {"rollDiceCta"}},
                       {"cards", {"cards/back", "collectButton"}},
                       {"islands", {"buyBtn"}},
                       {"islands", {"tub/Button"}},
                       {"dice's level", {"upgradeBtn"}}};

struct Numbers : testing::Test, BusyLife {
  // But for those that count seconds.
  std::multiset<std::string> Texts() {
    // A multiset ignores the order of the texts but counts repeated ones. Both "9 s" and "9
    // seconds" stay out, as they would differ at the second look.
    std::multiset<std::string> texts;
    for (const std::string& text : phone->Texts()) {
      if (!text.ends_with(" s") && !text.ends_with(" seconds")) texts.insert(text);
    }
    return texts;
  }
};

TEST_F(Numbers, AgreeAfterEveryDeal) {
  Begin();
  phone->frame = 0.1f;
  for (const Deal& deal : kDeals) {
    SCOPED_TRACE(deal.screen);
    Enrich();
    const Screen& screen = *std::ranges::find(screens, deal.screen, &Screen::name);
    screen.open();
    Pass(3);
    for (const char* tap : deal.taps) {
      phone->Tap(tap);
      Pass(14);
    }
    auto open = Texts();
    Leave();
    Pass(8);
    auto lobby = Texts();
    // Logs in anew, so a number that only the phone had reckoned shows up as a difference in the
    // comparisons below.
    Sleep(1);
    Pass(3);
    Leave();
    EXPECT_EQ(lobby, Texts());
    screen.open();
    Pass(3);
    EXPECT_EQ(open, Texts());
    Leave();
  }
}

TEST_F(Numbers, OfAPriceArePaidOnceByAQuickFinger) {
  Begin();
  Enrich();
  modals::OpenDiceInfoModal("58");
  Pass(3);
  for (int level : {2, 3}) {
    // Found once per round, so the second tap hits the same spot 0.2 s later, whatever the first
    // changed there. Two taps raise the level by one: to 2, then to 3.
    Vec2 button = phone->Find("upgradeBtn").ToWorld() * Vec2();
    phone->TapAt(button);
    Pass(0.2);
    phone->TapAt(button);
    Pass(2);
    EXPECT_EQ(Account().user.dices["58"]->level, level);
  }
}

TEST_F(Numbers, AgreeAfterAGameWithBoosters) {
  Begin();
  Account().user.killBoosterLeft = Account().user.goalBoosterLeft = 2;
  Sleep(1);
  Pass(3);
  PlayGame(GameFor(wire::GameMode::FourPlayer, wire::RoomType::Classic), true);
  EXPECT_EQ(WrongBelongings(), "");
}

TEST_F(Numbers, AgreeWhenTheAccountComesBeforeTheResultIsShown) {
  Begin();
  rules::GameConfiguration tournament = GameFor(wire::GameMode::OneVsOne);
  tournament.matchType = wire::MatchType::Tournament;
  for (const auto& game : {GameFor(wire::GameMode::OneVsOne), tournament}) {
    Sleep(1);
    Pass(5);
    The<GameManager>().Init(game);
    PassUntil([] { return The<GameManager>().gameState == wire::GameState::Active; });
    auto room = server.tables.GuestOf(Account()).room;
    room->Decide();
    PassUntil([&] { return room->State() == wire::GameState::Over; }, kHour);
    // The room is over at the server while FinishGame has yet to run, so the account arrives first
    // and the result must not count on top of it.
    server::ShowAccount(*server.Find(Account().user.userId));
    FinishGame(false);
    Pass(5);
    EXPECT_EQ(WrongBelongings(), "");
  }
}

TEST_F(Numbers, AgreeWhenSomebodyLeavesAsAllAreGivenSomething) {
  Begin();
  Sleep(1);
  Pass(5);
  auto& games = The<GameManager>();
  auto game = GameFor(wire::GameMode::FourPlayer);
  games.Init(game);
  tests::TableClient leaver(server, clock, "another phone", 1);
  leaver.Join({.roomCost = game.roomCost,
               .gameMode = game.gameMode,
               .gameType = game.gameType,
               .roomType = game.roomType});
  PassUntil([&] { return games.gameState == wire::GameState::Active; });
  modals::OpenGiftModal(games.gameData->GetSelfIndex());
  Pass(1);
  leaver.Quit();
  // The dialog was opened while the leaver still had a seat; the gift is chosen after that.
  phone->Tap("300");
  server.tables.GuestOf(Account()).room->Decide();
  FinishGame(false);
  Pass(5);
  EXPECT_EQ(WrongBelongings(), "");
}

}  // namespace
}  // namespace game
