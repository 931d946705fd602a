/*
 * Drives the reward screens through a simulated game: films, the reward box, quests, card picks,
 * magic chests, the wheel and the dice. A typical test puts numbers into the user, opens a dialog,
 * lets game time pass with Run, and then either raises an event or feeds in a server reply with
 * Answer. Results are read from the texts and buttons on the screen and from the codes of the
 * messages sent. Many cases close a dialog while a reply or an animation is pending and open it
 * again, so the order of Answer, Run and CloseTopModal is what they test.
 */
#include <gmock/gmock.h>

#include "account/config_manager.h"
#include "account/user_manager.h"
#include "economy/games/magic_roll_layer.h"
#include "economy/games/mini_game.h"
#include "economy/games/pick_card_layer.h"
#include "economy/modals.h"
#include "economy/quest_manager.h"
#include "economy/rewards/rewarded_ads_layer.h"
#include "engine/particles.h"
#include "examples/example.h"
#include "foundation/event_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "social/friends_manager.h"
#include "tests/support/game/online_player.h"
#include "tests/support/game/player.h"
#include "wire/economy/ad_reward.h"
#include "wire/economy/card_bonus.h"
#include "wire/economy/chest.h"
#include "wire/economy/magic_roll.h"
#include "wire/economy/reward_config.h"
#include "wire/economy/spin.h"

