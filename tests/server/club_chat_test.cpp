/*
 * Lets several phones talk to one server and checks the feed of their club: who receives a line,
 * what is kept when the feed is full, and which requests are accepted. Phones act through Write,
 * Read and Say, and Lines holds what a phone has heard since it last spoke. Other checks look at
 * the club's stored lines directly. Time stands still unless a test moves the clock, which matters
 * for limits and expiries.
 */
#include "server/clubs/club_chat.h"

#include <gmock/gmock.h>

#include "server/clubs/club_gifts.h"
#include "server/clubs/rival_clubs.h"
#include "tests/server/test_phone.h"
#include "wire/social/club_roles.h"

namespace server {
namespace {

using testing::ElementsAre;
using enum wire::ChatMessageType;

wire::ClubChatMessage Words(const std::string& text) { return {.type = Text, .Text = text}; }

// A phone gets new lines by itself only after it has read the feed once. These carry a number that
// runs for each phone separately, so "second" is 2 for one phone and 1 for the other. An answer to
// Read has the newest line first, and "end" when nothing older is left.
TEST(ClubChat, ReachesTheClubInOrder) {
  ClubServer home;
  TestPhone one(home.server, "one", home.club), other(home.server, "two", home.club);
  TestPhone stranger(home.server, "three");

  one.Read();
  EXPECT_THAT(one.Lines(), ElementsAre("end"));
  one.Write(Words("first"));
  EXPECT_THAT(one.Lines(), ElementsAre("1 first")) << "which confirms it";
  EXPECT_THAT(other.Lines(), ElementsAre()) << "the feed was not opened";
  other.Read();
  EXPECT_THAT(other.Lines(), ElementsAre("first", "end"));
  other.Write(Words("second"));
  EXPECT_THAT(other.Lines(), ElementsAre("1 second"));
  EXPECT_THAT(one.Lines(), ElementsAre("1 first", "2 second"));
  other.Write({.type = Info, .Text = "KD"});
  EXPECT_THAT(other.Lines(), ElementsAre()) << "only the server tells news";
  stranger.Say("ch", "PM",
               wire::PostChat{.channelCode = home.club.data.clubCode, .data = Words("let me in")});
  EXPECT_EQ(home.club.lines.size(), 2u);

  other.Write({.type = RequestGem, .Text = "a wish"});
  one.Read();
  EXPECT_THAT(one.Lines(), ElementsAre("a wish", "second", "first", "end"));
  one.Read(1);
  EXPECT_THAT(one.Lines(), ElementsAre("first", "end")) << "what the client has not got yet";
  for (int i = 0; i < 400; ++i) {
    other.Write(Words("more"));
    // The pause lets every line through, whereas NobodyFillsTheFeed writes without one and far
    // fewer get in. In all 200 seconds pass, and the wish is still open after them.
    home.clock.Pass(0.5);
  }
  one.Read();
  // The newest 30 lines and, behind them, the open request from further back. There is no "end",
  // because older lines remain. The club itself keeps 300.
  EXPECT_EQ(one.Lines().size(), 30u + 1);
  EXPECT_EQ(one.Lines().back(), "a wish") << "is open, however much was said since";
  EXPECT_EQ(home.club.lines.size(), 300u);
}

TEST(ClubChat, NobodyPushesOutWhatOthersBrought) {
  ClubServer home;
  TestPhone one(home.server, "one", home.club), joker(home.server, "two", home.club);
  one.Write(Words("first"));
  PostOffer(home.server, home.club, MemberOf(*one.player), 5, 8);
  // Each round leaves, returns and invites, which brings news about the member besides the
  // invitation. However many of these come, they may only displace each other and not the line of
  // someone else.
  for (int i = 0; i < 400; ++i) {
    joker.Say("us", "CLR", wire::ClubLeaveRequest{.userID = joker.player->user.userId});
    joker.Say("us", "CJR", wire::ClubInviteAccept{.clubCode = home.club.data.clubCode});
    PostToClub(home.server, home.club, MemberOf(*joker.player),
               {.type = GameInvite, .expiry = "99999999999"});
  }
  EXPECT_EQ(home.club.lines.size(), 300u);
  EXPECT_EQ(home.club.lines[0].Text, "first");
  // News from the server does push out the oldest words, but the offer stays and becomes the first
  // line.
  for (int i = 0; i < 800; ++i)
    TellClub(home.server, home.club, {.gameCode = std::to_string(i)}, "JO");
  EXPECT_EQ(home.club.lines[0].type, ClubOffer) << "it was paid for";
}

TEST(ClubChat, WhoWasThrownOutGivesNothingMore) {
  ClubServer home;
  TestPhone leader(home.server, "one", home.club, wire::ClubMemDesignation::LEADER);
  wire::MemberData friendly = MemberOf(MakeRival(1));
  Enter(home.server, home.club, friendly, "JO");
  leader.Write({.type = RequestCoin});
  leader.Say(
      "us", "CLR",
      wire::ClubLeaveRequest{.clubCode = home.club.data.clubCode, .userID = friendly.userID});
  ASSERT_TRUE(home.club.rivals.empty());
  // Read after the rival has left, so a gift that was still on its way would show as a difference
  // within the next minute.
  int64_t coins = leader.player->user.coins;
  home.clock.Pass(60);
  EXPECT_EQ(leader.player->user.coins, coins);
}

TEST(ClubChat, RequestsGoWithTheirMember) {
  ClubServer home;
  TestPhone one(home.server, "one", home.club), other(home.server, "two", home.club);
  one.Write({.type = RequestGem, .Text = "my wish"});
  other.Write({.type = RequestGem, .Text = "a wish"});
  other.Say("us", "CLR", wire::ClubLeaveRequest{.userID = other.player->user.userId});
  one.Read();
  // The wish of the member who left is gone, and the news of the leaving is the newest line.
  EXPECT_THAT(one.Lines(), ElementsAre("LF", "my wish", "end"));
}

// The server reads its clubs again when it starts, and clients read its answers.
TEST(ClubChat, NobodyFillsTheFeed) {
  ClubServer home;
  TestPhone one(home.server, "one", home.club);
  // One visible letter with 100,000 combining accents of two bytes each. A limit that counts
  // visible letters would let all 200,001 bytes pass, so the stored size is what gets checked, for
  // diceID as well.
  std::string letter = "a";
  for (int i = 0; i < 100'000; ++i) letter += "\u0301";
  one.Write({.type = Text, .Text = letter, .diceID = letter});
  one.Write({.type = RequestCoin, .Text = letter, .diceID = letter});
  ASSERT_EQ(home.club.lines.size(), 2u);
  for (const auto& line : home.club.lines) EXPECT_LT(wire::ToJson(line).size(), 5'000u);
  for (int i = 0; i < 1'000; ++i) one.Write(Words("more"));
  EXPECT_LT(home.club.lines.size(), 250u);
}

TEST(ClubChat, RequestsFollowTheRulesOfTheClub) {
  ClubServer home;
  TestPhone one(home.server, "one", home.club);
  home.club.data.switchAskCoins = false;
  one.Write({.type = RequestCoin, .maxAmt = 1'000'000});
  EXPECT_TRUE(home.club.lines.empty());
  one.Write({.type = RequestDice, .diceID = "1", .faceID = 7});
  EXPECT_TRUE(home.club.lines.empty());
  // The client's own figures are not taken over: count starts at 0, the amount is cut to the
  // club's maximum, and the expiry is at most ten minutes away.
  one.Write({.type = RequestGem, .count = 3, .maxAmt = 1'000'000, .expiry = "99999999999"});
  ASSERT_EQ(home.club.lines.size(), 1u);
  EXPECT_EQ(home.club.lines[0].count, 0);
  EXPECT_EQ(home.club.lines[0].maxAmt, home.club.data.ClubMaxGemReq);
  EXPECT_LE(std::stoll(home.club.lines[0].expiry), home.clock.UnixSeconds() + 600);
  one.Write({.type = RequestGem});
  EXPECT_EQ(home.club.lines.size(), 1u) << "one after the other";
  EXPECT_EQ(one.Codes(), "PMA") << "the client waits, and reads the feed anew";
}

}  // namespace
}  // namespace server
