#include <gmock/gmock.h>

#include "server/buddies.h"
#include "tests/server/club_member.h"
#include "wire/social/buddy.h"

namespace server {
namespace {

// A server, and how its clients come to it.
struct LoginTest : testing::Test {
  wire::UserPayload Fetch(ClubMember& phone, const wire::UserGet& wanted = {}) {
    phone.Say("us", "UG", wanted);
    auto accounts = phone.Heard<wire::UserPayload>("UG");
    return accounts.empty() ? wire::UserPayload() : accounts.at(0);
  }
  static void Join(ClubMember& phone, const wire::RouterJoin& join) {
    phone.server.LogIn(phone, *phone.player);
    phone.player = nullptr;
    phone.Say("jo", "", join);
  }

  ClubServer world;
  Server& server = world.server;
  ClubMember anna{server, "phone of anna"}, bram{server, "phone of bram"};
};

// Everybody sees the ids of guests.
TEST_F(LoginTest, AGuestIsKnownByTheDevice) {
  wire::Text fbid = anna.player->user.fbid, id = anna.player->user.userId;
  Player* thief = bram.player;
  Join(bram, {.userId = id, .deviceId = "phone of bram", .fbid = fbid});
  EXPECT_EQ(Fetch(bram, {.fbid = fbid}).userId, thief->user.userId);
  EXPECT_EQ(Fetch(bram, {.fbDeviceLogin = true}).userId, thief->user.userId);
  EXPECT_TRUE(anna.player);
  // Whom the server has forgotten gets in again.
  Join(anna, {.userId = "77", .deviceId = "a phone from before", .fbid = "guest-77"});
  EXPECT_EQ(Fetch(anna).userId, "3");
}

TEST_F(LoginTest, AnInvitationIsNewsOnce) {
  int64_t gems = bram.player->user.gems;
  wire::UserGet throughLink{.referrer = anna.player->user.userId};
  wire::UserPayload first = Fetch(bram, throughLink);
  EXPECT_TRUE(first.referralInstall && first.installClaimed);
  EXPECT_EQ(first.gems, gems + first.referralBonus);
  EXPECT_FALSE(Fetch(bram, throughLink).referralInstall);
  EXPECT_EQ(Fetch(anna).referralCount, 1);
  EXPECT_EQ(Fetch(anna).referralCount, 0);
  EXPECT_EQ(anna.player->user.gems, gems + first.referralBonus);
}

TEST_F(LoginTest, WhoIsNoFriendAnyMoreLearnsIt) {
  Befriend(anna.player->user, bram.player->user);
  bram.Say("us", "RB", wire::RemoveBuddyUserserver{.buddyFbid = anna.player->user.fbid});
  ASSERT_FALSE(anna.Heard<wire::UserPayload>("UG").empty());
  EXPECT_TRUE(anna.Heard<wire::UserPayload>("UG").back().gameBuddy.empty());
}

}  // namespace
}  // namespace server
