/*
 * Plays the server to ChatManager: answers and pushed lines go in by their code, and the tests
 * look at what is shown, asked and sent. Pushed lines are numbered from 1 after each fetch of the
 * feed; a wrong number raises reconnect, and the feed is read anew. The player's own lines are
 * shown at once and wait for their echo, and those lost with a connection go out again. The last
 * tests do the same for the lines of friends, which are also kept in a file.
 */
#include "social/chat_manager.h"
#include "social/lobby_chat_store.h"

#include <gmock/gmock.h>
#include <unistd.h>

#include "foundation/awaited.h"
#include "foundation/device_manager.h"
#include "foundation/event_payloads.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "foundation/yr_time.h"
#include "social/chat/club_post.h"
#include "social/club_manager.h"
#include "social/friends_manager.h"
#include "table/moments.h"
#include "tests/support/game/player.h"
#include "wire/social/lobby_chat.h"

namespace game {
namespace {

using testing::ElementsAre;
using wire::ChatMessageType;
using wire::ChatType;
using wire::ClubChatMessage;

class ChatManagerTest : public LoggedIn {
 protected:
  // The listeners copy what the events carry, so a test can look at the lines after the event is
  // over.
  ChatManagerTest() {
    Listen("send-message", [this](const EventData* data) {
      shown.push_back(*PayloadOf<EventSendChatMessage>(data)->msg);
    });
    Listen("send-chatdata-list", [this](const EventData* data) {
      page = *PayloadOf<EventSendChatMessageListData>(data)->list;
    });
    Raised();
  }
  template <class Payload>
  std::string After(const char* code, const Payload& payload) {
    wire::Message<Payload> message;
    message.Payload = payload;
    sent.clear();
    // Throws away what was raised before, so the result holds the events of this answer alone.
    // What was sent is emptied for the same reason.
    Raised();
    chats.OnMessage(code, wire::ToJson(message));
    return Raised();
  }
  // The line is taken by value: the number is written into the copy, and a test can push the same
  // line again.
  std::string Push(int sequence, ClubChatMessage line) {
    line.Sequence = sequence;
    return After("PMA", line);
  }
  static ClubChatMessage Line(const char* text, const char* gameCode = "BRAM",
                              ChatMessageType type = ChatMessageType::Text) {
    return {.type = type, .gameCode = gameCode, .Text = text};
  }
  // Times of expiry are kept as text, in seconds of Unix time.
  static std::string In(int seconds) { return std::to_string(YRTime::UnixTimeNow() + seconds); }

