/*
 * Hands the game the server's answers about chests, advertisements, quests, spins, cards and gem
 * islands, and checks what each does to the player and which events, messages and queued windows
 * follow. The player text of an Outcome lists changed fields as before>after, so a field that is
 * not listed is expected to have stayed. Answers within a test build on one another, so moving one
 * shifts the numbers of those behind it. Some amounts in the answers are added and others replace
 * the balance, and errors block some of them but not all, which is what most of the cases pin
 * down.
 */
#include "tests/support/game/answers.h"
#include "economy/games/pick_card_layer.h"
#include "wire/economy/ad_reward.h"
#include "wire/economy/card_bonus.h"
#include "wire/economy/chest.h"
#include "wire/economy/dice_value.h"
#include "wire/economy/gem_island.h"
#include "wire/economy/magic_roll.h"
#include "wire/economy/pending_reward.h"
#include "wire/economy/spin.h"

namespace game {
namespace {

using enum wire::GameCurrencyType;
using wire::ChestRewardData;

class EconomyAnswersTest : public AnswersTest {
 protected:
  // The dice "ice" lacks only its sixth face, so a single reward with faceId 6 completes it.
  EconomyAnswersTest() { Me().myDices = {{"ice", Faces(1, 1, 1, 1, 1, 0)}}; }

