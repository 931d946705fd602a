/*
 * Pins the exact JSON of economy messages and shows which incoming texts are accepted. The first
 * test compares written text character by character, so key names, member order and nulls are all
 * fixed. The second reads sample answers, then looks at single members or writes the record again
 * to prove that nothing was lost.
 */
#include "wire/economy/records.h"

#include <gtest/gtest.h>

#include "wire/json.h"

namespace wire {
namespace {

TEST(EconomyRecords, WriteTheirExactText) {
  // The body is an envelope itself.
  OpenChest chest;
  chest.chestId = 12;
  chest.type = ChestType::KillChest;
  chest.level = 7;
  OpenChestMessage open;
  open.RouterHeader = "us";
  open.PayloadURI = "OC";
  open.Payload = chest;
  EXPECT_EQ(ToJson(open),
            R"({"PY":{"CI":12,"CT":1,"LVL":7,"RH":null,"PU":null,"SQ":0,"EPY":null,"ESK":null},)"
            R"("RH":"us","PU":"OC","SQ":0,"EPY":null,"ESK":null})");

  // A payload may be a bare enum, which is written as its number with no object around it.
  ChestAdRewardMessage ad;
  ad.Payload = ChestType::KillChest;
  EXPECT_EQ(ToJson(ad), R"({"PY":1,"RH":null,"PU":null,"SQ":0,"EPY":null,"ESK":null})");

  GetGemIslandData request;
  request.RouterHeader = "us";
  request.PayloadURI = "GID";
  EXPECT_EQ(ToJson(request), R"({"RH":"us","PU":"GID","SQ":0,"EPY":null,"ESK":null})");

  EXPECT_EQ(ToJson(CompletePurchaseAck()),
            R"({"CO":0,"MC":0,"CB":0,"GM":0,"SU":false,"PK":null,"XPM":0,"XPMEX":0,"VRA":null,)"
            R"("CBO":0,"SALE":null,"RRA":null,"SERA":null,"SEAP":null,"EC":0,"EM":null,"TX":null,)"
            R"("TY":0,"NBR":null})");
}

TEST(EconomyRecords, ReadWhatTheServerSends) {
  // Too large for a floating-point number.
  std::string dices = R"({"DD":{"gold":1153203048319815681},"EC":1,"AD":null})";
  ActiveDice answer;
  ASSERT_TRUE(FromJson(dices, answer));
  EXPECT_EQ(ToJson(answer), dices);

  LudoDiceFaceReward granted;
  // EPY and ESK are absent, and the read still succeeds: missing keys are not an error.
  ASSERT_TRUE(FromJson(R"({"PY":{"DID":"gold","FID":3},"RH":"us","PU":"SRD","SQ":0})", granted));
  EXPECT_EQ(granted.Payload->FaceID, 3);

  DiceCollectionConfig document;
  // A null list is accepted as a map value, but a null element inside such a list is refused.
  ASSERT_TRUE(FromJson(R"({"basic":{"a":null},"crafting":{"a":[{"d":"b","c":2}]}})", document));
  EXPECT_EQ((*document.craft.Get("a"))[0].count, 2);
  EXPECT_FALSE(FromJson(R"({"crafting":{"a":[null]}})", document));
  SpinConfigMessage spin;
  EXPECT_FALSE(FromJson(R"({"PY":{"VS":1,"EL":[null]}})", spin));

  // Null islands and empty shovels must stay distinct, and the integer miner key 1 travels as a
  // quoted string.
  std::string islands =
      R"({"version":1,"islands":null,"miners":{"1":{"rate":0.5}},"shovels":{},"pickaxes":null,)"
      R"("minGemsPerDay":0})";
  GemIslandConfig gems;
  ASSERT_TRUE(FromJson(islands, gems));
  EXPECT_EQ((*gems.miners.Get(1))->rate, 0.5f);
  EXPECT_EQ(ToJson(gems), islands);
}

}  // namespace
}  // namespace wire
