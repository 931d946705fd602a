/*
 * Checks how the chat store brings together live lines, the batch that the server kept and the
 * lines of the phone's own file. They enter through AddLobbychat(), AddAndSortLobbyChats() and
 * AddStoredChats(), and come out of Conversation() with the newest first. After a login they are
 * held back until LobbyChatOperations() and AddStoredChats() have both been called. Unread counts
 * are kept for each player apart from the lines, and outlast a login.
 */
#include "social/lobby_chat_store.h"

#include <gmock/gmock.h>

#include "foundation/event_payloads.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "foundation/yr_time.h"
#include "services/mobile_services_manager.h"
#include "social/friends_manager.h"
#include "tests/support/game/player.h"

namespace game {
namespace {

using testing::ElementsAre;
using wire::LobbyChatMessage;

class LobbyChatStoreTest : public LoggedIn {
 protected:
  using Batch = wire::List<wire::Box<LobbyChatMessage>>;

  // Makes anna and bram known, because lines from people who are not friends are dropped, and then
  // starts the store with an empty file. The waitlist has to run, as announcements wait for their
  // turn in it.
  LobbyChatStoreTest() {
    for (const char* id : {"anna", "bram"}) FriendsManager::Instance()->fbFriends[id].fbid = id;
    FriendChats().LobbyChatOperations();
    FriendChats().AddStoredChats({});
    Listen("open-lobby-chat-slider",
           [this](const EventData* data) { slider = *PayloadOf<EventLobbyChatSliderData>(data); });
    WaitlistManager::Instance()->Resume();
  }
  // A line to the player. Whoever writes to them gets another recipient than their own id.
  static LobbyChatMessage From(const char* sender, const std::string& text, int64_t age = 0) {
    // For lines that arrive, timeDifference is an age in seconds. Lines in the store and in the
    // file hold a local time in ticks there instead.
    return {.name = sender,
            .fbID = sender,
            .message = text,
            .timeDifference = age,
            .RecipientFbid = "player"};
  }
  // An own line is filed under the friend, so fbID holds the receiver and RecipientFbid the
  // player's own id.
  static LobbyChatMessage Own(const char* receiver, const char* text) {
    return {.name = "You", .fbID = receiver, .message = text, .RecipientFbid = "fb-1"};
  }
  std::vector<std::string> Lines(std::string_view friendId) {
    std::vector<std::string> lines;
    for (const auto& row : FriendChats().Conversation(friendId)) lines.push_back(row.message);
    return lines;
  }
  // Counts for one friend. The total over all friends is asked for with an empty id and true.
  int Unread(std::string_view friendId) {
    return FriendChats().GetLobbyMessageCount(friendId, false);
  }

