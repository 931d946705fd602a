/*
 * Fixes the text of table records in two forms: ToJson with short wire keys, and ToNamedJson with
 * the member names as keys for saved games. Whole strings are compared where possible, so a
 * renamed, reordered or missing key fails the test.
 */
#include "wire/table/records.h"

#include <gtest/gtest.h>

#include "wire/json.h"

namespace wire {
namespace {

// Tail of a message with an unset envelope, closing brace included, so text joined before it must
// leave its object open.
constexpr std::string_view kEnvelope = R"("RH":null,"PU":null,"SQ":0,"EPY":null,"ESK":null})";

TEST(TableRecords, WriteTheirExactText) {
  DiceRollMessage roll;
  roll.Payload = DiceRoll{.activeIndex = 2, .numDices = 1};
  roll.RouterHeader = "ga";
  roll.PayloadURI = "DR";
  roll.Sequence = 7;
  EXPECT_EQ(ToJson(roll),
            R"({"PY":{"AI":2,"ND":1},"RH":"ga","PU":"DR","SQ":7,"EPY":null,"ESK":null})");

  // A server may know no other keys.
  EXPECT_EQ(ToJson(RoomJoin()),
            R"({"RC":0,"GM":0,"GT":0,"RT":0,"MT":0,"WT":0,"RI":null,"TU":false,"LID":null,)"
            R"("BBID":null,"OS":false,"AB":false,"UAW":false,"FUCO":0})");

  // A final is joined with the very keys of a room join; so are spectators added and removed.
  EXPECT_EQ(ToJson(TournFinalsJoin()), ToJson(RoomJoinAck()));
  EXPECT_EQ(ToJson(SpectatorRemove()), R"({"UI":null,"AV":null})");
  EXPECT_EQ(ToJson(RemoveSpectatorMessage()), R"({"PY":null,)" + std::string(kEnvelope));

  RoomPurchaseAckMessage purchase;
  purchase.Payload = RoomPurchaseAck();
  purchase.Payload->coins = -5;
  // The payload carries an envelope of its own. The first tail therefore closes the PY object and
  // the second closes the message.
  EXPECT_EQ(ToJson(purchase),
            R"({"PY":{"CO":-5,"GM":0,)" + std::string(kEnvelope) + "," + std::string(kEnvelope));

  GameQuit quit;
  quit.forceQuit = true;
  EXPECT_EQ(ToJson(quit), R"({"IN":0,"XP":0,"KC":0,"GC":0,"KBL":0,"GBL":0,"1":0,"2":0,"GE":null,)"
                          R"("FQ":true,"RII":null})");
}

TEST(TableRecords, SavedGamesUseTheNamesOfMembers) {
  TokenInfo token{.id = 3, .position = 17};
  EXPECT_EQ(ToNamedJson(token), R"({"id":3,"position":17,"doubled":false,"partnerId":0})");
  SaveOfflineConfig game;
  game.m_selfIndex = 1;
  // The token is stored as JSON text within a string member, so getting it back takes two reads:
  // first the game, then m_token11.
  game.m_token11 = ToNamedJson(token);
  std::string text = ToNamedJson(game);
  EXPECT_TRUE(text.starts_with(R"({"m_selfIndex":1,"m_gameConfig":"","m_activeIndex":0,)")) << text;
  SaveOfflineConfig read;
  ASSERT_TRUE(FromNamedJson(text, read));
  ASSERT_TRUE(FromNamedJson(read.m_token11, token));
  EXPECT_EQ(token.position, 17);
}

}  // namespace
}  // namespace wire
