/*
 * Checks how the player's dice, purse and dice settings change when the server answers, and which
 * events follow. After hands in one answer and gives an Outcome, with changes written as old>new
 * beside the events and what was sent or queued. The player is not reset between two calls in one
 * test, so later expectations start from what the earlier answers left behind.
 */
#include "tests/support/game/answers.h"
#include "account/config_manager.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "social/friends_manager.h"
#include "wire/economy/dice_cards.h"
#include "wire/economy/dice_collection.h"
#include "wire/economy/dice_value.h"

namespace game {
namespace {

// Six counts of ten bits each. Face 1 has the highest place and face 6 the lowest, so face n
// starts at bit 10 * (6 - n): face 2 is at bit 40. The expected texts print the counts in the
// order of the faces, here 111111.
constexpr int64_t kOneOfEach =
    0b1 + (1LL << 10) + (1LL << 20) + (1LL << 30) + (1LL << 40) + (1LL << 50);
// A one above the six counts marks the dice as collected; the texts show it as "!".
constexpr int64_t kCollected = kOneOfEach | 1LL << 60;

class DiceAnswersTest : public AnswersTest {
 protected:
  // The player starts with a complete but uncollected "ice". The ready list is worked out from
  // myDices, so it has to be calculated after they are set.
  DiceAnswersTest() {
    // These prices matter where an answer names only the dices: "ice" and "sun" together then
    // bring 5 + 1 gems and 100 + 10 coins.
    ConfigManager::Instance()->UpdateDiceCollectionConfig(
        wire::DiceCollectionConfig{.basicDices = {{"ice", wire::NewDice{.gems = 5, .coins = 100}},
                                                  {"sun", wire::NewDice{.gems = 1, .coins = 10}}}});
    Me().myDices = {{"ice", kOneOfEach}};
    Me().CalcReadyDiceCards(NewDiceInfoType::Basic);
    Me().eligibleForDiceRewardTutorial = true;
    YRPlayerPrefs::SetInt(Prefs::EligibleForDiceRewardTutorial, 1);
  }
  // What the server has written down: "ice" is collected already, which the player here doesn't
  // know yet.
  const wire::OrderedMap<wire::Text, int64_t> truth{{"ice", kCollected}};
};

TEST_F(DiceAnswersTest, DiceInUse) {
  // The dices that come with a success are not taken over: only activeDice changes, though the
  // answer holds a collected "ice".
  EXPECT_EQ(After("UD", wire::ActiveDice{.diceData = truth, .diceId = "ice"}),
            (Outcome{.player = "activeDice ->ice", .events = "use-dice-ack(0 ice)"}));
  EXPECT_EQ(After("UD", wire::ActiveDice{.errorCode = 2, .diceId = "sun"}),
            (Outcome{.events = "use-dice-ack(2 -)"}));
  // With an error they are taken over, so a player whose dices were out of date is set right.
  EXPECT_EQ(After("UD", wire::ActiveDice{.diceData = truth, .errorCode = 2}).player,
            "myDices ice:111111>ice:111111!");
}

TEST_F(DiceAnswersTest, OneCollected) {
  // Nothing is lost when the server tells nothing.
  EXPECT_EQ(After("CDR", wire::CollectDiceReward{.errorCode = 1, .diceId = "ice", .coins = 9}),
            (Outcome{.events = "hud-update, collect-dice-ack(1 - 0 0)"}));
  // Nine coins came with the error above and were not paid; this answer has no error and pays
  // everything it names.
  wire::CollectDiceReward ack{
      .diceId = "ice", .gemsReward = 5, .clubPoints = 7, .coins = 100, .diceValue = kCollected};
  EXPECT_EQ(After("CDR", ack),
            (Outcome{.player = "clubPoints 50>57, eligibleForDiceRewardTutorial on>off, gems "
                               "340>345, gold 12000>12100, myDices ice:111111>ice:111111!, "
                               "readyBasicDices ice>-",
                     .events = "hud-update, collect-dice-ack(0 ice 5 7)"}));
  // The default of 7 tells a stored 0 from a key that is missing.
  EXPECT_EQ(YRPlayerPrefs::GetInt(Prefs::EligibleForDiceRewardTutorial, 7), 0);
  // A player without a club gets gems and gold but no points, and dices that are null are created
  // by the answer.
  Me().clubData = nullptr;
  Me().myDices.SetNull();
  EXPECT_EQ(After("CDR", ack).player, "gems 345>350, gold 12100>12200, myDices ->ice:111111!");
  // No error but no dice either: nothing is paid and no empty id gets into myDices.
  EXPECT_EQ(After("CDR", wire::CollectDiceReward()),
            (Outcome{.events = "hud-update, collect-dice-ack(0 - 0 0)"}));
}

// The first one is left to the player.
TEST_F(DiceAnswersTest, CollectedByALogin) {
  wire::UserPayload payload = RichPayload();
  payload.diceData = {{"ice", kOneOfEach}};
  for (bool isFirst : {true, false}) {
    Me().eligibleForDiceRewardTutorial = isFirst;
    // A login with a complete, uncollected dice asks for its prize by itself, unless the player is
    // still to learn how to collect.
    EXPECT_EQ(After("UG", payload).sent.find("CMDR") == std::string::npos, isFirst);
  }
}

TEST_F(DiceAnswersTest, SeveralCollected) {
  wire::MultipleDiceReward ack{
      .diceData = truth, .diceIds = {"ice", "sun"}, .clubPoints = 7, .type = 1};
  // The answer names no gems or coins, so they are summed from the prices: 340 + 6 and 12000 +
  // 110. The club points are told once, in complete-dice-ack, and the events of the single dices
  // carry 0.
  EXPECT_EQ(After("CMDR", ack),
            (Outcome{.player = "clubPoints 50>57, eligibleForDiceRewardTutorial on>off, gems "
                               "340>346, gold 12000>12110, myDices ice:111111>ice:111111!, "
                               "readyBasicDices ice>-",
                     .events = "hud-update, complete-dice-ack(ice sun - 7), "
                               "collect-dice-ack(0 ice 5 0), collect-dice-ack(0 sun 1 0)"}));
  ack.diceIds = {"sun"};
  ack.newDiceIds = {"moon"};
  // Without diceData the player's dices stay as they are, while "sun" is still paid from its
  // price.
  ack.diceData.SetNull();
  ack.type = 2;
  EXPECT_EQ(After("CMDR", ack),
            (Outcome{.player = "clubPoints 57>64, gems 346>347, gold 12110>12120",
                     .events = "hud-update, dice-complete-anim(sun none 7), "
                               "collect-dice-ack(0 sun 1 0)"}));
  // The type chooses how the prize is shown: 1 raised complete-dice-ack, 2 played
  // dice-complete-anim, and 3 puts something into the queue, but not for an empty list.
  ack.type = 3;
  EXPECT_EQ(After("CMDR", ack).queued, "0");
  ack.diceIds = wire::List<wire::Text>::Empty();
  EXPECT_EQ(After("CMDR", ack).queued, "");

  // All or nothing.
  ack.diceIds = {"sun", "unknown"};
  // "sun" has a price, but nothing is paid for it because the id beside it has none. Not even
  // hud-update is raised, so the prices must be looked up before anything is changed.
  EXPECT_EQ(After("CMDR", ack), Outcome());
  EXPECT_TRUE(gaveUp);
  ack.diceIds.SetNull();
  // A list that is null is no failure, but it brings no club points either, though the answer
  // still names 7.
  EXPECT_EQ(After("CMDR", ack), (Outcome{.events = "hud-update"}));
  EXPECT_EQ(After("CMDR", wire::MultipleDiceReward{.errorCode = 1, .diceIds = {"ice"}}),
            (Outcome{.events = "hud-update"}));
}

TEST_F(DiceAnswersTest, Crafted) {
  wire::CraftDiceReward ack{.gems = 2,
                            .coins = 3,
                            .baseDice = "ice",
                            .baseDiceValue = kCollected,
                            .craftDiceId = "frost",
                            .clubPoints = 4};
  // The new value of the base dice is taken from the answer, not counted down here. As it is
  // marked as collected, "ice" also leaves the ready list.
  EXPECT_EQ(After("CRD", ack),
            (Outcome{.player = "clubPoints 50>54, craftDices craft_1>craft_1 frost, gems 340>342, "
                               "gold 12000>12003, myDices ice:111111>ice:111111!, "
                               "readyBasicDices ice>-",
                     .events = "hud-update, craft-dice-ack(0 ice frost 2 3 4)"}));
  ack.errorCode = 1;
  // The answer still names dices and prizes, but with an error the event carries none of them.
  EXPECT_EQ(After("CRD", ack), (Outcome{.events = "hud-update, craft-dice-ack(1 - - 0 0 0)"}));
  ack.userCraftDices = {"frost"};
  ack.diceData = {{"ice", 0}};
  // Lists that come with an error replace the player's own: "craft_1" is gone, and "ice" has lost
  // its faces and its mark.
  EXPECT_EQ(After("CRD", ack).player,
            "craftDices craft_1 frost>frost, myDices ice:111111!>ice:000000");
}

TEST_F(DiceAnswersTest, Faces) {
  // The answer carries the whole packed value, which replaces the old one; nothing is subtracted
  // here.
  EXPECT_EQ(
      After("SDA", wire::SendDiceAck{.diceID = "ice", .diceValue = kCollected}),
      (Outcome{.player = "myDices ice:111111>ice:111111!, readyBasicDices ice>-",
               .events = "dice-notif-update, update_dice_collection_ui(ice), send-dice-ack(0)"}));
  EXPECT_EQ(After("SDA", wire::SendDiceAck{.errorCode = 4, .diceID = "ice"}),
            (Outcome{.events = "send-dice-ack(4)"}));

  Me().eligibleForDiceRewardTutorial = false;
  phone.social.initialized = true;
  wire::LudoDiceFaceReward won{.Payload = wire::DiceFaceData{.DiceID = "sun", .FaceID = 2}};
  // A face of a dice the player never had creates its entry, with face 2 as the second digit. A
  // face won this way also makes the player eligible for the lesson again.
  EXPECT_EQ(After("SRD", won), (Outcome{.player = "eligibleForDiceRewardTutorial off>on, "
                                                  "myDices ice:111111!>ice:111111! sun:010000"}));
  // The face is counted already, but kept here as well until it has been shown.
  EXPECT_EQ(users.pendingDiceFaceReward->DiceID, "sun");
  EXPECT_EQ(phone.social.events.back().name, "Kill_chest_open_2");
  FriendsManager::Instance()->AddGameBuddy("greta", "9", "avatar_9", "Greta");
  wire::List<wire::DiceReceived> gift{{.senderFbId = "greta", .DiceId = "sun", .FaceId = 2}};
  // A gift adds to the count of its face, so 010000 becomes 020000.
  EXPECT_EQ(After("SD", gift),
            (Outcome{.player = "myDices ice:111111! sun:010000>ice:111111! sun:020000",
                     .events = "dice-notif-update, update_dice_collection_ui(sun)",
                     .queued = "0"}));
  // She can give another one, and it may be the last that was missing.
  Me().myDices["sun"] = kOneOfEach - (1LL << 40);
  // Taking 1 << 40 away left 101111, without face 2. The same gift fills that gap, and "sun"
  // becomes ready at once.
  EXPECT_EQ(After("SD", gift),
            (Outcome{.player = "myDices ice:111111! sun:101111>ice:111111! sun:111111, "
                               "readyBasicDices ->sun",
                     .events = "dice-notif-update, update_dice_collection_ui(sun)",
                     .queued = "0"}));
  // There is no such face.
  won.Payload->FaceID = 7;
  // Face 7 has no place among the six counts, so the whole answer is dropped.
  EXPECT_EQ(After("SRD", won), Outcome());
}

TEST_F(DiceAnswersTest, DicesWithLevels) {
  // An upgrade is paid when it comes, and only then.
  wire::DiceUpgradeAck risen{.diceId = "ice", .count = 1, .level = 3};
  // Level 3 costs 10000 here: the gold falls from 12000 to 2000.
  EXPECT_EQ(After("DU", risen).events, "hud-update, dice-upgrade(ice)");
  EXPECT_EQ(Me().GetDiceDataById("ice").level, 3);
  EXPECT_EQ(Me().gold, 2000);
  // The same answer once more raises no level, so it costs nothing and hud-update is left out.
  EXPECT_EQ(After("DU", risen).events, "dice-upgrade(ice)");
  // This answer has no count. The dialog is still told, but the level stays 0 and the gold stays
  // as it was.
  EXPECT_EQ(After("DU", wire::DiceUpgradeAck{.diceId = "sun", .level = 3}).events,
            "dice-upgrade(sun)");
  EXPECT_EQ(Me().gold, 2000);
  EXPECT_EQ(Me().GetDiceDataById("sun").level, 0);
  // The settings are replaced as a whole: the dice at 1:1 is gone although the answer doesn't
  // mention it.
  EXPECT_EQ(After("DS", wire::DiceSetting{.diceSettings = {{"2:1", "sun"}}}),
            (Outcome{.player = "diceSettings 1:1=ice>2:1=sun", .events = "dice-setting"}));
  // An answer without settings must not wipe those the player has.
  EXPECT_EQ(After("DS", wire::DiceSetting()), (Outcome{.events = "dice-setting"}));
}

}  // namespace
}  // namespace game