  // Packs the copies of the six faces into the one number in which the player's dices are kept.
  static int64_t Faces(int one, int two, int three, int four, int five, int six) {
    wire::DiceValue value;
    int face = 0;
    // Faces count from 1, hence the increment before the call.
    for (int copies : {one, two, three, four, five, six}) value.Add(++face, copies);
    return value.Packed();
  }
  // The null entry has to be skipped: the player gets 100 gold and 5 gems, and the events count
  // two rewards.
  const wire::List<wire::Box<ChestRewardData>> loot{ChestRewardData{.type = Gold, .count = 100},
                                                    ChestRewardData{.type = Gem, .count = 5},
                                                    nullptr};
};

TEST_F(EconomyAnswersTest, Chests) {
  // The chestData of the answer replaces the player's, so the kill meter that it does not mention
  // falls from 3 to 0. The numbers in the event are the rewards and the error code.
  EXPECT_EQ(After("OC", wire::OpenChestReward{.chestRewardData = loot,
                                              .chestData = wire::ChestData{.ChestGoalMeter = 4}}),
            (Outcome{.player = "ChestKillMeter 3>0, gems 340>345, gold 12000>12100",
                     .events = "open-chest(2 0), hud-update, special-event-ammo-update"}));
  // The last face that was missing.
  EXPECT_EQ(After("OC",
                  wire::OpenChestReward{
                      .chestRewardData = {ChestRewardData{
                          .diceId = "ice", .type = ItemDice, .count = 1, .faceId = 6}}}),
            (Outcome{.player = "myDices ice:111110>ice:111111, readyBasicDices ->ice",
                     .events = "open-chest(1 0), completed-dice-available, hud-update, "
                               "special-event-ammo-update",
                     .sent = "CMDR"}));
  // A dice that becomes complete makes the game ask the server for its reward by itself, with Type
  // 1 here.
  EXPECT_EQ(Sent<wire::CollectMultipleDiceReward>("CMDR").Type, 1);
  EXPECT_EQ(
      After("OAKC", wire::OpenAllKillChests{.chestRewardData = loot, .killChestAutoTimeLeft = 60}),
      (Outcome{.player = "gems 345>350, gold 12100>12200, killChestAutoTimeLeft 0>60",
               .events = "open-chest(2 0), hud-update"}));

  // What the meters show counts on an error too.
  for (const char* code : {"OC", "OAKC"}) {
    // Filled again for both codes, or the second round would find the meter at 0 and show no
    // change.
    Me().chestData.ChestKillMeter = 9;
    // The loot is in the answer but is not credited, and the event says none instead of a count.
    EXPECT_EQ(After(code, wire::OpenChestReward{.chestRewardData = loot,
                                                .chestData = wire::ChestData{.ChestGoalMeter = 4},
                                                .errorCode = 3}),
              (Outcome{.player = "ChestKillMeter 9>0", .events = "open-chest(none 3)"}))
        << code;
    EXPECT_EQ(After(code, wire::OpenChestReward()), (Outcome{.events = "open-chest(none 0)"}));
  }

  EXPECT_EQ(After("CARA", wire::ChestAdRewardAck{.rewardData = loot}),
            (Outcome{.player = "gems 350>355, gold 12200>12300",
                     .events = "hud-update, chest-ad-reward(2 0)"}));
  // Here too an error keeps the loot from the player, but the event still counts the two rewards,
  // unlike open-chest.
  EXPECT_EQ(After("CARA", wire::ChestAdRewardAck{.errorCode = 1, .rewardData = loot}),
            (Outcome{.events = "chest-ad-reward(2 1)"}));
  // A dice completed by an advertisement's reward has to join the ready ones just like one from a
  // chest, without pushing out "ice".
  Me().myDices["sun"] = Faces(1, 1, 1, 1, 1, 0);
  ChestRewardData lastFace{.diceId = "sun", .type = ItemDice, .count = 1, .faceId = 6};
  EXPECT_EQ(After("CARA", wire::ChestAdRewardAck{.rewardData = {lastFace}}).player,
            "myDices ice:111111 sun:111110>ice:111111 sun:111111, readyBasicDices ice>ice sun");
}

TEST_F(EconomyAnswersTest, MagicChest) {
  struct Screen : Target {
    void Show(int coins) { shown = coins; }
    int shown = 0;
  } screen;
  users.DailyBonus.Set(&screen, &Screen::Show);
  // The coins are added to the gold, while magicChest is the new total: 1 becomes 4, not 5. Both
  // timers take the 7200.
  EXPECT_EQ(After("DB", wire::DailyBonus{.coins = 50, .magicChest = 4, .dbTimeLeft = 7200}),
            (Outcome{.player = "dailyBonusTime 600>7200, gold 12000>12050, magicChestCount 1>4, "
                               "nextBonusTime 600>7200"}));
  EXPECT_EQ(screen.shown, 50);
  game.Run();
  // The wait of 7200 has just begun, so the bonus cannot be collected again.
  EXPECT_FALSE(Me().CanCollectBonus());
}

TEST_F(EconomyAnswersTest, Ads) {
  wire::AdRewardAck ack{
      .adNumber = 2, .adReward = wire::AdReward{.type = Gold, .value = 70}, .timeLeft = 60};
  EXPECT_EQ(After("ARA", ack),
            (Outcome{.player = "adNum 1>2, adRewardTimeLeft 3600>60, gold 12000>12070",
                     .events = "ad-reward, hud-update"}));
  ack.adReward->type = Gem;
  // The ad number and the time left are the same as in the answer before, so only the gems move,
  // from 340 to 410.
  EXPECT_EQ(After("ARA", ack).player, "gems 340>410");
  ack.adReward->type = Chest;
  ack.chestRewardData = loot;
  // For a chest the value of 70 is ignored and the loot counts instead.
  EXPECT_EQ(After("ARA", ack).player, "gems 410>415, gold 12070>12170");
  ack.errorCode = 1;
  // Neither an error nor, below, a missing reward credits anything, but both events are still
  // raised.
  EXPECT_EQ(After("ARA", ack), (Outcome{.events = "ad-reward, hud-update"}));
  ack.adReward = nullptr;
  EXPECT_EQ(After("ARA", ack), (Outcome{.events = "ad-reward, hud-update"}));

  // This answer names its currency by a word, not by the enum of the advertisement reward above.
  wire::GameEndAdRewardAck end{.value = 30, .type = "coins"};
  EXPECT_EQ(After("GEARA", end),
            (Outcome{.player = "gold 12170>12200", .events = "game-end-ad-reward, hud-update"}));
  end.type = "gems";
  EXPECT_EQ(After("GEARA", end).player, "gems 415>445");
  end.errorCode = 1;
  // On an error hud-update is left out as well, unlike after ARA.
  EXPECT_EQ(After("GEARA", end), (Outcome{.events = "game-end-ad-reward"}));
}

TEST_F(EconomyAnswersTest, Quests) {
  wire::QuestReward reward{
      .questId = "lvl",
      .xpReward = 10,
      .xp = 6000,
      .chestRewards = {
          ChestRewardData{.type = Gold, .count = 100}, ChestRewardData{.type = Gem, .count = 2},
          ChestRewardData{.type = Miner, .count = 2},  // not given here
          ChestRewardData{.diceId = "ice", .type = ItemDice, .count = 1, .faceId = 6}}};
  // The xp of 6000 is the new total and replaces the 5000, while gold and gems are added. The box
  // with the rewards is only queued.
  EXPECT_EQ(After("QR", reward),
            (Outcome{.player = "gems 340>342, gold 12000>12100, myDices ice:111110>ice:111111, "
                               "xp 5000>6000, xpReward 0>10",
                     .events = "quest-reward, hud-update",
                     .queued = "5"}));
  // The queued box opens once the wait list is resumed and the game has run.
  The<WaitlistManager>().Resume();
  game.Run(1);
  EXPECT_TRUE(The<ModalManager>().IsModalOpenByName("ChestBoxNew"));
  The<ModalManager>().CloseTopModal();
  // Neither the xp of 1 nor the missing reward is taken over, and no box is queued, yet both
  // events are raised.
  EXPECT_EQ(After("QR", wire::QuestReward{.questId = "LVL", .xp = 1}),
            (Outcome{.events = "quest-reward, hud-update"}));
}

TEST_F(EconomyAnswersTest, SpinsAndMagicRolls) {
  // Coins and gems are balances here. The answer brings no list of spins, so the game itself drops
  // the first one, fb-2:7.
  EXPECT_EQ(After("USA", wire::UseSpinAck{.index = 4, .coins = 12'500, .gems = 340}),
            (Outcome{.player = "gold 12000>12500, spins fb-2:7 fb-3:8>fb-3:8",
                     .events = "hud-update, spin-count-update, use-spin-ack(0 4)"}));
  // On an error the list in the answer replaces the player's. The balances are taken over as well,
  // and the gems, which the answer leaves out, fall to 0.
  EXPECT_EQ(After("USA", wire::UseSpinAck{.errorCode = 2, .spins = {"fb-5:1"}, .coins = 1}),
            (Outcome{.player = "gems 340>0, gold 12500>1, spins fb-3:8>fb-5:1",
                     .events = "hud-update, spin-count-update, use-spin-ack(2 0)"}));
  // An empty list on an error empties the player's too.
  EXPECT_EQ(After("USA", wire::UseSpinAck{.errorCode = 2, .coins = 1}).player, "spins fb-5:1>-");

  // The used roll is removed and the rolled values are kept for the screen. The event reports the
  // error code and rewType.
  EXPECT_EQ(After("UMRA", wire::UseMagicRollAck{.rolledVal = {6, 6, 6}, .rewType = 3, .gems = 9}),
            (Outcome{.player = "gems 0>9, magicRolledVal 0 0 0>6 6 6, magicRolls fb-2:1>-",
                     .events = "hud-update, mr-count-update, use-mr-ack(0 3)"}));
  // An error puts the rolled values back to zeros and takes the rolls from the answer.
  EXPECT_EQ(
      After("UMRA", wire::UseMagicRollAck{.errorCode = 1, .magicRolls = {"fb-7:1"}, .gems = 9}),
      (Outcome{.player = "magicRolledVal 6 6 6>0 0 0, magicRolls ->fb-7:1",
               .events = "hud-update, mr-count-update, use-mr-ack(1 0)"}));
  // The screen counts on three.
  After("UMRA", wire::UseMagicRollAck{.rolledVal = {5}});
  // Missing values are filled up with zeros, and below a fourth one is cut off.
  EXPECT_THAT(Me().magicRolledVal, testing::ElementsAre(5, 0, 0));
  After("UMRA", wire::UseMagicRollAck{.rolledVal = {5, 4, 3, 2}});
  EXPECT_THAT(Me().magicRolledVal, testing::ElementsAre(5, 4, 3));
}

TEST_F(EconomyAnswersTest, Cards) {
  // Writes down what it is told, in order, so that one comparison at the end covers all the calls.
  struct Screen : Target {
    void Deal() { told += "set "; }
    void Open(const wire::CardSelectResponse& card) { told += std::to_string(card.quantity); }
    std::string told;
  } screen;
  users.OnGetCardSet.Set(&screen, &Screen::Deal);
  users.OnGetSelectedCard.Set(&screen, &Screen::Open);
  EXPECT_EQ(
      After("CB", wire::CardBonus{.quantity = {1, 2, 3}, .dbTimeLeft = 60}),
      (Outcome{.player = "dailyBonusTime 600>60, nextBonusTime 600>60", .events = "hud-update"}));
  EXPECT_THAT(Me().cardBonus->quantity, testing::ElementsAre(1, 2, 3));
  // A magic pick, whatever becomes of the wait for the free card, and then that, which was asked
  // for before the first one came.
  AskForCard(true);
  // Two questions are now open. Their answers do not say which is which, so they must be matched
  // in the order of asking: the first costs a card, the second does not.
  AskForCard(false);
  EXPECT_EQ(After("CBS", wire::CardSelectResponse{.quantity = 7, .type = Gold, .dbTimeLeft = 900}),
            (Outcome{.player = "cardsCount 2>1, dailyBonusTime 60>900, gold 12000>12007, "
                               "nextBonusTime 60>900",
                     .events = "hud-update"}));
  Me().dailyBonusTime = 0;
  // The free card adds its 8 gems and leaves cardsCount at 1.
  EXPECT_EQ(After("CBS", wire::CardSelectResponse{.quantity = 8, .type = Gem, .dbTimeLeft = 90}),
            (Outcome{.player = "dailyBonusTime 0>90, gems 340>348, nextBonusTime 900>90",
                     .events = "hud-update"}));
  EXPECT_EQ(After("CBS", wire::CardSelectResponse{.dbTimeLeft = 90, .error = 1}).player, "");
  // A magic pick whose answer took longer than the rest of the wait.
  AskForCard(true);
  Me().dailyBonusTime = 0;
  // The wait is over by now, yet a card is spent, because what counts is how the card was asked
  // for.
  EXPECT_EQ(After("CBS", wire::CardSelectResponse{.quantity = 9, .type = Gold, .dbTimeLeft = 2}),
            (Outcome{.player = "cardsCount 1>0, dailyBonusTime 0>2, gold 12007>12016, "
                               "nextBonusTime 90>2",
                     .events = "hud-update"}));
  // The digits are the quantities 7, 8, 0 and 9. The 0 belongs to the refused answer, which the
  // screen hears of as well.
  EXPECT_EQ(screen.told, "set 7809");
  // The gems are a balance and count in spite of the error. In the next answer the 30 gold are
  // added, as they are the reward.
  EXPECT_EQ(After("CBSAA", wire::CardSelectAgainAck{.errorCode = 1, .gems = 5, .type = Gem}),
            (Outcome{.player = "gems 348>5", .events = "card-select-again(1 0 2)"}));
  EXPECT_EQ(After("CBSAA", wire::CardSelectAgainAck{.gems = 5, .quantity = 30, .type = Gold}),
            (Outcome{.player = "gold 12016>12046", .events = "card-select-again(0 30 1)"}));
}

TEST_F(EconomyAnswersTest, GemIslands) {
  wire::GemIslandDataAck ack{
      .gemIslandData =
          wire::GemIslandData{.AllIslandData = {{"Palm", wire::IslandData()}}, .fillCount = 7},
      .coins = 50,
      .shovels = 1,
      .miners = 2,
      .pickaxes = 3};
  // Coins and tools are the balances after the purchase. The time of the last filling is set to
  // the present, written as 0.
  EXPECT_EQ(After("BGIA", ack),
            (Outcome{.player = "fillCount 20>7, gold 12000>50, lastGemFillCountUpdate ->0, "
                               "miners 0>2, pickaxes 0>3, shovels 0>1",
                     .events = "gem-island-bought, hud-update"}));
  // Ten minutes later the tub is emptied, and fills anew from then on.
  Me().lastGemFillCountUpdate = YRTime::UtcAfter(-600);
  // Times are compared with the present, so -600>0 means that the filling starts over now. The 347
  // gems are the new balance, not a gain.
  EXPECT_EQ(After("CIGA", wire::ClaimIslandGemsAck{.gems = 347, .gemIslandFillCount = 0}),
            (Outcome{.player = "fillCount 7>0, gems 340>347, lastGemFillCountUpdate -600>0",
                     .events = "claim-update, hud-update"}));
  // A refusal changes nothing, and ends the waiting.
  Outcome refused{.events = "gem-island-data-update"};
  EXPECT_EQ(After("BGIA", wire::GemIslandDataAck{.errorCode = 1}), refused);
  EXPECT_EQ(After("CIGA", wire::ClaimIslandGemsAck{.errorCode = 1}), refused);

  ack.errorCode = 1;  // this one has no errors
  EXPECT_EQ(After("GIDA", ack),
            (Outcome{.player = "fillCount 0>7", .events = "gem-island-data-update"}));
  // The islands that the player had stay.
  EXPECT_EQ(After("GIDA", wire::GemIslandDataAck()), Outcome());
  // A purchase's answer without island data still sets the tools, here down to 0, and the fill
  // count remains.
  EXPECT_EQ(After("BGIA", wire::GemIslandDataAck{.coins = 50}).player,
            "miners 2>0, pickaxes 3>0, shovels 1>0");
}

}  // namespace
}  // namespace game
