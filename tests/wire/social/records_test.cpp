/*
 * Pins the JSON of club and sharing records in both directions. Literal strings fix key names, key
 * order and enum numbers when writing. Hand-written text then shows what reading does with absent
 * keys, nulls and large numbers.
 */
#include "wire/social/records.h"

#include <gtest/gtest.h>

#include "wire/json.h"

namespace wire {
namespace {

TEST(SocialRecords, WriteTheirExactText) {
  ClubChatMessage request;
  request.type = ChatMessageType::RequestCoin;
  // An empty Text is written as "" and the empty donor list as [], while members left unset, such
  // as NM and DI, come out as null.
  request.Text = "";
  request.maxAmt = 500;
  request.donors = List<Text>::Empty();
  request.expiry = "1700000600";
  PostChatMessage post;
  post.RouterHeader = "us";
  post.PayloadURI = "PM";
  post.Payload = PostChat{"club", request, ChatType::CLUB};
  EXPECT_EQ(ToJson(post),
            R"({"PY":{"CLC":"club","MSG":{"TY":3,"NM":null,"UI":null,"GC":null,"MSG":"","CO":0,)"
            R"("MA":500,"DI":null,"FI":0,"SQ":0,"DO":[],"EXP":"1700000600","CTY":0,"GM":0,"GT":0,)"
            R"("RT":0,"RI":null,"RC":0,"RS":null},"TY":0},)"
            R"("RH":"us","PU":"PM","SQ":0,"EPY":null,"ESK":null})");

  ClubPromoteDemoteAckMessage promoted;
  promoted.Payload = ClubMemDesignation::COLEADER;
  EXPECT_EQ(ToJson(promoted), R"({"PY":1,"RH":null,"PU":null,"SQ":0,"EPY":null,"ESK":null})");

  EXPECT_EQ(ToJson(StatusGet{"token", "7", true, "", {}}),
            R"({"fbt":"token","fbid":"7","gb":true,"cid":"","fr":null})");
  EXPECT_EQ(ToJson(GameInvite{"game-invite", "", "7", {}, {}}),
            R"({"TY":"game-invite","CLC":"","fbid":"7","SSC":null,"SRK":null})");
}

TEST(SocialRecords, ReadWhatTheServerSends) {
  UserClubData membership;
  // 5000000000 does not fit in 32 bits, so clubPoints must be wider. The text has no club code,
  // which leaves that member null.
  ASSERT_TRUE(FromJson(R"({"CP":5000000000,"DS":2,"CLG":10,"CTL":1.5})", membership));
  EXPECT_TRUE(membership.clubCode.IsNull());
  EXPECT_EQ(membership.clubPoints, 5'000'000'000);
  EXPECT_EQ(membership.designation, ClubMemDesignation::MEMBER);
  EXPECT_EQ(membership.clubLeague, ClubLeague::Titan);

  MemberData member;
  // Keys that differ only in case must not be confused: "Ann" has to win over "no".
  ASSERT_TRUE(FromJson(R"({"NAME":"no","name":"Ann"})", member));
  EXPECT_EQ(member.name, "Ann");

  // Two answers are read without their envelope.
  GetClubOfferDonationAck offers;
  // A null element keeps its place, so the list has two entries.
  ASSERT_TRUE(FromJson(R"({"PY":[{"MSG":"17"},null],"RH":"us","PU":"GCDA"})", offers));
  ASSERT_EQ(offers.Payload.size(), 2u);
  EXPECT_EQ(offers.Payload[0]->Text, "17");
  EXPECT_TRUE(offers.Payload[1].IsNull());

  ClubStatusAckMessage statuses;
  ASSERT_TRUE(FromJson(R"({"PY":{"7":{"CN":"Kings","DSG":1}}})", statuses));
  EXPECT_EQ((*statuses.Payload.Get("7"))->clubName, "Kings");
}

}  // namespace
}  // namespace wire
