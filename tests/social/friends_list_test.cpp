/*
 * Exercises the friend lists, the chats opened from them, muting, reporting, the chat slider and
 * the profile cards, mostly by tapping and then reading what is shown. The fixture fills the one
 * FriendsManager that lists and chats share, and events or answers made by hand play the part of
 * the server. Tests that need the chats call LobbyChatOperations() and AddStoredChats() first,
 * because the store holds lines back until both are done. Time moves only with game.Run(), so each
 * run has to be long enough for the animation or turn under test.
 */
#include <gmock/gmock.h>

#include "account/user_manager.h"
#include "engine/button.h"
#include "engine/label.h"
#include "engine/phone.h"
#include "engine/preferences.h"
#include "examples/example.h"
#include "foundation/event_manager.h"
#include "foundation/event_payloads.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "foundation/yr_time.h"
#include "social/chat/chat_rows.h"
#include "social/chat/lobby_chat_slider.h"
#include "social/chat/open_chat.h"
#include "social/friends/friend_rows.h"
#include "social/lobby_chat_store.h"
#include "social/modals.h"
#include "social/profile/open_profile.h"
#include "social/profile_manager.h"
#include "social/toast_manager.h"
#include "tests/support/game/player.h"
#include "wire/economy/magic_roll.h"
#include "wire/economy/spin.h"
#include "wire/social/lobby_chat.h"