  EventLobbyChatSliderData slider;
};

TEST_F(LobbyChatStoreTest, MergesWhatTheServerKept) {
  Hear({"lobby-chat-fetched"});
  FriendChats().AddLobbychat(From("anna", "held"));
  // Besides new lines, the batch has one that already came live, one from a stranger and a null.
  // Those three must leave no trace, which gives three lines for anna and one for bram.
  FriendChats().AddAndSortLobbyChats(Batch{From("anna", "older", 60), From("anna", "held", 1),
                                           From("stranger", "buy this"), nullptr,
                                           From("bram", "hi", 10), From("anna", "oldest", 120)});
  EXPECT_THAT(Lines("anna"), ElementsAre("held", "older", "oldest"));
  EXPECT_THAT(Lines("bram"), ElementsAre("hi"));
  EXPECT_THAT(Lines("stranger"), ElementsAre());
  EXPECT_EQ(Unread("anna"), 3);
  EXPECT_EQ(FriendChats().GetLobbyMessageCount("", true), 4);
  // The line was 10 seconds old, which is 1e8 ticks. The tolerance of 1e6 allows for a tenth of a
  // second.
  EXPECT_NEAR(double(YRTime::LocalTicks() - FriendChats().Conversation("bram")[0].timeDifference),
              1e8, 1e6);

  // The merge raises nothing by itself. One announcement for both senders follows a little later,
  // and unlike that of a live line it goes before the popups.
  EXPECT_EQ(Raised(), "");
  game.Run(3);
  EXPECT_THAT(Raised(), testing::HasSubstr("lobby-chat-fetched"));
  EXPECT_EQ(slider.uniqueUsersCount, 2);
  EXPECT_EQ(slider.intInfo, 3);
  EXPECT_TRUE(slider.isBeforePopups);

  // The same batch again brings nothing new.
  FriendChats().AddAndSortLobbyChats(Batch{From("bram", "hi", 13)});
  EXPECT_THAT(Lines("bram"), ElementsAre("hi"));
}

// Ages are in whole seconds, and what came live may have been on its way for longer.
TEST_F(LobbyChatStoreTest, TheServersNumbersTellWhatCameFirst) {
  auto numbered = [](const char* text, const char* number, int64_t age) {
    LobbyChatMessage line = From("anna", text, age);
    line.RecipientFbid = number;
    return line;
  };
  // By age "a" would be newer than "b" and "c", but the number decides. It has to be compared as a
  // number, since as text "1:998" would come after "1:1001".
  FriendChats().AddAndSortLobbyChats(Batch{numbered("c", "1:1007", 3), numbered("a", "1:998", 2),
                                           numbered("b", "1:1001", 3), numbered("d", "1:1008", 1)});
  EXPECT_THAT(Lines("anna"), ElementsAre("d", "c", "b", "a"));
  FriendChats().AddLobbychat(numbered("e", "1:1100", 0));
  // This one is five seconds old and "e" has only just come, yet 1200 goes above 1100.
  FriendChats().AddAndSortLobbyChats(Batch{numbered("f", "1:1200", 5)});
  EXPECT_THAT(Lines("anna"), ElementsAre("f", "e", "d", "c", "b", "a"));
  FriendChats().AddLobbychat(numbered("Are you there?", "1:1400", 0));
  game.Run(5);
  // An own line has no such number and is placed by its time, above the question it answers.
  // "Hello" looks just as new with its age of 0, but its 1300 puts it below 1400.
  FriendChats().AddLobbychat(Own("anna", "Yes"));
  FriendChats().AddAndSortLobbyChats(Batch{numbered("Hello", "1:1300", 0)});
  EXPECT_THAT(Lines("anna"),
              ElementsAre("Yes", "Are you there?", "Hello", "f", "e", "d", "c", "b", "a"));
}

TEST_F(LobbyChatStoreTest, LinesWaitForTheFriendsAndTheFile) {
  LogIn(RichPayload());
  EXPECT_FALSE(FriendChats().IsReady());
  FriendChats().AddAndSortLobbyChats(Batch{From("anna", "kept", 30)});
  FriendChats().AddLobbychat(From("anna", "live"));
  // The server tells all that it keeps, each time.
  FriendChats().AddAndSortLobbyChats(Batch{From("anna", "kept", 30), From("anna", "live")});
  EXPECT_THAT(Lines("anna"), ElementsAre());
  game.Run(5);
  FriendChats().LobbyChatOperations();
  LobbyChatMessage stored = From("anna", "stored");
  // That is 1'000 seconds ago, so this line belongs below the one that was 30 seconds old.
  stored.timeDifference = YRTime::LocalTicks() - 10'000'000'000;
  FriendChats().AddStoredChats({stored});
  EXPECT_TRUE(FriendChats().IsReady());
  EXPECT_THAT(Lines("anna"), ElementsAre("live", "kept", "stored"));
}

// The phone has set its clock back since, or has come to the west.
TEST_F(LobbyChatStoreTest, NewLinesFollowThoseOfALaterClock) {
  constexpr int64_t kHour = 36'000'000'000;
  int64_t now = YRTime::LocalTicks();
  wire::List<LobbyChatMessage> stored = {Own("anna", "and you?"), From("anna", "hello"),
                                         Own("anna", "hi"), From("anna", "old")};
  // Three of the stored lines seem to lie 25 or 26 hours ahead. Two of them share a time, so only
  // their order in the file can keep them apart.
  int64_t hours[] = {26, 25, 25, -3};
  for (size_t i = 0; i < stored.size(); ++i) stored[i].timeDifference = now + hours[i] * kHour;
  FriendChats().LobbyChatOperations();
  FriendChats().AddStoredChats(stored);
  // By the clock "fine", an hour old, would fall between "hi" and "old". Lines that the server
  // brings now must still go above all the stored ones.
  FriendChats().AddAndSortLobbyChats(Batch{From("anna", "fine", 3600), From("anna", "bye")});
  EXPECT_THAT(Lines("anna"), ElementsAre("bye", "fine", "and you?", "hello", "hi", "old"));
}

// The server keeps what came live until the next start, which may be weeks later.
TEST_F(LobbyChatStoreTest, LinesThatWereForgottenForTheirAgeDontComeAgain) {
  constexpr int64_t kWeeks = 15 * 86'400;
  LobbyChatMessage stored = From("anna", "read");
  stored.timeDifference = YRTime::LocalTicks() - kWeeks * 10'000'000;
  FriendChats().LobbyChatOperations();
  FriendChats().AddStoredChats({stored});
  // The stored line is dropped for its age, but has to be remembered so that its repeat is
  // refused. "unread" is almost as old and is taken, because the file did not have it.
  FriendChats().AddAndSortLobbyChats(
      Batch{From("anna", "read", kWeeks), From("anna", "unread", kWeeks - 60)});
  EXPECT_THAT(Lines("anna"), ElementsAre("unread"));
}

// The server has forgotten them by then. Every pause of the game reads the file anew. They can
// stand below what the player wrote before they came.
TEST_F(LobbyChatStoreTest, OldLinesStayUntilTheyAreRead) {
  FriendChats().AddLobbychat(Own("anna", "Hi"));
  FriendChats().AddAndSortLobbyChats(Batch{From("anna", "Where are you?", 9 * 86'400)});
  wire::List<LobbyChatMessage> stored = FriendChats().lobbyChats;
  // The same stored lines are read in each round, and only the unread count differs. While anna's
  // line is unread both stay; once it has been read, nine days are too many and just "Hi" is left.
  for (size_t left : {2, 1}) {
    LogIn(RichPayload());
    FriendChats().LobbyChatOperations();
    FriendChats().AddStoredChats(stored);
    EXPECT_EQ(Lines("anna").size(), left);
    FriendChats().LobbyMessageRead("anna");
  }
}

TEST_F(LobbyChatStoreTest, OwnLinesAreFiledWithTheFriend) {
  Hear({"lobby-chat-brand-new-message"});
  FriendChats().AddLobbychat(Own("anna", "from here"));
  // Here the player is the sender and the friend the recipient. The store turns this round, so
  // that it is filed under anna just like a line written on this phone.
  FriendChats().AddLobbychat(
      {.fbID = "fb-1", .message = "from elsewhere", .RecipientFbid = "anna"});
  FriendChats().AddLobbychat({.fbID = "fb-1", .message = "to nobody", .RecipientFbid = "stranger"});
  EXPECT_THAT(Lines("anna"), ElementsAre("from elsewhere", "from here"));
  EXPECT_EQ(FriendChats().Conversation("anna")[0].RecipientFbid, "fb-1");
  EXPECT_EQ(FriendChats().GetLobbyMessageCount("", true), 0);
  EXPECT_EQ(Waiting(WaitlistType::LobbyChatToast), 0);

  // Some servers name the reader.
  LobbyChatMessage toMe = From("anna", "for you");
  // This now differs from a line made by Own() only in its name and text, so the recipient's id
  // alone must not mark a line as the player's own.
  toMe.RecipientFbid = "fb-1";
  FriendChats().AddLobbychat(toMe);
  EXPECT_EQ(Unread("anna"), 1);
}

TEST_F(LobbyChatStoreTest, LiveLineIsAnnounced) {
  // Raised() gives what was heard since it was last asked, so the empty result at the end speaks
  // for the two later lines only.
  Hear({"lobby-chat-brand-new-message"});
  FriendChats().AddLobbychat(From("anna", "hello"));
  game.Run(1);
  EXPECT_EQ(slider.message, "hello");
  EXPECT_EQ(Raised(), "open-lobby-chat-slider, lobby-chat-brand-new-message");
  EXPECT_FALSE(slider.isBeforePopups);

  // Not when it was read before its turn, or when the player came for it.
  FriendChats().AddLobbychat(From("anna", "again"));
  FriendChats().LobbyMessageRead("anna");
  game.Run(1);
  MobileServicesManager::Instance()->LobbyChatNotificationOpenedFbid = "anna";
  FriendChats().AddLobbychat(From("anna", "third"));
  game.Run(1);
  EXPECT_EQ(Raised(), "");
}

TEST_F(LobbyChatStoreTest, KeepsAHundredLinesOfEachFriend) {
  for (int i = 0; i < 120; ++i) FriendChats().AddLobbychat(From("anna", std::to_string(i)));
  FriendChats().AddLobbychat(From("bram", "one"));
  EXPECT_EQ(Lines("anna").size(), 120u);
  // Live lines may go over the limit, and the next batch trims them even when it is empty. The 20
  // oldest are dropped, and the unread count must not exceed what is left.
  FriendChats().AddAndSortLobbyChats(Batch::Empty());
  EXPECT_EQ(Lines("anna").size(), 100u);
  EXPECT_EQ(Lines("anna").front(), "119");
  // The limit holds for each friend, so bram's single line comes on top of anna's hundred.
  EXPECT_EQ(FriendChats().lobbyChats.size(), 101u);
  EXPECT_EQ(Unread("anna"), 100);
}

TEST_F(LobbyChatStoreTest, UnreadCountsOutliveTheRun) {
  FriendChats().AddLobbychat(From("anna", "one"));
  FriendChats().AddLobbychat(From("anna", "two"));
  FriendChats().AddLobbychat(From("bram", "three"));
  // He is no friend any more when the counts are read again, so his must not come back.
  FriendsManager::Instance()->fbFriends.erase("bram");
  // Somebody else plays on this phone in between.
  wire::UserPayload player = RichPayload();
  for (const char* fbid : {"fb-2", "fb-1"}) {
    player.fbid = fbid;
    LogIn(player);
    FriendChats().LobbyChatOperations();
    // The other player reads their own chat with anna, which must leave the count of fb-1 alone.
    if (player.fbid == "fb-2") FriendChats().LobbyMessageRead("anna");
  }
  EXPECT_EQ(Unread("anna"), 2);
  EXPECT_EQ(Unread("bram"), 0);

  // Text that is cut off, null, a list, or a word in place of a number must each end in no unread
  // lines.
  for (const char* broken : {"{", "null", "[1]", R"({"anna":"x"})"}) {
    YRPlayerPrefs::SetString(std::string(Prefs::LobbyChatNewMessageCount) + "::fb-1", broken);
    FriendChats().GetUnreadMessageCount();
    EXPECT_EQ(FriendChats().GetLobbyMessageCount("", true), 0) << broken;
  }
}

// There was one setting for all players once.
TEST_F(LobbyChatStoreTest, UnreadCountsOfAllPlayersGoToTheNextOne) {
  // This key has no player's id in it. The first to log in takes the count over, fb-2 then finds
  // nothing, and the third round shows that fb-1 has kept the 3.
  YRPlayerPrefs::SetString(Prefs::LobbyChatNewMessageCount, R"({"anna":3})");
  wire::UserPayload player = RichPayload();
  for (const char* fbid : {"fb-1", "fb-2", "fb-1"}) {
    player.fbid = fbid;
    LogIn(player);
    FriendChats().LobbyChatOperations();
    EXPECT_EQ(Unread("anna"), player.fbid == "fb-1" ? 3 : 0);
  }
}

// They are found missing before the chats have started.
TEST_F(LobbyChatStoreTest, WhoeverEndsAFriendshipTakesNoOtherUnreadLinesAlong) {
  auto& friends = The<FriendsManager>();
  friends.AddGameBuddy("cleo", "7", "", "Cleo");
  for (const char* sender : {"anna", "cleo"}) FriendChats().AddLobbychat(From(sender, "hi"));
  LogIn(RichPayload());
  // At this point the counts of the player have not been read since the login. Saving whatever is
  // in memory now would wipe out anna's.
  friends.RemoveGameBuddy("cleo");
  FriendChats().LobbyChatOperations();
  EXPECT_EQ(Unread("anna"), 1);
  EXPECT_EQ(Unread("cleo"), 0);
}

TEST_F(LobbyChatStoreTest, ClearsOneConversation) {
  Hear({"lobby-chat-reset", "update-lobby-chat-new-msg-count"});
  // Clearing a conversation without lines raises no events.
  FriendChats().ClearConversation("anna");
  EXPECT_EQ(Raised(), "");
  FriendChats().AddLobbychat(From("anna", "one"));
  FriendChats().AddLobbychat(From("bram", "two"));
  FriendChats().ClearConversation("anna");
  // The count is brought up to date before the reset is announced.
  EXPECT_EQ(Raised(), "update-lobby-chat-new-msg-count, lobby-chat-reset");
  EXPECT_EQ(FriendChats().lobbyChats.size(), 1u);
  EXPECT_EQ(FriendChats().GetLobbyMessageCount("", true), 1);
}

}  // namespace
}  // namespace game
