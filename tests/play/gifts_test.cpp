/*
 * Buys gifts at a served table and compares two purses, the player's own data and the account that
 * the server keeps. The fixture joins a game, waits until it is active and makes both purses
 * equal. Open then shows the gift window for a seat, and Choose taps a card by its price and gives
 * the server time to answer.
 */
#include "engine/toggle.h"
#include "examples/example.h"
#include "foundation/number_formatter.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "play/board/player_handler.h"
#include "play/modals.h"
#include "tests/support/game/served_table.h"
#include "wire/table/table_chat.h"

namespace game {
namespace {

// At a table of four, against bots that the server seats.
class GiftsTest : public ServedTable {
 protected:
  GiftsTest() {
    Me().gold = Me().gems = 100'000;
    Join({.gameMode = wire::GameMode::FourPlayer,
          .gameType = wire::GameType::Ludo,
          .roomType = wire::RoomType::Classic,
          .roomCost = 100});
    EXPECT_TRUE(Wait([&] { return games.gameState == wire::GameState::Active; }));
    Pass(1);
    // Joining has a cost of its own, so the count starts from what the server holds now; later
    // differences come from gifts alone.
    gold_ = account->user.coins;
    Me().gold = gold_;
  }
  void Open(int seat) {
    modals::OpenGiftModal(seat);
    game.Run(1);
  }
  void Choose(const char* price) {
    game.Tap(price);
    Pass(1);
  }
  int64_t gold_ = 0;
};

TEST_F(GiftsTest, OneIsPaidForTheOneWhoGetsIt) {
  Open(2);
  EXPECT_TRUE(game.Shows("A gift for " + games.gameData->GetPlayer(2)->name));
  Choose("100");
  EXPECT_EQ(Me().gold, gold_ - 100);
  EXPECT_EQ(account->user.coins, Me().gold) << "the server took the same";
  EXPECT_TRUE(YRPlayerPrefs::GetBool(Prefs::SentFirstGift));
}

TEST_F(GiftsTest, AllOthersCostAsManyTimes) {
  Open(1);
  game.Tap("sendAllToggle");
  EXPECT_TRUE(game.Shows("A gift for everyone"));
  Choose("300");  // a tomato for each of three, or a coffee
  EXPECT_EQ(account->user.coins, Me().gold);
  EXPECT_EQ(Me().gold, gold_ - 300);
  Open(games.gameData->GetSelfIndex());
  EXPECT_TRUE(game.Get<Toggle>("sendAllToggle").IsOn()) << "nobody gives to oneself";
}

TEST_F(GiftsTest, ASecondTapBuysNothing) {
  game.frame = 1.0f / 60;
  int64_t gems = Me().gems;
  modals::OpenGiftModal(2);
  // These taps fall while the window is still opening and must buy nothing, neither for gold nor
  // for gems.
  for (int tap = 0; tap < 12; ++tap) game.TapAt({-80, -200});
  Pass(1);
  ASSERT_EQ(std::pair(Me().gold, Me().gems), std::pair(gold_, gems));
  Object& card = game.Find("100");
  // The place is kept because the taps go on after the first has bought the gift, when the card
  // may be gone.
  Vec2 place = card.ToWorld() * card.LocalRect().Centre();
  for (int tap = 0; tap < 8; ++tap) game.TapAt(place);
  Pass(1);
  EXPECT_EQ(Me().gold, gold_ - 100);
  EXPECT_EQ(account->user.coins, Me().gold);
}

// Also after it was opened before.
TEST_F(GiftsTest, TheCardOfWhoGaveOneShowsWhatTheyHaveLeft) {
  game.OpenXml("<GameScene fill='true'><Box id='board'/><Include src='Table/Seat'/></GameScene>");
  auto& seat = *game.world.Find<PlayerHandler>();
  seat.Initialize(games.gameData->GetSelfIndex(), false, false);
  // The second round finds the profile opened before and the gold lowered by the first gift, so a
  // figure kept from the first opening would fail.
  for (int gift = 0; gift < 2; ++gift) {
    seat.OpenProfile();
    Pass(1);
    EXPECT_TRUE(game.Shows(NumberFormatter::ToSimpleK(double(Me().gold)))) << gift;
    ModalManager::Instance()->CloseTopModal();
    Open(2);
    Choose("100");
  }
}

TEST_F(GiftsTest, TheyWaitForSomebodyToGetThem) {
  int self = games.gameData->GetSelfIndex();
  Open(2);
  // The others leave while the window is already open, so the receiver has to be checked again at
  // the purchase.
  for (const auto& player : games.gameData->GetPlayers()) {
    if (player->index != self) player->playerState = rules::PlayerState::Left;
  }
  Choose("100");
  EXPECT_EQ(Me().gold, gold_);
  EXPECT_FALSE(ModalManager::Instance()->IsModalOpen()) << "its receiver has left";
  Open(self);
  EXPECT_TRUE(game.Shows("Waiting for a player"));
}

TEST_F(GiftsTest, WithoutTheMoneyTheStoreOpens) {
  // The card for 2 is priced in gems, and one gem is too few.
  Me().gems = 1;
  Open(1);
  Choose("2");
  EXPECT_EQ(Me().gems, 1);
  EXPECT_TRUE(ModalManager::Instance()->IsModalOpenByName("StoreModal"));

  // The stake is taken when the game begins.
  games.gameState = wire::GameState::Matching;
  // Before the game begins the stake of 100 is still owed, so 199 - 100 = 99 may be spent. A gift
  // for 100 is refused although the purse holds more.
  Me().gold = 199;
  Open(1);
  EXPECT_TRUE(game.Shows("99"));
  Choose("100");
  EXPECT_EQ(Me().gold, 199);
}

}  // namespace
}  // namespace game