namespace game {
namespace {

using testing::ElementsAre;

class FriendsListTest : public LoggedIn {
 protected:
  FriendsListTest() {
    friends.friendsLoaded = true;
    game.Find("Layer").SetAnchors({0, 0}, {1, 1});
    for (const char* name : {"Zoe", "Joanna", "bram", "ANNE", "Omar"}) {
      friends.fbFriends[name] = {.name = name, .fbid = name};
    }
    for (const char* name : {"Zoe", "Joanna", "Omar"}) friends.fbFriends[name].online = true;
    friends.fbFriends["bram"].clubCode = "CLUB1";
  }
  // Builds the rows without a screen, so that order and filters can be checked by name alone. The
  // cast is unchecked and relies on this kind of list holding nothing but friend rows.
  std::vector<std::string> Names(const FriendFilter& filter = {}) {
    std::vector<std::string> names;
    for (const auto& row : FriendRows(friends.fbFriends, FriendType::Social, filter)) {
      names.push_back(static_cast<const FriendRowData&>(*row).person.name);
    }
    return names;
  }
  void Open(FriendListType type, const std::string& openFbid = "") {
    modals::OpenSimpleFriendList(type, "INVITE", "", openFbid);
    game.Run(1);
  }
  FriendsManager& friends = *FriendsManager::Instance();
};

TEST_F(FriendsListTest, WhoIsThereComesFirst) {
  // Those online come first, sorted by name, and the others follow, sorted by name as well.
  EXPECT_THAT(Names(), ElementsAre("Joanna", "Omar", "Zoe", "ANNE", "bram"));
  Me().synergy = {{"bram", 1}, {"Zoe", 2}};
  // Zoe's synergy of 2 lifts her over the others online, while bram's 1 takes him neither past
  // those online nor past ANNE.
  EXPECT_THAT(Names(), ElementsAre("Zoe", "Joanna", "Omar", "ANNE", "bram"));
  // The search ignores case and matches inside a name, which is how "aNN" finds Joanna too.
  EXPECT_THAT(Names({.search = "aNN"}), ElementsAre("Joanna", "ANNE"));
  EXPECT_THAT(Names({.search = "o", .ownClub = "CLUB1"}), ElementsAre("Zoe", "Joanna", "Omar"));
  // Members of the given club are left out, and bram is in CLUB1.
  EXPECT_THAT(Names({.ownClub = "CLUB1"}), testing::Not(testing::Contains("bram")));
}

TEST_F(FriendsListTest, TheActionOfARowIsUsedOnce) {
  Hear({"friend-scroll-item"});
  Open(FriendListType::Challenge);
  EXPECT_TRUE(game.Shows("Joanna") && game.Shows("0/5 ONLINE"));
  game.Tap("actionBtn");
  EXPECT_EQ(Raised(), "friend-scroll-item");
  EXPECT_FALSE(game.Get<Button>("actionBtn").IsInteractable());
  game.Type("searchField", "nobody");
  game.Run();
  EXPECT_TRUE(game.Shows("Nobody found for\nnobody"));

  // A gift is due again after 23 hours.
  friends.fbFriends["Joanna"].clubName = "Oaks";
  YRPlayerPrefs::SetLong("SW:Joanna", YRTime::UnixTimeNow() - 82'800);
  Open(FriendListType::SendSpin);
  // At exactly 23 hours the button is still locked. The next step makes the gift ten seconds
  // older, which is enough to free it.
  EXPECT_FALSE(game.Get<Button>("actionBtn").IsInteractable());
  EXPECT_TRUE(game.Shows("Oaks (Leader)"));
  EXPECT_FALSE(game.IsShown("searchClose")) << "nothing is searched for any more";
  YRPlayerPrefs::SetLong("SW:Joanna", YRTime::UnixTimeNow() - 82'810);
  Open(FriendListType::SendSpin);
  EXPECT_TRUE(game.Get<Button>("actionBtn").IsInteractable());
  // The clock was a week ahead then.
  YRPlayerPrefs::SetLong("SW:Joanna", YRTime::UnixTimeNow() + 7 * 86'400);
  Open(FriendListType::SendSpin);
  // A time in the future has to count as due. Otherwise the wrong clock would lock the button for
  // seven days and 23 hours.
  EXPECT_TRUE(game.Get<Button>("actionBtn").IsInteractable());
}

TEST_F(FriendsListTest, MagicRollsForAllGoToFiftyFriendsAtOnce) {
  // With this set, the rolls go out without an app request that has to be answered first, unlike
  // the spins in the next test.
  YRPlayerPrefs::SetBool(Prefs::BypassFBMagicRoll, true);
  // Sixty more make 65 friends, so the limit of 50 for one message takes effect.
  for (int i = 0; i < 60; ++i) {
    std::string name = "friend " + std::to_string(i);
    friends.fbFriends[name] = {.name = name, .fbid = name};
  }
  Open(FriendListType::MagicRoll);
  game.Tap("To everybody");
  game.Run();
  EXPECT_EQ(Sent<wire::SendMagicRoll>("SMR").friends.size(), 50u);
  EXPECT_FALSE(game.Get<Button>("actionBtn").IsInteractable()) << "Joanna has hers";
}

TEST_F(FriendsListTest, ASpinIsSentToEachFriendOnceADay) {
  Open(FriendListType::SendSpin);
  game.Tap("To everybody");
  // The answer to the app request decides who gets a spin: it names two of the five friends, and
  // the message below carries two.
  phone.social.appRequests.back().answer({.recipients = {"Joanna", "Omar"}});
  game.Run();
  EXPECT_EQ(Sent<wire::SendSpin>("SS").friends.size(), 2u);
  EXPECT_FALSE(game.Get<Button>("actionBtn").IsInteractable());
}

TEST_F(FriendsListTest, ChatsFromTheListToTheLine) {
  FriendChats().LobbyChatOperations();
  FriendChats().AddStoredChats({});
  // In a line to the player RecipientFbid can hold a running number instead of an id. "1:2" is
  // therefore later than "1:1".
  FriendChats().AddLobbychat(
      {.name = "bram", .fbID = "bram", .message = "<b>hello", .RecipientFbid = "1:1"});
  FriendChats().AddLobbychat(
      {.name = "bram", .fbID = "bram", .message = "there", .RecipientFbid = "1:2"});
  Open(FriendListType::Challenge);
  game.Tap("Chats");
  game.Run();
  EXPECT_TRUE(game.Shows("<b>hello")) << "the oldest unread line, as text";
  game.Tap("bigChatBtn");
  game.Run(1);
  EXPECT_TRUE(game.Shows("New messages") && game.Shows("Today"));
  // Opening the conversation counts as reading it, so the total is zero although the divider above
  // the new lines is still on show.
  EXPECT_EQ(FriendChats().GetLobbyMessageCount("", true), 0);

  game.Tap("Write a message");
  game.Type("typed", "  hi ");
  game.Tap("sendBtn");
  game.Run();
  EXPECT_EQ(Sent<wire::LobbyChatMessage>("SLC").message, "  hi ");
  EXPECT_TRUE(game.Shows("  hi ") && game.Shows("You"));
  EXPECT_FALSE(game.IsShown("keyboard"));

  Me().lobbyChatMutedUsers = {"bram"};
  Raise("lobby-chat-mute-button-toggle");
  game.Run();
  EXPECT_TRUE(game.Shows("You muted bram"));
  // Earlier messages are dropped first, because an emoji for a muted friend must send nothing at
  // all.
  sent.clear();
  Raise("lobby-chat-post-emoji", "3");
  EXPECT_EQ(SentCodes(), "");

  Open(FriendListType::LobbyChat);
  FriendChats().AddLobbychat({.name = "Omar", .fbID = "Omar", .message = "me too"});
  // Omar had no conversation when the list was opened, so this event has to bring in a row for
  // him.
  Raise("lobby-chat-add-chat-message", std::string("Omar"));
  game.Run();
  EXPECT_TRUE(game.Shows("me too")) << "their first line, while the list is open";
}

// Without a connection the server would not hear of it, and bring them back. It can be lost while
// the player is asked.
TEST_F(FriendsListTest, ClearsAChatOnlyWithAConnection) {
  FriendChats().LobbyChatOperations();
  FriendChats().AddStoredChats({});
  FriendChats().AddLobbychat({.name = "bram", .fbID = "bram", .message = "hello"});
  // The round without a connection comes first: the chat must survive it, or the second round
  // would have nothing to clear.
  for (bool isOnline : {false, true}) {
    Open(FriendListType::LobbyChat);
    game.Tap("deleteBtn");
    game.Run(1);
    phone.reachability.reachable = isOnline;
    game.Tap("Yes");
    game.Run(1);
    EXPECT_EQ(FriendChats().Conversation("bram").empty(), isOnline);
    // The refusal is told in a dialog with an "Okay" button, while a chat that was cleared needs
    // no further word.
    EXPECT_EQ(game.Shows("Okay"), !isOnline);
  }
}

TEST_F(FriendsListTest, ANewLineLeavesTheReaderWhereTheyAre) {
  FriendChats().LobbyChatOperations();
  FriendChats().AddStoredChats({});
  // The text doubles as the line's number, so "1:0" to "1:59" arrive in their proper order. The
  // event is what makes a chat that is already open take in the line.
  auto say = [&](const std::string& text) {
    FriendChats().AddLobbychat(
        {.name = "bram", .fbID = "bram", .message = text, .RecipientFbid = text});
    Raise("lobby-chat-add-chat-message", std::string("bram"));
    game.Run(0.1f);
  };
  for (int i = 0; i < 60; ++i) say("1:" + std::to_string(i));
  OpenChatWith("bram");
  game.Run(1);
  // The chat opens at its newest line, and a reader who is there is taken along to the next one.
  say("follows");
  EXPECT_TRUE(game.Shows("follows"));
  // Dragging down by 550 brings older lines into view. The run after it lets the scrolling come to
  // rest, so that the two positions can be compared exactly.
  game.Drag({0, 200}, {0, -350}, 0.3f);
  game.Run(3);
  float before = game.Find("1:40").Position().y;
  say("new");
  EXPECT_EQ(game.Find("1:40").Position().y, before);
}

TEST_F(FriendsListTest, TheMuteSwitchTellsTheTruthOnASlowLine) {
  FriendChats().LobbyChatOperations();
  FriendChats().AddStoredChats({});
  OpenChatWith("bram");
  game.Run(1);
  // The switch reads "On" while the friend is not muted.
  auto isOn = [&] { return game.Get<Label>("state").GetText() == "On"; };
  // Both taps are made before the server has answered either of them.
  for (int tap = 0; tap < 2; ++tap) {
    game.Tap("muteSwitch");
    game.Run(2);
  }
  for (bool isMuted : {true, false}) {
    // The answer as given here names the friend but not the new state, so each one counts as a
    // single change: the first mutes bram and the second unmutes him.
    Answer("LMUA", wire::LobbyChatMuteUserAck{.fbid = "bram"});
    game.Run(2);
    EXPECT_EQ(isOn(), !isMuted);
  }
  game.Tap("muteSwitch");
  game.Run(2);
  Answer("LMUA", wire::LobbyChatMuteUserAck{.error = "1"});
  game.Run(2);
  // A refused change must leave the switch as it was before the tap.
  EXPECT_TRUE(isOn());
}

TEST_F(FriendsListTest, RowsOfAChat) {
  using Kind = LobbyChatMessageData::Kind;
  // Ticks last 100 nanoseconds, so a day has 86'400 times 10'000'000 of them.
  constexpr int64_t kDay = 864'000'000'000;
  int64_t now = YRTime::LocalTicks();
  std::vector<wire::LobbyChatMessage> lines = {
      {.message = "new", .timeDifference = now, .RecipientFbid = "1:3"},
      {.message = "own", .timeDifference = now - 1, .RecipientFbid = "fb-1"},
      {.message = "old", .timeDifference = now - kDay, .RecipientFbid = "1:1"}};
  auto kinds = [&](const ChatView& view) {
    std::vector<Kind> found;
    for (const auto& row : MakeChatRows(lines, view)) {
      found.push_back(static_cast<const LobbyChatMessageData&>(*row).align);
    }
    return found;
  };
  // Rows run from the newest to the oldest, so a heading comes after the lines that it stands
  // above on the screen. Unread follows the one new line, Today follows both lines of today, and
  // Day follows the old one. The notice about muting is the very first row.
  EXPECT_THAT(kinds({.ownFbid = "fb-1", .newMessages = 1, .mutedText = "muted"}),
              ElementsAre(Kind::Muted, Kind::Friend, Kind::Unread, Kind::Own, Kind::Today,
                          Kind::Friend, Kind::Day));
  // With more unread lines than there are lines left, the divider is still made and goes past the
  // oldest one.
  EXPECT_EQ(kinds({.newMessages = 4}).back(), Kind::Unread) << "the fourth has expired";
  lines.clear();
  EXPECT_THAT(kinds({}), ElementsAre());
}

TEST_F(FriendsListTest, AReportedPlayerIsMuted) {
  Hear({"close-chat-modal", "mute-chat"});
  modals::OpenChatReportConfirmModal("GC7", "bad words");
  game.Run(1);
  game.Tap("reportBtn");
  EXPECT_EQ(Sent<wire::Report>("RM").gameCode, "GC7");
  EXPECT_EQ(Raised(), "close-chat-modal, mute-chat");
  // The block is kept on the phone, under a key that joins the prefix and the game code.
  EXPECT_EQ(game.world.phone->preferences->GetInt(Prefs::ChatBlock + std::string("GC7")), 1);
}

// --- The slider ---

void Write(const char* who, const char* text = "hi") {
  Raise("open-lobby-chat-slider",
        EventLobbyChatSliderData{.name = who,
                                 .fbid = who,
                                 .message = text,
                                 .uniqueUsersCount = 1,
                                 .intInfo = 1,
                                 .isBeforePopups = who == std::string("bram")});
}

TEST_F(FriendsListTest, SendersTakeTurns) {
  Object& slider = game.Open("Social/LobbyChatSlider", &game.Find("Layer"));
  game.Run();
  auto arePopupsHeld = [] { return The<WaitlistManager>().IsWaitlistPaused(); };
  // Starts with the waitlist running, so that a pause seen later can only come from the slider.
  The<WaitlistManager>().Resume();
  Write("bram");
  Write("bram");
  Write("Zoe");
  game.Run(1);
  // Both lines from bram share one turn and are counted together, while Zoe's has to wait for its
  // own.
  EXPECT_TRUE(game.Shows("bram") && game.Shows("You have 2 new messages"));
  EXPECT_TRUE(arePopupsHeld());
  // An invite would come under it, and lose its taps to the chat.
  The<ToastManager>().AddNew({.playerName = "Cleo", .uniqueId = "1"}, false);
  game.Run(1);
  EXPECT_FALSE(game.Shows("Cleo"));
  The<ToastManager>().Reload();
  game.Run(4);
  // The hold ends with bram's turn, since Zoe's line did not ask for one.
  EXPECT_FALSE(arePopupsHeld());
  game.Run(1);
  EXPECT_TRUE(game.Shows("Zoe") && game.Shows("hi"));
  // Nobody is kept waiting by one that has gone.
  slider.SetActive(false);
  slider.SetActive(true);
  Write("bram");
  EXPECT_TRUE(arePopupsHeld());
  // Hiding the slider in the middle of a turn has to release the popups too, or the waitlist would
  // stay paused.
  slider.SetActive(false);
  EXPECT_FALSE(arePopupsHeld());
}

TEST_F(FriendsListTest, ALineThatComesAsTheSliderLeavesHasItsOwnTurn) {
  auto& slider = *game.Open("Social/LobbyChatSlider", &game.Find("Layer")).Get<LobbyChatSlider>();
  The<WaitlistManager>().Resume();
  Write("Zoe");
  // By now the slider is on its way out. The next line must not be lost with the turn that is
  // ending, but bring the slider back.
  game.Run(5.1f);
  Write("Zoe", "are you there?");
  game.Run(1.5f);
  EXPECT_TRUE(slider.IsOut() && game.Shows("are you there?"));
}

TEST_F(FriendsListTest, OldProfilesAreRenewedWhereTheirCardIsOpened) {
  game.Open("Social/LobbyChatSlider", &game.Find("Layer"));
  The<ProfileManager>().AddProfile({.fbid = "Zoe", .name = "Zoe", .clubName = "Old Oaks"});
  OpenProfileOf({.fbid = "Zoe"});
  // After 61 seconds the stored profile is old enough to be fetched again. The first card was
  // filled from it without a request, as the empty list of sent codes shows.
  game.Run(61);
  Write("Zoe");
  EXPECT_EQ(SentCodes(), "") << "each answer fills the card that is open";
  OpenProfileOf({.fbid = "Zoe"});
  // The stored profile is shown at once, and "GP" asks for a newer one meanwhile.
  EXPECT_TRUE(game.Shows("Old Oaks"));
  EXPECT_EQ(SentCodes(), "GP");
}

}  // namespace
}  // namespace game
