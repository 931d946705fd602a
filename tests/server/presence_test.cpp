#include "server/presence.h"

#include <gtest/gtest.h>

#include "server/buddies.h"
#include "tests/server/club_member.h"
#include "wire/social/presence.h"
#include "wire/table/room_join.h"

namespace server {
namespace {

TEST(Presence, FriendsSeeWhoWaitsForThem) {
  ClubServer home;
  ClubMember host(home.server, "one"), buddy(home.server, "two");
  Befriend(host.player->user, buddy.player->user);
  host.Say("ga", "RJ",
           wire::RoomJoin{.gameMode = wire::GameMode::Private,
                          .gameType = wire::GameType::Ludo,
                          .roomType = wire::RoomType::Classic});
  auto news = buddy.Heard<wire::StatusUpdate>("SU");
  ASSERT_EQ(news.size(), 1u);
  EXPECT_EQ(news[0].list[host.player->user.fbid], "1:3:0");
}

}  // namespace
}  // namespace server
