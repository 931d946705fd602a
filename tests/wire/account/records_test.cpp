/*
 * Holds the account records to their JSON, once for writing and once for reading. Writing is
 * compared as whole text, so the order of keys and the choice between null and empty matter as
 * much as the values. Reading feeds a hand-written login answer and looks at single members, then
 * at what happens with nulls.
 */
#include "wire/account/records.h"

#include <gtest/gtest.h>

#include "wire/json.h"

namespace wire {
namespace {

TEST(AccountRecords, WriteTheirExactText) {
  RouterJoinMessage join;
  // Empty texts must come out as "", while texts that were not set, such as PU, come out as null.
  join.Payload =
      RouterJoin{.userId = "", .deviceId = "d1", .os = 1, .clientVersion = 33, .fbid = ""};
  join.RouterHeader = "jo";
  EXPECT_EQ(ToJson(join), R"({"PY":{"UI":"","DI":"d1","os":1,"cv":33,"fbid":""},)"
                          R"("RH":"jo","PU":null,"SQ":0,"EPY":null,"ESK":null})");
  // The enum is written as its number, here 5.
  EXPECT_EQ(ToJson(GetConfig{.type = ConfigType::Tournament, .os = 1, .clientVersion = 33}),
            R"({"TY":5,"os":1,"cv":33})");
  EXPECT_EQ(ToJson(GetProfile{.fbid = "f"}), R"({"UI":null,"fbid":"f","GC":null})");
  EXPECT_EQ(ToJson(QuestData()), R"({"TL":0,"1":null,"2":null})");
  EXPECT_EQ(ToJson(FreeUndoAdsConfig{.allowedGameModes = {GameMode::OneVsOne}}),
            R"({"minXp":0,"allowedGameModes":[1],"maxAllowedPerDay":0,"maxAllowedPerSession":0,)"
            R"("maxShowTooltipCount":0})");
}

TEST(AccountRecords, ReadTheLoginAnswer) {
  // The keys "ui" and "UI" differ only in case, and only the second may fill userId. The amount of
  // -3000000000 does not fit into 32 bits.
  UserPayloadMessage message;
  ASSERT_TRUE(FromJson(R"({"RH":"us","PU":"UG","PY":{"ui":"no","UI":"u1","CV":{"4":12,"16":3},
                           "GS":{"2GW":4,"WA":-3000000000},"PRC":{"CO":["a"]},"DC":{"x":{"l":2}}}})",
                       message));
  const UserPayload& payload = *message.Payload;
  EXPECT_EQ(payload.userId, "u1");
  EXPECT_EQ(payload.versions, (OrderedMap<int32_t, int32_t>{{4, 12}, {16, 3}}));
  EXPECT_EQ(payload.gameStat->twoGamesWon, 4);
  EXPECT_EQ(payload.gameStat->winAmount, -3'000'000'000);
  EXPECT_EQ(payload.storeItems.coins.size(), 1u);
  EXPECT_TRUE(payload.storeItems.gems.IsNull());
  EXPECT_EQ((*payload.dices.Get("x"))->level, 2);

  // The lists of store entries are the one part that must not be null.
  std::string error;
  EXPECT_FALSE(FromJson(R"({"PY":{"PRC":null}})", message, &error));
  EXPECT_EQ(error, "typecode is null, struct not supported");
  // The message is used again, so a null must also clear the payload that was read before.
  EXPECT_TRUE(FromJson(R"({"PY":null})", message));
  EXPECT_TRUE(message.Payload.IsNull());
}

}  // namespace
}  // namespace wire
