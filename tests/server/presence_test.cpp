/*
 * Connects several phones to one server and reads the status messages that reach them when another
 * player joins a room, logs in, hides or goes away. Befriend links the accounts directly, and it
 * has to come before the step whose news a friend should hear. LogIn moves an account to another
 * phone, which is how the tests tell what belongs to the player from what belongs to the device.
 */
#include "server/presence.h"

#include <gtest/gtest.h>

#include "server/buddies.h"
#include "tests/server/test_phone.h"
#include "wire/social/presence.h"
#include "wire/table/room_join.h"

namespace server {
namespace {

TEST(Presence, FriendsSeeWhoWaitsForThem) {
  ClubServer home;
  TestPhone host(home.server, "one"), buddy(home.server, "two");
  Befriend(host.player->user, buddy.player->user);
  host.Say("ga", "RJ",
           wire::RoomJoin{.gameMode = wire::GameMode::Private,
                          .gameType = wire::GameType::Ludo,
                          .roomType = wire::RoomType::Classic});
  auto news = buddy.Heard<wire::StatusUpdate>("SU");
  ASSERT_EQ(news.size(), 1u);
  EXPECT_EQ(news[0].list[host.player->user.fbid], "1:3:0");
}

TEST(Presence, AClubSeesHowManyAreThere) {
  ClubServer home;
  TestPhone first(home.server, "one", home.club);
  // Takes the newest update, as every change in the club can send another.
  auto there = [&] { return first.Heard<wire::StatusUpdate>("SU").back().clubActiveCount; };
  {
    TestPhone second(home.server, "two", home.club);
    EXPECT_EQ(there(), 2);
    // Somebody else takes that phone.
    home.server.LogIn(second, home.server.players.Add("", "three"));
    // The third player is in no club, so the count falls although the phone is still connected.
    EXPECT_EQ(there(), 1);
    home.server.LogIn(second, *home.server.players.Find("", "two"));
    EXPECT_EQ(there(), 2);
  }
  // The second phone was destroyed at the end of the block, which has to count as leaving.
  EXPECT_EQ(there(), 1);
}

// A phone that hides says nothing when it is used again.
TEST(Presence, WhoHidesDoesSoOnThatPhoneOnly) {
  ClubServer home;
  TestPhone buddy(home.server, "one"), first(home.server, "two"), second(home.server, "three");
  Player& me = *first.player;
  Befriend(me.user, buddy.player->user);
  auto status = [&] {
    buddy.Say("st", "SG", wire::StatusGet());
    return buddy.Heard<wire::StatusUpdate>("SU").at(0).list[me.user.fbid];
  };
  // A status of true hides the player, and the default shows them again.
  first.Say("st", "SS", wire::StatusSet{.status = true});
  EXPECT_EQ(status(), "0:0:0");
  home.server.LogIn(second, me);
  second.Say("st", "SS", wire::StatusSet());
  EXPECT_EQ(status(), "1:0:0");
  home.server.LogIn(first, me);
  EXPECT_EQ(status(), "0:0:0");
  // Nobody has as many phones as a broken one may name.
  for (int i = 0; i < 1'000; ++i) {
    // Each round names another device, so a list that forgot nothing would grow to 1,000 entries.
    first.join.deviceId = std::to_string(i);
    first.Say("st", "SS", wire::StatusSet{.status = true});
  }
  EXPECT_LT(me.hiddenOn.size(), 100u);
}

// All who ever played would be more than a phone takes in one message.
TEST(Presence, PhonesHearOfTheClubsOfFriendsAlone) {
  ClubServer home;
  TestPhone me(home.server, "one"), buddy(home.server, "two", home.club);
  TestPhone stranger(home.server, "three", home.club);
  home.server.players.Add("social", "four");
  using Clubs = wire::OrderedMap<wire::Text, wire::Box<wire::ClubStatus>>;
  me.Say("us", "CS", wire::Text());
  EXPECT_EQ(me.Heard<Clubs>("CSA").at(0).size(), 1u) << "they may know each other from there";

  Befriend(me.player->user, buddy.player->user);
  me.Say("st", "SGF", wire::List<wire::Text>{buddy.player->user.fbid});
  Clubs clubs = me.Heard<Clubs>("CSA").at(0);
  // One friend more makes one entry more, though the stranger is in the same club.
  ASSERT_EQ(clubs.size(), 2u);
  EXPECT_EQ(clubs[buddy.player->user.fbid]->clubName, "ROOKS");
}

}  // namespace
}  // namespace server
