/*
 * Runs the real game against a real server, with a second player who is just a connection that
 * says and hears messages. The two are made buddies at a private table first, since chat,
 * presence, invitations and gifts go between friends. StartAgain then logs the game in, so it
 * learns of the friendship as after a restart. The last two tests put a relay between game and
 * server, which can swallow what is sent and break the line, and check that each text still
 * arrives once and in order.
 */
#include <gmock/gmock.h>
#include <unistd.h>

#include <chrono>
#include <future>
#include <random>

#include "social/friend_list_type.h"
#include "social/friends_manager.h"
#include "social/lobby_chat_store.h"
#include "social/modals.h"
#include "table/game_manager.h"
#include "tests/support/game/online_player.h"
#include "tests/support/game/other_window.h"
#include "tests/support/relay.h"
#include "wire/account/profile.h"
#include "wire/economy/dice_collection.h"
#include "wire/social/buddy.h"
#include "wire/social/game_invite.h"
#include "wire/social/lobby_chat.h"
#include "wire/table/room_join.h"

// Two players at the real server.
namespace game {
namespace {

using testing::ElementsAre;
using wire::LobbyChatMessage;

// Their seats at the table where both are.
int SeatAt(const wire::RoomJoinAck& table, const tests::OtherWindow& player) {
  // Messages at a table name a seat, not a person, so it is looked up by fbid. If nobody fits, the
  // test is marked as failed but goes on with -1.
  for (const auto& each : table.players) {
    if (each->fbid == player.me.fbid) return each->index;
  }
  ADD_FAILURE() << "is not there";
  return -1;
}

void Befriend(tests::OtherWindow& one, tests::OtherWindow& other) {
  // No bot comes, and no game begins, however long this takes.
  wire::RoomJoin wanted{.roomCost = 100,
                        .gameMode = wire::GameMode::Private,
                        .gameType = wire::GameType::Ludo,
                        .roomType = wire::RoomType::Classic};
  one.Say("ga", "RJ", wanted, 1);
  // The first player gets a room from the server, and the second asks for that very one.
  wanted.roomId = one.Hear<wire::RoomJoinAck>("RJA").roomId;
  other.Say("ga", "RJ", wanted, 1);
  // The second answer is used because both sit there by then; the first was given before the other
  // came.
  auto table = other.Hear<wire::RoomJoinAck>("RJA");
  one.Say("ga", "AB", wire::AddBuddy{.index = SeatAt(table, other)}, 2);
  other.Hear<wire::AddBuddy>("AB");
  other.Say("ga", "BR", wire::BuddyResponse{.accepted = true, .index = SeatAt(table, one)}, 2);
  // Waits until the answer has come back, so the friendship is settled when the caller goes on.
  one.Hear<wire::BuddyResponse>("BR");
}

class ChatRoad : public testing::Test {
 protected:
  ChatRoad() {
    // Takes the part of the player's own account and is gone with the constructor, before
    // StartAgain logs the game in as the same person.
    tests::OtherWindow self(player.server.Port(), "fb-1");
    Befriend(self, bram);
  }
  // As after a kill: nobody says goodbye.
  void StartAgain() {
    auto& users = The<UserManager>();
    // Drops the user, so the wait below can't be met by the old login.
    users.Reload();
    Network::Connect();
    player.Wait([&] { return users.GetUser() && FriendChats().IsReady(); });
  }
  void Write(const char* text) {
    bram.Say("ch", "SLC", LobbyChatMessage{.message = text, .RecipientFbid = "fb-1"});
  }
  // The newest line comes first.
  std::vector<std::string> Lines() {
    std::vector<std::string> lines;
    for (const auto& line : FriendChats().Conversation("bram")) lines.push_back(line.message);
    return lines;
  }
  void WaitForLines(size_t count) {
    player.Wait([&] { return Lines().size() >= count; });
  }
  tests::OnlinePlayer player;
  // Must stand below the player: it needs the port of the server that the player brings along.
  tests::OtherWindow bram{player.server.Port(), "bram"};
};

TEST_F(ChatRoad, EveryLineComesOnce) {
  // Written before the game logs in, so the server has to keep it. The two below come while the
  // game is running.
  Write("kept");
  StartAgain();
  WaitForLines(1);
  Write("same");
  // Two equal lines are two lines: sorting out repeats must not go by the text.
  Write("same");
  WaitForLines(3);
  for (int i = 0; i < 3; ++i) {
    StartAgain();
    player.game.Run(4);
    // The condition is met at once, so each call gives the game a chance to take in something
    // late. A line that came twice would show up below.
    for (int wait = 0; wait < 50; ++wait) player.Wait([] { return true; });
    EXPECT_THAT(Lines(), ElementsAre("same", "same", "kept"));
  }
  EXPECT_EQ(FriendChats().GetLobbyMessageCount("bram", false), 3);
  // The line was sent without a name, so it has to be filled in on the way.
  EXPECT_EQ(FriendChats().Conversation("bram")[0].name, "bram");

  // Somebody else who plays on this phone sees nothing of it.
  YRPlayerPrefs::SetString(Prefs::Fbid, "zoe");
  StartAgain();
  EXPECT_TRUE(FriendChats().lobbyChats.empty());
  // Back with the first player all three lines are there, so they were set aside and not deleted.
  YRPlayerPrefs::SetString(Prefs::Fbid, "fb-1");
  StartAgain();
  EXPECT_EQ(Lines().size(), 3u);
}

TEST_F(ChatRoad, BuddiesSeeEachOtherComeAndGo) {
  StartAgain();
  auto& friends = The<FriendsManager>();
  player.Wait([&] { return friends.friendsActive == 1; });
  // Here true means hidden: the buddy disappears from the count, and the default of false brings
  // them back.
  bram.Say("st", "SS", wire::StatusSet{.fbid = "bram", .status = true});
  player.Wait([&] { return friends.friendsActive == 0; });
  bram.Say("st", "SS", wire::StatusSet{.fbid = "bram"});
  player.Wait([&] { return friends.friendsActive == 1; });
  // Bram still sits at the private table where the two became buddies.
  EXPECT_EQ(friends.gameBuddies["bram"].gameMode, wire::GameMode::Private);
}

TEST_F(ChatRoad, BuddiesAreShownAsTheyAreNow) {
  bram.Say("us", "NC", wire::NameChange{.name = "Abram"});
  bram.Say("us", "AC", wire::AvatarChange{.avatarId = "avatar_9"});
  // The answer to this question comes after the two changes have been dealt with, so the login
  // below finds them done.
  bram.Say("us", "GP", wire::GetProfile{.fbid = "bram"});
  bram.Hear<wire::Profile>("GP");
  StartAgain();
  const FriendScrollData& buddy = The<FriendsManager>().gameBuddies["bram"];
  EXPECT_EQ(buddy.name + " " + buddy.avatarId, "Abram avatar_9");
  // Name and avatar are there with the login; the level comes later and has to be waited for.
  player.Wait([&] { return buddy.level == 1; });
}

TEST_F(ChatRoad, FriendsTalk) {
  StartAgain();
  modals::OpenSimpleFriendList(FriendListType::Challenge, "INVITE");
  player.game.Run(1);
  player.game.Tap("Buddies");
  player.WaitFor("bram");
  player.game.Tap("chatBtn");
  player.game.Run(1);
  Write("ready?");
  // The answer is typed after the question is seen, which fixes the order checked below.
  player.WaitFor("ready?");
  player.game.Tap("Write a message");
  player.game.Type("typed", "yes");
  player.game.Tap("sendBtn");
  auto line = bram.Hear<LobbyChatMessage>("SLC");
  EXPECT_EQ(line.message, "yes");
  EXPECT_EQ(line.fbID, "fb-1");
  EXPECT_THAT(Lines(), ElementsAre("yes", "ready?"));
}

TEST_F(ChatRoad, FriendsMeetAtAPrivateTable) {
  StartAgain();
  CurrentUser().canShowKillChestTutorial = false;
  player.game.LoadScene("HomeScene");
  player.game.Run(1);
  bram.Say("ga", "RJ",
           wire::RoomJoin{.roomCost = 100,
                          .gameMode = wire::GameMode::Private,
                          .gameType = wire::GameType::Ludo,
                          .roomType = wire::RoomType::Classic},
           1);
  // The table must exist before anybody is invited to it.
  auto table = bram.Hear<wire::RoomJoinAck>("RJA");
  bram.Say("ga", "GI", wire::GameInvite{.type = "game-invite", .fbid = "fb-1"}, 2);
  player.WaitFor("Join");
  player.game.Run(1);
  player.game.Tap("Join");
  player.Wait([] { return The<GameManager>().gameState == wire::GameState::Matching; });
  // The invitation names no room, so this shows that the player ends up at Bram's table and not at
  // a new one.
  player.Wait([&] { return The<GameManager>().gameConfiguration->roomId == table.roomId; });
}

TEST_F(ChatRoad, FriendsGiveFaces) {
  StartAgain();
  CurrentUser().canShowKillChestTutorial = false;
  player.game.LoadScene("HomeScene");
  player.game.Run(1);
  int64_t before = CurrentUser().myDices["2"];
  wire::SendDice gift;
  gift.diceId = "2";
  gift.faceId = 1;
  gift.snuId = "fb-1";
  bram.Say("us", "SD", gift);
  EXPECT_EQ(bram.Hear<wire::SendDiceAck>("SDA").errorCode, 0);
  player.WaitFor("Faces from friends");
  player.WaitFor("bram");
  // One face 1 adds 2 to the power of 50 to the number kept for the dice, so it needs all of a
  // 64-bit type.
  EXPECT_EQ(CurrentUser().myDices["2"], before + (1LL << 50));
}

// Game clients are pointed to the relay's port. The other windows use the server's own, so a break
// hits the game alone.
struct LineOfServer : tests::ServerOfOne {
  tests::Relay line{server.Port()};
  LineOfServer() { tests::GameServer::SetPort(line.Port()); }
};

TEST(BrokenChat, ALineArrivesThoughTheGameWasClosed) {
  LineOfServer at;
  tests::OtherWindow bram(at.server.Port(), "bram");
  {
    tests::OtherWindow self(at.server.Port(), "fb-1");
    Befriend(self, bram);
  }
  auto write = [](tests::OnlineClient& player, const char* text) {
    The<FriendsManager>().sentLines.Send(
        {.name = "Amina", .fbID = "fb-1", .message = text, .RecipientFbid = "bram"});
    player.game.Run(0.5f);
  };
  {
    // The line is written while the relay swallows everything, and the game closes at the end of
    // the block without an echo.
    tests::OnlineClient player;
    at.line.Swallow();
    write(player, "lost");
  }
  at.line.Break();
  for (const char* text : {"lost", "come"}) {
    tests::OnlineClient player;
    // In the first round nothing is written: "lost" has to come from what the closed game had
    // kept.
    text == std::string("come") ? write(player, text) : player.game.Run(0.5f);
    EXPECT_EQ(bram.Hear<LobbyChatMessage>("SLC").message, text);
  }
  tests::OnlineClient player;
  write(player, "end");
  // A repeat of an earlier line would be heard before this one.
  EXPECT_EQ(bram.Hear<LobbyChatMessage>("SLC").message, "end") << "each comes once";
}

TEST(BrokenChat, EveryLineArrivesOnceAndInOrder) {
  LineOfServer at;
  tests::OtherWindow bram(at.server.Port(), "bram");
  {
    tests::OtherWindow self(at.server.Port(), "fb-1");
    Befriend(self, bram);
  }
  tests::OnlineClient player;
  player.game.frame = 0.003f;  // as long as it takes: the server has a clock, too
  // The fixed seed draws the same numbers in each run.
  std::mt19937 chance(1);
  std::vector<std::string> written;
  auto write = [&](const std::string& text) {
    player.Wait([] { return Network::IsConnected(); });
    written.push_back(text);
    The<FriendsManager>().sentLines.Send(
        {.name = "Amina", .fbID = "fb-1", .message = text, .RecipientFbid = "bram"});
    player.game.Run();
  };
  // One round sends up to four numbered lines that can get through, then swallows, sends up to
  // three more that can't, and breaks the line. The numbers show a wrong order, the equal words a
  // line lost or doubled because of its text.
  for (int cut = 0; cut < 12; ++cut) {
    player.Wait([] { return Network::IsConnected(); });
    for (unsigned i = chance() % 5; i > 0; --i) write(std::to_string(written.size()));
    if (chance() % 2) usleep(chance() % 5000);
    at.line.Swallow();
    // People do write the same twice.
    for (unsigned i = chance() % 4; i > 0; --i) write(chance() % 2 ? "ha" : "hello");
    at.line.Break();
    // Without this the next round could still see the dead connection as a good one.
    player.Wait([] { return !Network::IsConnected(); });
  }
  write("end");
  // The game goes on meanwhile: on a busy machine the line may break by itself, too.
  auto heard = std::async(std::launch::async, [&] {
    std::vector<std::string> lines;
    while (lines.empty() || lines.back() != "end") {
      lines.push_back(bram.Hear<LobbyChatMessage>("SLC").message);
    }
    return lines;
  });
  // A wait of 0 seconds just looks whether the list is ready, so the game's rounds are not held
  // up.
  player.Wait([&] { return heard.wait_for(std::chrono::seconds(0)) == std::future_status::ready; });
  EXPECT_EQ(heard.get(), written);
}

}  // namespace
}  // namespace game