  ChatManager& chats = *ChatManager::Instance();
  std::vector<ClubChatMessage> shown;
  wire::List<ClubChatMessage> page;
};

TEST_F(ChatManagerTest, PagesOfEarlierLines) {
  EXPECT_TRUE(chats.FetchChatMessages(ChatType::CLUB, "CLUB1"));
  // One question at a time: until the answer comes, a second would fetch the same page twice.
  EXPECT_FALSE(chats.FetchChatMessages(ChatType::CLUB, "CLUB1"));
  EXPECT_EQ(Sent<wire::FetchChats>("FL").offset, 0);

  chats.gameCodeNameMap["BRAM"] = "Bram";
  wire::FetchChatsAck answer{.list = wire::List<wire::Box<ClubChatMessage>>::Empty()};
  // Ten lines and a null go in, eight come out in the same order: types 12 and 0 and the null are
  // dropped.
  for (int type : {1, 3, 6, 9, 2, 12, 8, 5, 7, 0}) {
    answer.list.push_back(Line("", "BRAM", ChatMessageType(type)));
    answer.list.back()->expiry = "600";
    answer.list.back()->roomID = "room";
  }
  answer.list.push_back(nullptr);
  // Set to a wrong value so that the fetch has something to put back to 0.
  chats.Sequence = 8;
  EXPECT_EQ(After("FLA", answer), "send-chatdata-list");
  std::vector<int> types;
  for (const auto& line : page) types.push_back(static_cast<int>(line.type));
  EXPECT_THAT(types, ElementsAre(1, 3, 6, 9, 2, 8, 5, 7));
  EXPECT_EQ(page[0].name, "Bram");
  // The time left becomes a point in time for the type 3 line, but stays "600" as it came for type
  // 1.
  EXPECT_EQ(page[0].expiry, "600");
  EXPECT_EQ(page[1].expiry, In(600));
  EXPECT_EQ(page[7].gameCode, "room");
  EXPECT_EQ(chats.Sequence, 0);

  EXPECT_TRUE(chats.FetchChatMessages(ChatType::CLUB, "CLUB1"));
  // Eight lines were shown but the offset is 4, so not every kind of line moves it.
  EXPECT_EQ(Sent<wire::FetchChats>("FL").offset, 4);
  // An error ends the paging: the club's feed is not asked again until the player unsubscribes.
  After("FLA", wire::FetchChatsAck{.error = "3"});
  EXPECT_TRUE(page.empty());
  EXPECT_FALSE(chats.FetchChatMessages(ChatType::CLUB, "CLUB1"));
  chats.UnSubscribeUser(ChatType::CLUB, "CLUB1");
  EXPECT_TRUE(chats.FetchChatMessages(ChatType::GAME, "room"));
}

// The server counts from the newest line, which has come since it was asked.
TEST_F(ChatManagerTest, EarlierLinesComeOnceWhileOthersWrite) {
  chats.FetchChatMessages(ChatType::CLUB, "CLUB1");
  wire::FetchChatsAck answer{.list = {Line("three"), Line("two")}};
  After("FLA", answer);
  chats.FetchChatMessages(ChatType::CLUB, "CLUB1");
  // The question went out when two lines were known. With "four" on top the server's feed is four,
  // three, two, one, and the page after the first two starts with "two" again. It is known
  // already, so "one" is all that is shown. Then four lines are known, and so the next offset is
  // 4.
  Push(1, Line("four"));
  answer.list = {Line("two"), Line("one")};
  After("FLA", answer);
  ASSERT_EQ(page.size(), 1u);
  EXPECT_EQ(page[0].Text, "one");
  chats.FetchChatMessages(ChatType::CLUB, "CLUB1");
  EXPECT_EQ(Sent<wire::FetchChats>("FL").offset, 4);
}

TEST_F(ChatManagerTest, EveryTableHasItsOwnChat) {
  tableChatOpened("room-1");
  // This ends the paging at the first table. Opening the second must lift that, or its chat would
  // stay empty.
  After("FLA", wire::FetchChatsAck{.error = "3", .type = ChatType::GAME});
  tableChatOpened("room-2");
  EXPECT_EQ(Sent<wire::FetchChats>("FL").channelCode, "room-2");
}

TEST_F(ChatManagerTest, AGapReadsTheFeedAnew) {
  Hear({"reconnect", "new-message-notif"});
  EXPECT_EQ(Push(1, Line("one")), "send-message, new-message-notif");
  for (int wrong : {1, 3, 0}) {
    EXPECT_EQ(Push(wrong, Line("lost")), "reconnect") << wrong;
    EXPECT_TRUE(chats.CheckDirty());
  }
  EXPECT_EQ(shown.size(), 1u);
  EXPECT_EQ(SentCodes(), "SS");

  // Reconnect needs a club whose feed it can ask for.
  ClubManager::Instance()->clubData = wire::ClubData{.clubCode = "CLUB1"};
  sent.clear();
  chats.Reconnect();
  EXPECT_EQ(SentCodes(), "FL, UCD");
  EXPECT_FALSE(chats.CheckDirty());
  // The answer puts the count back, which is why the next push is number 1 and not 2.
  After("FLA", wire::FetchChatsAck());
  EXPECT_EQ(Push(1, Line("two")), "send-message, new-message-notif");
}

TEST_F(ChatManagerTest, OwnLinesAreShownOnce) {
  Hear({"chat-spinner"});
  ClubChatMessage mine = Line("hello", "AMINA1");
  EXPECT_TRUE(chats.PostChatMessage(mine, ChatType::CLUB, "CLUB1"));
  // The first line still waits for its echo. The refusal keeps two equal lines from being
  // confused.
  EXPECT_FALSE(chats.PostChatMessage(mine, ChatType::CLUB, "CLUB1"));
  EXPECT_EQ(SentCodes(), "PM");
  // The echo stops the spinner but raises no send-message: the line was shown when it was posted.
  EXPECT_EQ(Push(1, mine), "chat-spinner");
  EXPECT_EQ(shown.size(), 1u);
  EXPECT_TRUE(chats.PostChatMessage(mine, ChatType::CLUB, "CLUB1"));
  // The echo of the second line will not come on a new connection. Joining again must release the
  // wait, or the player could not write any more.
  Network::RouterJoinAckHandler();
  // At a table a second line may follow without waiting for the echo of the first.
  EXPECT_TRUE(chats.PostChatMessage(mine, ChatType::GAME, "room"));
  EXPECT_TRUE(chats.PostChatMessage(mine, ChatType::GAME, "room"));

  // Somebody gave something for the player's request.
  ClubChatMessage request = Line("", "AMINA1", ChatMessageType::RequestGem);
  Push(2, request);
  // The next request may come after 28,800 seconds, which is eight hours.
  int64_t next = YRTime::UnixTimeNow() + 28'800;
  EXPECT_EQ(Me().requestTimer, next);
  request.count = 1;
  request.donors = {"BRAM"};
  // Two seconds pass so that a timer started anew by the gift would show a different time.
  game.Run(2);
  EXPECT_EQ(Push(3, request), "send-message");
  EXPECT_EQ(Me().requestTimer, next) << "a gift does not put off the next request";
  EXPECT_EQ(chats.chatMesasgesCount, 1);
}

// The connection had gone dead before the game noticed. The player often says the same.
TEST_F(ChatManagerTest, ALineThatWasSwallowedGoesOutAgain) {
  ClubManager::Instance()->clubData = wire::ClubData{.clubCode = "CLUB1"};
  Me().clubData = wire::UserClubData{.clubCode = "CLUB1"};
  ClubChatMessage mine = Line("hello", "AMINA1");
  struct {
    bool isNewConnection;
    int timesThere;  // two were there before
    float later;     // seconds
    // After 300 seconds the line is too old to be repeated, and without a new connection there is
    // no reason to think it lost.
    const char* sent;
  } cases[] = {{true, 3, 0, ""}, {true, 2, 0, "PM"}, {true, 2, 300, ""}, {false, 2, 0, ""}};
  for (const auto& c : cases) {
    Network::RouterJoinAckHandler();
    chats.Reload();
    chats.FetchChatMessages(ChatType::CLUB, "CLUB1");
    After("FLA", wire::FetchChatsAck{.list = {mine}});
    chats.PostChatMessage(mine, ChatType::CLUB, "CLUB1");
    Push(1, mine);
    chats.PostChatMessage(mine, ChatType::CLUB, "CLUB1");
    game.Run(c.later);
    // Joining the router again is not enough to count as a new connection; this call makes the
    // difference.
    if (c.isNewConnection) Awaited::OnConnected();
    Network::RouterJoinAckHandler();
    chats.Reconnect();
    EXPECT_FALSE(chats.PostChatMessage(mine, ChatType::CLUB, "CLUB1"))
        << "the last one comes first";
    sent.clear();
    wire::FetchChatsAck page{.list = {Line("others")}};
    for (int i = 0; i < c.timesThere; ++i) page.list.push_back(mine);
    After("FLA", page);
    EXPECT_EQ(SentCodes(), c.sent) << c.isNewConnection << c.timesThere << c.later;
  }
  // The server may hang up on it each time.
  chats.PostChatMessage(mine, ChatType::CLUB, "CLUB1");
  // With breaks 50 seconds apart the line goes out twice more and is then given up.
  for (const char* codes : {"PM", "PM", ""}) {
    game.Run(50);
    Awaited::OnConnected();
    Network::RouterJoinAckHandler();
    chats.Reconnect();
    After("FLA", wire::FetchChatsAck{.list = {Line("others")}});
    EXPECT_EQ(SentCodes(), codes);
  }
}

// Other servers and phones read every key.
TEST_F(ChatManagerTest, WhatIsWrittenHoldsNothingOfRequests) {
  Me().clubData = wire::UserClubData{.clubCode = "CLUB1"};
  Me().gameCode = "ANNA";
  Me().name = "Anna";
  The<DeviceManager>().SetGameType(wire::GameType::Ludo);
  // The whole text is compared, so a new key, a missing null or another order of the fields fails
  // here.
  PostToClub(NewClubLine(ChatMessageType::Text, "Hi"));
  EXPECT_EQ(
      sent.back(),
      R"({"PY":{"CLC":"CLUB1","MSG":{"TY":1,"NM":"Anna","UI":null,"GC":"ANNA","MSG":"Hi","CO":0,)"
      R"("MA":0,"DI":null,"FI":0,"SQ":0,"DO":null,"EXP":"","CTY":0,"GM":0,"GT":2,"RT":0,)"
      R"("RI":null,"RC":0,"RS":null},"TY":0},"RH":"ch","PU":"PM","SQ":0,"EPY":null,"ESK":null})");
}

TEST_F(ChatManagerTest, NewsOfMembers) {
  using Role = wire::ClubMemDesignation;
  // News comes as a line whose text begins with a short code, and the game code tells whom it is
  // about.
  auto news = [](const char* text, const char* who) {
    return Line(text, who, ChatMessageType::Info);
  };
  Hear({"send-club-status-update", "remove-request"});
  // The line does nothing but still uses up its number: the next one is 2.
  EXPECT_EQ(Push(1, news("LF", "BRAM")), "") << "there is no club to leave";
  auto& club = ClubManager::Instance()->clubData = wire::ClubData{.size = 1};
  club->memberData = {wire::MemberData{.gameCode = "BRAM", .Designation = Role::COLEADER}};

  // Words after the code are for the reader and must not keep it from being understood.
  EXPECT_EQ(Push(2, news("PM by Omar", "BRAM")), "send-club-status-update, send-message");
  Push(3, news("PM", "BRAM"));
  // Two promotions from co-leader end at leader, and one demotion leads back to co-leader, so the
  // second did not count beyond the top.
  EXPECT_EQ(club->memberData[0]->Designation, Role::LEADER);
  Push(4, news("DM", "BRAM"));
  EXPECT_EQ(club->memberData[0]->Designation, Role::COLEADER);
  EXPECT_EQ(Push(5, news("KD", "BRAM")), "send-club-status-update, remove-request, send-message");
  EXPECT_EQ(club->size, 0);
  // The player's own joining needs no question. About somebody else the club knows nothing yet and
  // asks the server.
  EXPECT_EQ(Push(6, news("JO", "AMINA1")), "send-message");
  EXPECT_EQ(SentCodes(), "");
  Push(7, news("JO", "ZOE"));
  EXPECT_EQ(Sent<wire::MemberData>("MD").gameCode, "ZOE");
}

// The server must know them. After a break it knows them at once.
TEST_F(ChatManagerTest, ALineGoesOutAgainOnlyForItsWriter) {
  auto connect = [this] {
    sent.clear();
    Network::RouterJoinAckHandler();
    return SentCodes();
  };
  // Written by fb-1 and without an echo, so it stays among the lines to be repeated.
  The<FriendsManager>().sentLines.Send({.fbID = "fb-1", .message = "hi", .RecipientFbid = "anna"});
  for (const std::string player : {"fb-2", "fb-1"}) {
    // With no user the game can't tell yet who is playing. The line has to wait for the account,
    // and goes out if that is its writer's.
    users.userData = nullptr;
    game.Run(50);
    YRPlayerPrefs::SetString(Prefs::Fbid, player);
    EXPECT_EQ(connect().find("SLC"), std::string::npos);
    Answer("UG", wire::UserPayload{.userId = player, .fbid = player});
    EXPECT_EQ(SentCodes().find("SLC") != std::string::npos, player == "fb-1");
  }
  // The user is still there from the last round, so joining is enough and no account has to come
  // first.
  EXPECT_NE(connect().find("SLC"), std::string::npos);
}

TEST_F(ChatManagerTest, LinesOfFriends) {
  Hear({"lobby-chat-add-chat-message"});
  FriendsManager::Instance()->fbFriends["anna"].fbid = "anna";
  FriendChats().LobbyChatOperations();
  FriendChats().AddStoredChats({});
  Me().lobbyChatMutedUsers = {"anna"};
  wire::LobbyChatMessage line{.name = "Anna", .fbID = "anna", .message = "hi"};
  // A line from a muted friend is dropped, not just hidden: it is not there after the muting ends.
  EXPECT_EQ(After("SLC", line), "");
  EXPECT_EQ(FriendChats().lobbyChats.size(), 0u);
  Me().lobbyChatMutedUsers.clear();
  EXPECT_EQ(After("SLC", line), "lobby-chat-add-chat-message");
  EXPECT_EQ(FriendChats().lobbyChats.size(), 1u);

  using Kept = wire::List<wire::Box<wire::LobbyChatMessage>>;
  // Sender and text are the same as before, but this one was written a minute earlier, so it
  // counts as a second line.
  line.timeDifference = 60;
  EXPECT_EQ(After("FLCA", Kept{line}), "lobby-chat-add-chat-message");
  EXPECT_EQ(FriendChats().lobbyChats.size(), 2u);
  // Once they are in the file, on the connection on which they came, and while none are fetched.
  // The file is written by another thread.
  auto codes = [&](const std::string& expected) {
    // Waits for the expected codes first, then runs 20 rounds more to catch anything sent beyond
    // them.
    for (int i = 0; i < 1000 && SentCodes() != expected; ++i, game.Run()) usleep(1000);
    for (int i = 0; i < 20; ++i, game.Run()) usleep(1000);
    return SentCodes();
  };
  // The line above came on the old connection, so the new one asks for the lines again instead of
  // confirming it.
  Awaited::OnConnected();
  EXPECT_EQ(codes("FLC"), "FLC");
  After("FLCA", Kept{line});
  After("FLCA", Kept{line});
  // An empty answer in between must not confirm anything by itself or undo what is due for the two
  // before.
  After("FLCA", Kept::Empty());
  EXPECT_EQ(codes("LCD"), "LCD") << "for both";
  After("FLCA", Kept{line});
  // A new fetch is under way, so the confirmation of the line above is held back.
  FriendChats().FetchLobbyChats();
  EXPECT_EQ(codes("FLC"), "FLC");
  After("FLCA", Kept{line});
  LogIn(RichPayload());
  EXPECT_EQ(codes(""), "") << "they were fetched anew";
}

// Whoever opens the game after weeks may close it again before the server has answered.
TEST_F(ChatManagerTest, LinesThatWereForgottenForTheirAgeDontComeAtTheNextStart) {
  constexpr int64_t kWeeks = 15 * YRTime::ONE_DAY;
  FriendsManager::Instance()->fbFriends["anna"].fbid = "anna";
  auto start = [&] {
    LogIn(RichPayload());
    FriendChats().LobbyChatOperations();
    for (int i = 0; i < 1000 && !FriendChats().IsReady(); ++i, game.Run()) usleep(1000);
  };
  start();
  wire::LobbyChatMessage line{.fbID = "anna", .message = "read"};
  After("SLC", line);
  FriendChats().LobbyMessageRead("anna");
  game.utc += kWeeks * 1000;
  start();
  // The first start after the weeks drops the line for its age. The second reads a file without it
  // and must still not take the server's copy for a new line.
  start();
  // The server still holds the line, now as old as the time that has passed.
  line.timeDifference = kWeeks;
  After("FLCA", wire::List<wire::Box<wire::LobbyChatMessage>>{line});
  EXPECT_EQ(FriendChats().lobbyChats.size(), 0u);
}

}  // namespace
}  // namespace game
