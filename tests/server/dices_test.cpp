/*
 * Plays two phones against one server to check dice: crafting, collecting, upgrading, giving faces
 * away, finding them and choosing which dice roll in which game. A test writes the account
 * directly, sends a request with Ask, and compares both the answer and the account, so a refusal
 * has to leave the account as it was. An errorCode of 0 means that the request was granted. Steps
 * within a test build on each other's leftovers.
 */
#include "server/dices.h"

#include <gtest/gtest.h>

#include "server/buddies.h"
#include "tests/server/test_phone.h"
#include "wire/economy/dice_cards.h"
#include "wire/economy/dice_collection.h"
#include "wire/economy/dice_value.h"

namespace server {
namespace {

// Counts are for face 1 onwards: Faces({1}) adds one copy of face 1 and nothing to the others.
int64_t Faces(std::initializer_list<int> copies, bool isCollected = false) {
  wire::DiceValue value;
  int face = 0;
  for (int count : copies) value.Add(++face, count);
  if (isCollected) value.Collect();
  return value.Packed();
}

struct ServedDices : testing::Test, TestServer {
  // Gifts are addressed by fbid, so both accounts need one that the tests can name.
  ServedDices() {
    me.player->user.fbid = "me";
    friendly.player->user.fbid = "friend";
  }
  // The order matters: the reference below binds to the account of the first phone, which must
  // exist by then.
  TestPhone me{server, "one"}, friendly{server, "two"};
  wire::UserPayload& user = me.player->user;
};

TEST_F(ServedDices, ArePaidOnceAndOnlyWithTheirResult) {
  user.userClubData = wire::UserClubData{.clubCode = "CLUB"};
  user.diceData = {{"7", Faces({2, 2, 4, 2, 2, 2}, true)}, {"3", Faces({1, 1, 1, 1, 1, 1})}};
  user.coins = user.gems = 0;

  wire::CraftDice pirate{.baseDice = "7", .craftedDice = "37"};  // takes two sets
  EXPECT_NE(me.Ask<wire::CraftDiceReward>("CRD", "CRD", pirate).errorCode, 0) << "one set stays";
  // Three of each is the least that will do: two sets leave 1 of each, and 4 - 2 = 2 of the third
  // face.
  user.diceData["7"] = Faces({3, 3, 4, 3, 3, 3}, true);
  auto made = me.Ask<wire::CraftDiceReward>("CRD", "CRD", pirate);
  EXPECT_EQ(made.baseDiceValue, Faces({1, 1, 2, 1, 1, 1}, true));
  // The balance began at 0, so it must equal the reward exactly.
  EXPECT_EQ(user.coins, made.coins);
  EXPECT_EQ(user.userClubData->clubPoints, made.clubPoints);
  EXPECT_GT(made.clubPoints, 0);
  EXPECT_EQ(me.Ask<wire::ActiveDice>("UD", "UD", wire::UseDice{.diceId = "37"}).errorCode, 0);
  // Nine sets are plenty, so this refusal comes from dice 37 being made already. Neither faces nor
  // coins may change.
  user.diceData["7"] = Faces({9, 9, 9, 9, 9, 9}, true);
  EXPECT_NE(me.Ask<wire::CraftDiceReward>("CRD", "CRD", pirate).errorCode, 0);
  EXPECT_EQ(*user.diceData.Get("7"), Faces({9, 9, 9, 9, 9, 9}, true));
  EXPECT_EQ(user.coins, made.coins);

  user.coins = 0;
  auto collected = me.Ask<wire::CollectDiceReward>("CDR", "CDR", wire::UseDice{.diceId = "3"});
  EXPECT_EQ(collected.diceValue, Faces({1, 1, 1, 1, 1, 1}, true));
  EXPECT_NE(me.Ask<wire::CollectDiceReward>("CDR", "CDR", wire::UseDice{.diceId = "3"}).errorCode,
            0);
  EXPECT_EQ(user.coins, collected.coins);

  // The step to level 2 takes 20 - 12 = 8 cards and 6000 - 1000 = 5000 coins.
  user.dices = {{"3", wire::DiceData{.count = 20, .level = 1}}};
  user.coins = 6000;
  auto risen = me.Ask<wire::DiceUpgradeAck>("DU", "DU", wire::DiceUpgrade{.diceId = "3"});
  EXPECT_EQ(risen.level, 2);
  EXPECT_EQ(risen.count, 12);
  EXPECT_EQ(user.coins, 1000);
  // The next one takes 16 cards and 10000 coins.
  for (auto [cards, coins] : {std::pair{15, 10'000}, {16, 9'999}}) {
    // Each pair is one short, first a card and then a coin. A refusal answers with the old level
    // and takes nothing.
    user.dices["3"]->count = cards;
    user.coins = coins;
    EXPECT_EQ(me.Ask<wire::DiceUpgradeAck>("DU", "DU", wire::DiceUpgrade{.diceId = "3"}).level, 2);
    EXPECT_EQ(user.coins, coins);
  }
}

TEST_F(ServedDices, AreGivenAwayButForTheLastFace) {
  user.diceData = {{"3", Faces({1, 2, 1, 1, 1, 1023})}, {"9", Faces({2, 0, 0, 0, 0, 0})}};
  friendly.player->user.diceData = {{"3", Faces({0, 0, 0, 0, 0, 1})}};
  struct Case {
    const char* dice;
    int face;
    const char* to;
    int error;
  };
  // The cases run in order on the same accounts. Dice 3 has two copies of face 2, so the first
  // gift passes and the second would give away the last one.
  for (const Case& c : {Case{"3", 2, "friend", 0}, Case{"3", 2, "friend", 1},
                        Case{"3", 7, "friend", 1}, Case{"3", 6, "me", 1}, Case{"3", 6, "", 1},
                        Case{"9", 1, "friend", 4}, Case{"3", 6, "friend", 0}}) {
    wire::SendDice gift;
    gift.diceId = c.dice;
    gift.faceId = c.face;
    gift.snuId = c.to;
    EXPECT_EQ(me.Ask<wire::SendDiceAck>("SD", "SDA", gift).errorCode, c.error)
        << c.dice << c.face << c.to;
  }
  // Only the two granted gifts count: 2 - 1 = 1 of face 2, and 1023 - 1 = 1022 of face 6.
  EXPECT_EQ(*user.diceData.Get("3"), Faces({1, 1, 1, 1, 1, 1022}));
  EXPECT_EQ(*friendly.player->user.diceData.Get("3"), Faces({0, 1, 0, 0, 0, 2}));

  // Who is away gets it at the next login.
  Player& away = *friendly.player;
  server.Remove(friendly);
  wire::SendDice late;
  late.diceId = "3";
  late.faceId = 6;
  late.snuId = "friend";
  EXPECT_EQ(me.Ask<wire::SendDiceAck>("SD", "SDA", late).errorCode, 0);
  EXPECT_EQ(*away.user.diceData.Get("3"), Faces({0, 1, 0, 0, 0, 2}));
  server.Add(friendly);
  server.LogIn(friendly, away);
  // The first round hands over the waiting face, the second must find none: 2 copies become 3, not
  // 4.
  for (int login = 0; login < 2; ++login) GiveFacesFromFriends(friendly);
  EXPECT_EQ(*friendly.player->user.diceData.Get("3"), Faces({0, 1, 0, 0, 0, 3}));
}

TEST_F(ServedDices, AreFoundInTheOrderOfTheCollection) {
  user.diceData = {{"1", Faces({1}, true)}, {"2", Faces({1}, true)}};
  // Faces of dice already begun don't enlarge the map and are passed over. When it does grow, the
  // new dice must be the next number, from 3 up to 8.
  for (int found = 2; found < 8;) {
    wire::ChestRewardData face = AnyDiceFace(user);
    GiveFaces(user, face.diceId, face.faceId, 1);
    if (static_cast<int>(user.diceData.size()) == found) continue;
    EXPECT_EQ(face.diceId, std::to_string(++found));
  }
}

TEST_F(ServedDices, RollWhereTheirOwnerChose) {
  using wire::GameMode, wire::RoomType;
  user.specialDices = {"71"};
  EXPECT_NE(me.Ask<wire::ActiveDice>("UD", "UD", wire::UseDice{.diceId = "82"}).errorCode, 0);
  EXPECT_EQ(me.Ask<wire::ActiveDice>("UD", "UD", wire::UseDice{.diceId = "71"}).errorCode, 0);
  user.dices = {{"58", wire::DiceData{.level = 3}}, {"60", wire::DiceData{.level = 0}}};
  // One of four choices survives: 60 has level 0, 99 is not owned, and 9:9 is refused although 58
  // is owned.
  auto chosen = me.Ask<wire::DiceSetting>(
      "DS", "DS",
      wire::DiceSetting{
          .diceSettings = {{"1:2", "58"}, {"2:1", "60"}, {"3:1", "99"}, {"9:9", "58"}}});
  EXPECT_EQ(chosen.diceSettings, (wire::OrderedMap<wire::Text, wire::Text>{{"1:2", "58"}}));

  TableDice dice = DiceFor(user, GameMode::OneVsOne, RoomType::Quick);
  EXPECT_EQ(dice.id, "58");
  EXPECT_FLOAT_EQ(dice.undoCost, 0.65f);
  EXPECT_TRUE(dice.hasExtraUndo);
  // No choice was made for this room, so the dice in use, 71, roll here.
  dice = DiceFor(user, GameMode::OneVsOne, RoomType::Classic);
  EXPECT_EQ(dice.id, "71");
  EXPECT_FLOAT_EQ(dice.undoCost, 1);
  // Choosing "0" takes the choice back.
  me.Ask<wire::DiceSetting>("DS", "DS", wire::DiceSetting{.diceSettings = {{"1:2", "0"}}});
  EXPECT_EQ(DiceFor(user, GameMode::OneVsOne, RoomType::Quick).id, "71");
}

}  // namespace
}  // namespace server
