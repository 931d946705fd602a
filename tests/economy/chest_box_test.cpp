/*
 * Leads the box that shows a chest's contents through taps, the back key and events, and reads
 * from the screen which stage it has reached. The cards come one at a time in sorted order, then
 * news about dices, and at the end all cards together, so the tests count taps and running time to
 * get to a stage. Sorting, card layout and the motion of the wheel are tested without a stage. Two
 * further tests cover the server's side: one opens a chest at the real server, the other loses the
 * answer and has to work out the contents from the player fetched afterwards.
 */
#include "economy/chests/chest_box.h"
#include "economy/modals.h"

#include <gmock/gmock.h>

#include "account/config_manager.h"
#include "economy/games/mini_game.h"
#include "engine/button.h"
#include "examples/example.h"
#include "examples/special_event.h"
#include "foundation/event_manager.h"
#include "foundation/modal_manager.h"
#include "tests/support/game/online_player.h"
#include "tests/support/game/player.h"
#include "wire/competitions/special_event.h"
#include "wire/economy/dice_value.h"

namespace game {
namespace {

using wire::GameCurrencyType;

TEST(ChestCards, AreSortedAndLaidOut) {
  ChestBox::Rewards rewards{
      {.type = GameCurrencyType::ChestAd}, {.diceId = "a", .type = GameCurrencyType::ItemDice},
      {.type = GameCurrencyType::Gem},     {.diceId = "b", .type = GameCurrencyType::ItemDice},
      {.type = GameCurrencyType::Gold},    {.type = GameCurrencyType::Gold}};
  SortRewards(rewards);
  std::string order;
  for (const auto& reward : rewards)
    order += std::to_string(int(reward.type)) + reward.diceId + " ";
  // Sorted by the number of the type: both golds, the gem, the dices with a before b, and the
  // advertisement last.
  EXPECT_EQ(order, "1 1 2 5a 5b 13 ");

  // Seven cards make a row of four and a row of three, each centred and 195 apart: the upper one
  // runs from -292.5 to 292.5, the lower one from -195 to 195.
  CardLayout seven = CardLayout::For(7);
  EXPECT_FLOAT_EQ(seven.places[0].x, -292.5f);
  EXPECT_FLOAT_EQ(seven.places[3].y, 132.5f);
  EXPECT_FLOAT_EQ(seven.places[4].x, -195);
  EXPECT_FLOAT_EQ(seven.places[4].y, -132.5f);
  EXPECT_FLOAT_EQ(CardLayout::For(10).scale, 0.65f);

  // Two rows of six still lie on the screen, side by side.
  CardLayout twelve = CardLayout::For(12);
  // A card is 230 wide before scaling. The sixth place is the right end of the first row, and
  // neighbours must be at least one card's width apart.
  float width = 230 * twelve.scale;
  EXPECT_LE(twelve.places[5].x + width / 2, kDesignSize.x / 2);
  EXPECT_GE(twelve.places[1].x - twelve.places[0].x, width);
}

class ChestBoxTest : public OnStage {
 protected:
  // Hands over the rewards at once, so the box needs no answer from the server before it can show
  // them.
  void Open(const ChestBox::Rewards& rewards) {
    modals::OpenChestBox(wire::ChestType::AdRewardChest, rewards, 0);
  }
  // Each tap is followed by enough running time for the box to reach its next stage, since a tap
  // during a change may be meant for nothing.
  void TapThrough(int taps) {
    for (int i = 0; i < taps; ++i) {
      game.TapAt({0, 0});
      game.Run(1.4f);
    }
  }
};

TEST_F(ChestBoxTest, ShowsOneCardAfterAnotherAndThenAll) {
  Open({{.type = GameCurrencyType::Gem, .count = 12},
        {.type = GameCurrencyType::Gold, .count = 50}});
  game.Run(4);
  // The gem was passed in first, but gold sorts before it and is the first card.
  EXPECT_TRUE(game.Shows("+50"));
  EXPECT_FALSE(game.Shows("+12"));
  TapThrough(2);
  EXPECT_TRUE(game.Shows("+50") && game.Shows("+12") && game.Shows("You got"));
  game.Tap("Lobby");
  game.Run(1);
  EXPECT_FALSE(The<ModalManager>().IsModalOpenByName("ChestBoxNew"));
}

TEST_F(ChestBoxTest, ASecondTapOnItsWayOutGoesToNothingBelow) {
  Object& dialogs = *game.world.FindByTag("ModalLayer");
  Object& below = game.OpenXml(R"(<Button color="white" fill="true"/>)", dialogs.Parent());
  // Puts the button directly beneath the layer of the dialogs, so it receives whatever the box
  // lets through.
  below.SetSiblingIndex(dialogs.SiblingIndex());
  int taps = 0;
  below.Get<Button>()->onTap = [&] { ++taps; };
  Open({{.type = GameCurrencyType::Gold, .count = 50}});
  game.Run(4);
  TapThrough(1);
  // Noted before the tap, because the button leaves together with the box.
  Vec2 wayOut = game.Find("lobbyBtn").Position();
  game.Tap("lobbyBtn");
  game.Run(0.2f);
  game.TapAt(wayOut);
  // After 0.2 the box is still leaving and has to swallow the tap. After 0.5 in all it is gone,
  // and the button below gets the next one.
  EXPECT_EQ(taps, 0);
  game.Run(0.3f);
  game.TapAt(wayOut);
  EXPECT_EQ(taps, 1);
}

TEST_F(ChestBoxTest, ACompletedDiceStandsAloneBeforeAllCards) {
  Open({{.type = GameCurrencyType::Gold, .count = 50}});
  Raise("completed-dice-available");
  // The first event announces that a dice is complete, this one names it, along with another dice
  // that it unlocks. Both arrive before the first card is tapped away.
  Raise("complete-dice-ack",
        EventDataDiceComplete{.completedDiceIds = {"3"}, .unlockedDiceIds = {"5"}});
  game.Run(4);
  TapThrough(1);
  game.Run(5);
  EXPECT_TRUE(game.Shows("Dice complete!"));
  EXPECT_FALSE(game.Shows("+50"));
  TapThrough(1);
  EXPECT_FALSE(game.Shows("Dice complete!"));
  EXPECT_FALSE(game.Shows("+50")) << "another dice is unlocked";
  // The unlocked dice passes by itself, so time alone must lead to all the cards.
  game.Run(3);
  EXPECT_TRUE(game.Shows("+50")) << "nobody has to tap that away";
}

TEST_F(ChestBoxTest, AsksForNoTapWhileTheServerTellsWhichDicesAreComplete) {
  Open({{.type = GameCurrencyType::Gold, .count = 50}});
  Raise("completed-dice-available");
  game.Run(4);
  EXPECT_TRUE(game.Shows("Tap to go on"));
  TapThrough(1);
  // The names of the dices have not come, so a tap has nothing to lead to and the hint is taken
  // away. The box waits only a limited time and then goes on without them.
  EXPECT_FALSE(game.Shows("Tap to go on"));
  game.Run(4);
  EXPECT_TRUE(game.Shows("You got")) << "it may never tell";
}

TEST_F(ChestBoxTest, NamesAmmunitionAsItsEventDoes) {
  wire::SpecialEventConfig config;
  // The text is found through the bundle of the event. An event that the config does not know gets
  // the general word.
  config.events["baron-1"] = wire::SpecialEventData{.bundleID = "baron"};
  The<ConfigManager>().UpdateSpecialEventConfig(config);
  examples::LoadEventTexts();
  auto ammo = [](const char* event) {
    return wire::ChestRewardData{
        .type = GameCurrencyType::SpecialEventPrimaryAmmo, .count = 3, .specialEventId = event};
  };
  Open({ammo("baron-1"), ammo("unknown")});
  game.Run(4);
  TapThrough(3);
  EXPECT_TRUE(game.Shows("Cannonballs") && game.Shows("Ammunition"));
}

TEST_F(ChestBoxTest, TheBackKeyLeavesItButNotWhatLiesBelow) {
  // Not the first chest.
  Open({{.type = GameCurrencyType::Gold, .count = 50}});
  game.Run(4);
  TapThrough(2);
  Raise("back-btn-pressed");
  game.Run(1);
  ASSERT_FALSE(The<ModalManager>().IsModalOpen());

  modals::OpenQuestModal();
  Open({{.type = GameCurrencyType::Gold, .count = 50}});
  game.Run(4);
  TapThrough(2);
  // Makes sure that the quest window is still there beneath the box, or the last check would say
  // nothing about the key.
  ASSERT_TRUE(The<ModalManager>().IsModalOpenByName("QuestModal"));
  Raise("back-btn-pressed");
  game.Run(1);
  EXPECT_FALSE(The<ModalManager>().IsModalOpenByName("ChestBoxNew"));
  EXPECT_TRUE(The<ModalManager>().IsModalOpenByName("QuestModal"));
}

TEST_F(ChestBoxTest, ARefusedAdvertisementLeadsOn) {
  Open({{.type = GameCurrencyType::Gold, .count = 50}, {.type = GameCurrencyType::ChestAd}});
  game.Run(4);
  // Taken while the hint is shown, because the later tap must hit the same place after the hint
  // may have gone.
  Vec2 hint = game.Find("tapToOpen").Position();
  game.TapAt(hint);
  game.RunUntil([&] { return game.IsShown("No, thanks"); });
  game.Run(0.5f);
  // Neither this tap nor the one beside the buttons may count as an answer to the offer. Only the
  // button itself leads on.
  game.TapAt(hint);  // for the next card
  TapThrough(1);     // beside the buttons
  game.Tap("No, thanks");
  game.Run(2);
  EXPECT_TRUE(game.Shows("You got"));
}

TEST_F(ChestBoxTest, AnEmptyChestCanBeLeft) {
  modals::OpenChestBox(wire::ChestType::GoalChest, {}, 0);
  auto& box = *game.world.Find<ChestBox>();
  // The box is set up a second time while it is open, and then an answer without contents arrives.
  // One tap must still get the player to the way out.
  box.Initialize(wire::ChestType::AdRewardChest, {{.type = GameCurrencyType::Gold, .count = 1}}, 0);
  game.Run(4);
  Raise("open-chest", EventChestData{});
  TapThrough(1);
  EXPECT_TRUE(game.Shows("Lobby"));
}

// Against the real server, which decides what is inside.
struct ChestsAtTheServer : testing::Test {
  // Everything that a chest can hold.
  static int64_t Wealth() {
    // Adds up coins, gems, copies of dice faces and tools, so a chest raises the sum whichever of
    // them it holds.
    const UserData& user = CurrentUser();
    int64_t faces = 0;
    for (const auto& [id, packed] : user.myDices) {
      for (int face = 1; face <= 6; ++face) faces += wire::DiceValue(packed).Copies(face);
    }
    return user.gold + user.gems + faces + user.shovels + user.pickaxes + user.miners;
  }
  void OpenKillChest() {
    modals::OpenChestBox(wire::ChestType::KillChest, {}, 0);
    game.Run(0.5f);
    game.TapAt({0, 0});
  }
  tests::OnlinePlayer online;
  tests::Harness& game = online.game;
  // Has to stay below online: members are set up in the order of declaration, and the player must
  // be there before the sum is taken.
  int64_t before = Wealth();
};

TEST_F(ChestsAtTheServer, AnImpatientPlayerGetsAll) {
  OpenKillChest();
  online.Wait([&] {
    // Taps on every round of waiting, also before the server has answered, and no reward may get
    // lost by that.
    game.TapAt({0, 0});
    return game.Shows("You got");
  });
  int64_t after = Wealth();
  EXPECT_GT(after, before);
  EXPECT_EQ(CurrentUser().chestData.ChestKillMeter, 0);
  // What a new login tells is the same. The chest has completed the first dice, and its prize comes
  // at once or with the login.
  constexpr int64_t kPrize = 300 + 5;
  // Cleared first, or the wait below would end at once on the login that is already done.
  The<UserManager>().userGetDone = false;
  The<UserManager>().FetchUser();
  online.Wait([] { return The<UserManager>().userGetDone; });
  EXPECT_THAT(Wealth() - after, testing::AnyOf(0, kPrize));
}

// The connection breaks after the question. Whether the server has heard it shows only when the
// player is fetched anew.
TEST_F(LoggedIn, AChestWhoseAnswerIsLostShowsWhatWasInIt) {
  // Empties the list of sent messages with each call, so it answers only for the time since the
  // last one.
  auto wasSent = [&](const char* code) {
    std::string codes = SentCodes();
    sent.clear();
    return codes.find(code) != std::string::npos;
  };
  for (bool wasHeard : {false, true}) {
    wire::UserPayload player = RichPayload();
    player.chestData->ChestKillMeter = 10;
    LogIn(player);
    modals::OpenChestBox(wire::ChestType::KillChest, {}, 0);
    game.Run(2);
    EXPECT_TRUE(wasSent("OC"));
    Network::Data({.RouterHeader = "ja"}, R"({"PY":{}})");
    EXPECT_TRUE(wasSent("UG"));
    if (wasHeard) {
      // Had the server heard the question, its player would have an empty meter and the coins of
      // the chest.
      player.chestData->ChestKillMeter = 0;
      player.coins += 70;
    }
    Answer("UG", player);
    // If the meter is still full, the chest was never opened and the game asks again. If it is
    // empty, asking again would be wrong.
    EXPECT_EQ(wasSent("OC"), !wasHeard);
    game.Run(3);
    // No answer ever names the 70 coins. The box has to get them from the difference between the
    // player before and after.
    EXPECT_EQ(game.Shows("+70"), wasHeard);
    The<ModalManager>().CloseTopModal();
  }
}

TEST(WheelMotion, StopsAtItsPrizeWheneverTheAnswerComes) {
  // The prize becomes known early, later or long after the start, and the wheel has to end on it
  // each time.
  for (float answer : {0.1f, 1.4f, 6.0f}) {
    for (int segment = 0; segment < 8; ++segment) {
      WheelMotion wheel;
      // Eight segments of 45 degrees make the full circle.
      wheel.Start(45);
      float time = 0;
      bool hasStopped = false, isKnown = false;
      // The limit of 60 ends the loop for a wheel that never stops, and the check below then
      // fails.
      for (; !hasStopped && time < 60; time += 1.0f / 60) {
        if (!isKnown && time >= answer) {
          wheel.StopAt(segment);
          isKnown = true;
        }
        hasStopped = wheel.Advance(1.0f / 60);
      }
      EXPECT_TRUE(hasStopped) << answer;
      // The whole turns are taken off: segment 3 has to stand at 135, however often the wheel went
      // round.
      EXPECT_EQ(int(wheel.Angle()) % 360, 45 * segment);
    }
  }
}

}  // namespace
}  // namespace game