namespace game {
namespace {

using wire::GameCurrencyType;

class RewardScreens : public OnStage {
 protected:
  // Runs one and a half seconds after opening, so that the checks that follow see the screen once
  // it has settled and not its first frame.
  void Open(const char* example) {
    examples::Examples::Find(example)->open();
    game.Run(1.5f);
  }
};

TEST_F(RewardScreens, ThePageTellsWhatIsOpen) {
  user.gameStat.gamesPlayed = 3;
  Open("RewardsPage");
  EXPECT_TRUE(game.Shows("Roll!") && game.Shows("Pick"));
  EXPECT_TRUE(game.Shows("New films in"));
  // A change to the user is not announced by itself. The event comes after the assignment, so the
  // open page already finds the new count when it reacts.
  user.adNum = 2;
  Raise("hud-update");
  game.Run();
  EXPECT_TRUE(game.Shows("Watch"));
}

TEST_F(RewardScreens, AfterTheLastFilmThereIsNoneToWatch) {
  Open("RewardedAdScreen");
  EXPECT_TRUE(game.Shows("1,000 Coins") && game.Shows("Watch"));
  user.adNum = 6;
  wire::AdRewardAck answer{.adNumber = 6};
  // The payload holds a pointer to the local answer, which therefore has to stay alive while the
  // event is handled. The count stands in the user as well, so both places say 6.
  Raise("ad-reward", EventDataAdRewardAck{&answer});
  game.Run();
  EXPECT_FALSE(game.Shows("Watch"));
  EXPECT_FALSE(The<ModalManager>().IsModalOpenByName("ChestBoxNew"));
}

// Six films is the count at which the test before finds nothing left to watch. With no time left,
// opening the layer has to start a new round: the button is back and the remaining time has been
// set again, to more than 43,000 even after the second that has run.
TEST_F(RewardScreens, TheCinemaBeginsAnewWhenItsTimeWasOverBefore) {
  user.adNum = 6;
  user.adRewardTimeLeft = 0;
  modals::OpenRewardedAdsLayer();
  game.Run(1);
  EXPECT_TRUE(game.Shows("Watch"));
  EXPECT_GT(user.adRewardTimeLeft, 43'000);
}

TEST_F(RewardScreens, TheRewardBoxFillsPointByPoint) {
  Open("RewardBox");
  EXPECT_TRUE(game.Shows("2/6"));
  user.adNum = 3;
  wire::AdRewardAck answer{.adNumber = 3};
  Raise("ad-reward", EventDataAdRewardAck{&answer});
  game.Run(1);
  EXPECT_TRUE(game.Shows("+1K"));
  // The point counts on the screen once the prize is taken: the box goes from 2/6 to 3/6 after
  // Collect, and the prize text has to be gone by then.
  game.Tap("Collect");
  game.Run(0.5f);
  EXPECT_TRUE(game.Shows("3/6"));
  EXPECT_FALSE(game.Shows("+1K"));
}

TEST_F(RewardScreens, AQuestIsFinishedOnceItsBarIsFull) {
  Open("QuestModal");
  ASSERT_TRUE(game.Shows("4/10"));
  // The quest data is updated before the event, so the bar has a target to fill towards. It must
  // show 10/10 at 1.2 seconds and be gone at 1.6, which leaves the player a moment to see it full.
  The<QuestManager>().UpdateQuestData(0, 10);
  Raise("quest-reward");
  game.Run(1.2f);
  EXPECT_TRUE(game.Shows("10/10"));
  game.Run(0.4f);
  EXPECT_FALSE(game.Shows("10/10"));
}

// Against the real server, which decides what lies on the card.
TEST(MagicPick, AFreeCardPaysAndThenTheNextCardsLieThere) {
  tests::OnlinePlayer online;
  tests::Harness& game = online.game;
  auto wait = [&](auto holds) { online.Wait(holds); };
  UserData& user = CurrentUser();
  ASSERT_TRUE(user.CanCollectBonus());
  // The server chooses the prize, so the test adds up gold, gems and boost time: whichever of them
  // the card pays, the sum grows. The cast makes the boost time a whole number for the addition.
  auto wealth = [&] { return user.gold + user.gems + int64_t(user.xpBoostTime); };
  int64_t before = wealth();
  modals::OpenPickCardLayer();
  wait([&] { return game.Shows("Pick a card"); });
  game.TapAt({0, 80});
  wait([&] { return game.Shows("Collect"); });
  EXPECT_GT(wealth(), before);
  EXPECT_FALSE(user.CanCollectBonus());
  game.Tap("Collect");
  wait([&] { return game.Shows("Next free card in"); });
  game.Tap("closeBtn");
  game.Run(1);
  EXPECT_FALSE(The<ModalManager>().IsModalOpen());
}

// Opened anew before the answer, they show what it leaves.
TEST_F(LoggedIn, GamesOfChanceFollowAnAnswerThatComesLate) {
  // Closes what is on top, gives it a second to go away, and opens the dialog afresh. The new
  // dialog has no part in the request that the old one sent, and still has to deal with the reply.
  auto openAnew = [&](auto open) {
    The<ModalManager>().CloseTopModal();
    game.Run(1);
    open();
    game.Run(2);
  };
  The<ConfigManager>().UpdateSpinConfig(
      wire::SpinConfig{.elements = {wire::SpinElement{.type = 1, .value = 100}}});
  Me().spins = {"fb-2:7", "fb-3:8"};
  openAnew(&modals::OpenMiniGame);
  game.world.Find<MiniGame>()->OnSpinClicked();
  openAnew(&modals::OpenMiniGame);
  // The spin was clicked in the first dialog, but the reply reaches the second one, which has to
  // take over the result.
  Answer("USA", wire::UseSpinAck{});
  game.Run();
  EXPECT_TRUE(game.Shows("1/50"));

  // Both ways to a card are tried. In the first round the bonus time is 0 and the player owns no
  // cards, so the pick is free; in the second 600 is left and one owned card is used.
  for (bool isFree : {true, false}) {
    Me().dailyBonusTime = isFree ? 0 : 600;
    Me().cardsCount = isFree ? 0 : 1;
    wire::CardBonus cards{.dbTimeLeft = int32_t(Me().dailyBonusTime)};
    cards.quantity = {100, 200, 300};
    cards.type = {GameCurrencyType::Gold, GameCurrencyType::Gold, GameCurrencyType::Gold};
    openAnew(&modals::OpenPickCardLayer);
    Answer("CB", cards);
    game.Run(2);
    // Opening the dialog can send requests of its own. Clearing here makes the comparison below
    // cover just what the click sends.
    sent.clear();
    game.world.Find<PickCard>()->OnClick();
    EXPECT_EQ(SentCodes(), "CBS");
    openAnew(&modals::OpenPickCardLayer);
    // Without a reply the reopened dialog has to offer the cards as if nothing had been picked.
    // The reply then moves it on to the offer that follows a pick.
    EXPECT_TRUE(game.Shows("Pick a card")) << isFree;
    Answer("CBS", wire::CardSelectResponse{
                      .quantity = 100, .type = GameCurrencyType::Gold, .dbTimeLeft = 600});
    game.Run(2);
    EXPECT_TRUE(game.Shows("10× better!")) << isFree << testing::PrintToString(game.Texts());
  }
}

struct CardOfGems : LoggedIn {
  void Deal() {
    wire::CardBonus cards;
    cards.quantity = {4, 4, 4};
    cards.type = {GameCurrencyType::Gem, GameCurrencyType::Gem, GameCurrencyType::Gem};
    Answer("CB", cards);
  }
  // Leaves the dialog with one card clicked and the choice unanswered, so that each test can send
  // its own CBS reply. The cards are dealt after opening, because it is the dialog that asks for
  // them, and the two seconds let them come to rest before the click.
  void Pick() {
    modals::OpenPickCardLayer();
    Deal();
    game.Run(2);
    game.world.Find<PickCard>()->OnClick();
  }
};

TEST_F(CardOfGems, FliesAsWhatItBrought) {
  Pick();
  Answer("CBS",
         wire::CardSelectResponse{.quantity = 4, .type = GameCurrencyType::Gem, .dbTimeLeft = 600});
  game.Run(2);
  game.Tap("Collect");
  // No frame runs between the tap and this search, so the particles must be created by the tap
  // itself. They are looked for below the layer's owner, which therefore has to be their parent.
  auto* flying = game.world.Find<PickCardLayer>()->Owner().GetInChildren<Particles>();
  EXPECT_EQ(flying->sprite, FindSprite("Sprites/currency/gem"));
}

TEST_F(CardOfGems, IsFollowedByTheSecondOneThatAFilmHasPaid) {
  Me().dailyBonusTime = 0;
  Pick();
  Answer("CBS",
         wire::CardSelectResponse{
             .quantity = 4, .type = GameCurrencyType::Gem, .dbTimeLeft = 600, .pickAgainGems = 1});
  game.Run(2);
  Answer("CBSAA", wire::CardSelectAgainAck{.quantity = 4, .type = GameCurrencyType::Gem});
  sent.clear();
  std::vector<PickCard*> cards;
  game.world.Find<PickCardLayer>()->Owner().CollectInChildren(cards);
  // Clicks each card, since the test does not know which one is already turned. Clicks on a turned
  // card must do no harm, and the second gem card must turn without another request.
  for (PickCard* card : cards) card->OnClick();
  game.Run(2);
  EXPECT_TRUE(game.Shows("Collect"));
  EXPECT_EQ(SentCodes(), "") << "what is on it came with the answer";
}

// Left and opened anew before the answer, the dialog has asked for cards twice.
TEST_F(CardOfGems, TurnsAlsoWhenCardsAreDealtOnceMore) {
  Pick();
  // The second deal arrives between the click and its reply. It must not make the layer forget
  // which card is waiting to be turned.
  Deal();
  Answer("CBS",
         wire::CardSelectResponse{.quantity = 4, .type = GameCurrencyType::Gem, .dbTimeLeft = 600});
  game.Run(2);
  EXPECT_TRUE(game.Shows("Collect"));
}

TEST_F(CardOfGems, CanBeLeftWhenItIsRefusedWhateverClosesTheMessage) {
  Pick();
  Answer("CBS", wire::CardSelectResponse{.error = 1});
  // Closes the message through the manager and not by its own button. The way out of the dialog
  // must not depend on that button's handler, or the player would be stuck behind a refused card.
  The<ModalManager>().CloseCommonModal();
  game.Run(1);
  EXPECT_TRUE(game.IsShown("closeBtn"));
}

TEST_F(LoggedIn, CardsThatCouldNotBeDealtAreAskedForAgain) {
  for (float untilFree : {0.0f, 600.0f}) {
    Me().dailyBonusTime = untilFree;
    // Without this the second round could start with cards left over from earlier, and the dialog
    // would have no reason to ask.
    Me().cardBonus = nullptr;
    modals::OpenPickCardLayer();
    Answer("CB", wire::CardBonus{.dbTimeLeft = int32_t(untilFree), .error = 1});
    The<ModalManager>().CloseCommonModal();
    The<ModalManager>().CloseTopModal();
    game.Run(1);
    // The refused deal must not be kept as if it were a set of cards. After the list is cleared,
    // the next opening has to send CB once more, whether the free card is ready or still 600 away.
    sent.clear();
    modals::OpenPickCardLayer();
    EXPECT_EQ(SentCodes(), "CB") << untilFree;
  }
}

TEST_F(LoggedIn, WhoHasAMagicPickKeepsTheirCardsWhenTheFreeOneIsReady) {
  Me().cardsCount = 1;
  Me().dailyBonusTime = 4;
  modals::OpenPickCardLayer();
  wire::CardBonus cards{.dbTimeLeft = 4};
  cards.quantity = {1, 1, 1};
  cards.type = {GameCurrencyType::Gem, GameCurrencyType::Gem, GameCurrencyType::Gem};
  Answer("CB", cards);
  // Six seconds are more than the four that were left, so the free card becomes ready while the
  // dialog is open. The cards on the table were dealt for the owned pick, and the click still has
  // to send a multiplier of 10.
  game.Run(6);
  ASSERT_TRUE(Me().CanCollectBonus());
  game.world.Find<PickCard>()->OnClick();
  EXPECT_EQ(Sent<wire::CardSelect>("CBS").multiplier, 10);
}

// What the opening before had still planned would shut the chest again.
TEST_F(LoggedIn, AMagicChestThatIsOpenedAnewAtOnceGoesOn) {
  Me().magicChestCount = 2;
  Me().dailyBonusTime = 600;
  modals::OpenMagicChestLayer();
  game.Run(2);
  game.Tap("openButton");
  Answer("DB", wire::DailyBonus{.coins = 50, .magicChest = 1, .dbTimeLeft = 600});
  game.Run(5);
  game.Tap("collectButton");
  The<ModalManager>().CloseTopModal();
  // The pause is kept short on purpose: the second opening must begin while steps planned by the
  // first could still be due. A longer wait would let them run out and the test would prove
  // nothing.
  game.Run(0.4f);
  modals::OpenMagicChestLayer();
  game.Run(0.5f);
  game.Tap("openButton");
  game.Run(1);
  EXPECT_FALSE(game.IsShown("openButton"));
}

// The chest goes on opening unseen, and its card may just come out.
TEST_F(LoggedIn, AMagicChestThatWasLeftShowsNothingToCollectLater) {
  Me().magicChestCount = 9;
  Me().dailyBonusTime = 600;
  // The reply comes 0.3 seconds before leaving, and the check one second after coming back, so it
  // falls between 2.0 and 2.6 seconds after the reply. Several pauses are needed because a single
  // one could miss the moment at which the card comes out.
  for (float away : {0.7f, 0.9f, 1.1f, 1.3f}) {
    modals::OpenMagicChestLayer();
    game.Run(2);
    game.Tap("openButton");
    Answer("DB", wire::DailyBonus{.coins = 50, .magicChest = 9, .dbTimeLeft = 600});
    game.Run(0.3f);
    The<ModalManager>().CloseTopModal();
    game.Run(away);
    modals::OpenMagicChestLayer();
    game.Run(1);
    EXPECT_FALSE(game.IsShown("collectButton")) << away;
    The<ModalManager>().CloseTopModal();
    game.Run(1);
  }
}

// The server has no second one, and says so while the first one opens.
TEST_F(LoggedIn, AMagicChestThatWasAskedForTwiceShowsWhatItHeld) {
  Me().magicChestCount = 1;
  Me().dailyBonusTime = 600;
  for (int i = 0; i < 2; ++i) {
    modals::OpenMagicChestLayer();
    game.Run(1);
    game.Tap("openButton");
    // Just the first dialog is closed. Its request stays unanswered, and the second dialog sends
    // another, so two replies are due when the loop ends.
    if (i == 0) The<ModalManager>().CloseTopModal();
    game.Run(0.5f);
  }
  // The first reply brings 50 coins and the second brings none. The empty one must not replace the
  // prize that is already being shown.
  for (int coins : {50, 0}) Answer("DB", wire::DailyBonus{.coins = coins, .dbTimeLeft = 600});
  game.Run(4);
  EXPECT_TRUE(game.Shows("+50"));
}

// The second round would fail if the wait before the close button appears were counted on from the
// first film and not started again.
TEST_F(LoggedIn, TheRewardBoxWaitsAsLongForEachFilm) {
  Me().adNum = 0;
  for (int i = 0; i < 2; ++i) {
    modals::OpenRewardBox();
    game.Run(1);
    game.Tap("watchBtn");
    game.Run(5);
    EXPECT_FALSE(game.IsShown("closeBtn"));
    The<ModalManager>().CloseTopModal();
    game.Run(1);
  }
}

TEST_F(LoggedIn, TheWheelIsHeardOnlyWhileItIsSeen) {
  YRPlayerPrefs::SetBool(Prefs::BypassFBAuth, true);
  YRPlayerPrefs::SetString(Prefs::Fbid, Me().fbid);
  Me().spins = {"fb-9:1"};
  modals::OpenMiniGame();
  game.Run(1);
  game.Tap("spinBtn");
  ASSERT_EQ(phone.audio.played.back(), "full_length_spin");
  // The number of sounds played so far serves as the handle of the latest one. It has to be taken
  // before another sound starts, or it would point to that one.
  auto wheel = engine::Audio::Voice(phone.audio.played.size());
  game.Run(1);
  EXPECT_TRUE(phone.audio.IsPlaying(wheel));
  The<ModalManager>().CloseTopModal();
  game.Run(1);
  EXPECT_FALSE(phone.audio.IsPlaying(wheel));
}

TEST_F(LoggedIn, ARefusedSpinOrRollLeavesAnotherTry) {
  YRPlayerPrefs::SetBool(Prefs::BypassFBAuth, true);
  YRPlayerPrefs::SetString(Prefs::Fbid, Me().fbid);
  modals::OpenMiniGame();
  game.Run(1);
  for (int i = 0; i < 2; ++i) {
    game.Tap("spinBtn");
    // The refusal also brings the list of spins, so there is one to use in the next round. The
    // message has to be closed before the button can be tapped again.
    Answer("USA", wire::UseSpinAck{.errorCode = 1, .spins = {"fb-2:7"}});
    The<ModalManager>().CloseCommonModal();
    game.Run(1);
  }
  The<ModalManager>().CloseTopModal();
  game.Run(1);
  modals::OpenMagicRollLayer();
  game.Run(1);
  for (int i = 0; i < 2; ++i) {
    game.Tap("rollDiceCta");
    Answer("UMRA", wire::UseMagicRollAck{.errorCode = 1, .magicRolls = {"fb-2:1"}});
    game.Run(1);
  }
  // The list is not cleared anywhere in this test, so it also shows that opening the two dialogs
  // sends nothing. Each second US and UMR proves that the button worked again after a refusal.
  EXPECT_EQ(SentCodes(), "US, US, UMR, UMR");
}

TEST_F(LoggedIn, SpinsAndRollsTellWhoGaveThemAndAreSentWithoutANetwork) {
  YRPlayerPrefs::SetBool(Prefs::BypassFBAuth, true);
  The<FriendsManager>().AddGameBuddy("fb-9", "user-9", "avatar_4", "Bram");
  // In each entry the part before the colon is the giver's id. It matches the buddy added above,
  // which is how the dialogs come to show the name Bram.
  Me().spins = Me().magicRolls = {"fb-9:1"};
  modals::OpenMiniGame();
  game.Run(1);
  EXPECT_TRUE(game.Shows("Bram"));
  Raise("friend-scroll-item", std::string("fb-9"));
  EXPECT_THAT(Sent<wire::SendSpin>("SS").friends, testing::ElementsAre("fb-9"));
  The<ModalManager>().CloseTopModal();
  game.Run(1);
  modals::OpenMagicRollLayer();
  game.Run(1);
  EXPECT_TRUE(game.Shows("Bram"));
  // What the game itself gives comes from one of its characters.
  Me().magicRolls = {"0002:1"};
  Raise("mr-receive");
  game.Run();
  EXPECT_TRUE(game.Shows("Rosa"));
}

// Another roll was on its way, because the dialog was left and opened anew in between.
TEST_F(LoggedIn, TheGemsOfAMagicRollCanBeCollectedWhenTheNextDieHasCome) {
  for (float pause : {0.7f, 1.5f, 4.0f}) {
    // Both fields are set in each round, because the replies of the round before have left other
    // values in them.
    Me().magicRolls = {"fb-2:1", "fb-2:2", "fb-2:3"};
    Me().magicRolledVal = {3, 5, 0};
    modals::OpenMagicRollLayer();
    game.Run(1);
    Answer("UMRA", wire::UseMagicRollAck{.rolledVal = {3, 5, 5}, .rewType = 2});
    game.Run(pause);
    // The roll before ended as 3, 5, 5 and its gems are not collected yet. This reply already
    // belongs to the next roll, and it comes early, midway or late, depending on the pause.
    Answer("UMRA", wire::UseMagicRollAck{.rolledVal = {4, 0, 0}});
    game.Run(4);
    std::vector<Image*> pictures;
    game.world.Find<MagicRollLayer>()->Owner().CollectInChildren(pictures, true);
    // Two fives must still be on the table. If the newer 4, 0, 0 had been drawn at once, the dice
    // that earned the gems would be gone before Collect.
    EXPECT_EQ(std::ranges::count(pictures, FindSprite("Sprites/dice/face_5"), &Image::GetSprite),
              2);
    game.Tap("Collect");
    game.Run(3);
    EXPECT_TRUE(game.IsShown("closeBtn")) << pause;
    EXPECT_THAT(Me().magicRolledVal, testing::ElementsAre(4, 0, 0)) << "as the server has it";
    The<ModalManager>().CloseTopModal();
    game.Run(1);
  }
}

}  // namespace
}  // namespace game
