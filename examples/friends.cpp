/*
 * Registers examples for friend lists and chats. FillFriends puts people into the friends manager,
 * and FillChats builds on it with conversations, which Write adds one line at a time. A person's
 * name serves as key and as id throughout, and that is what ties a chat line to its friend.
 * Entries then open a list or a chat, and those for an empty list skip the filling and merely mark
 * the friends as loaded.
 */
#include "account/user_manager.h"
#include "examples/example.h"
#include "foundation/event_manager.h"
#include "foundation/event_payloads.h"
#include "foundation/yr_time.h"
#include "social/chat/open_chat.h"
#include "social/friend_list_type.h"
#include "social/friends/simple_friends_modal.h"
#include "social/friends_manager.h"
#include "social/lobby_chat_store.h"
#include "social/modals.h"

namespace examples {
namespace {

using namespace game;
using wire::GameMode;

// In ticks, at 10'000'000 a second. The 64-bit type matters: 1'510 minutes come to 906'000'000'000
// ticks, far more than 32 bits hold.
constexpr int64_t kMinute = 600'000'000;

void FillFriends() {
  auto& friends = The<FriendsManager>();
  // Says that loading is over, so that a list with nobody in it counts as empty and not as still
  // on its way.
  friends.friendsLoaded = true;
  struct {
    const char *name, *avatar, *club;
    int badge, level;
    bool online;
    GameMode mode;
  } people[] = {{"Ayesha", "avatar_3", "River Kings", 3, 21, true, GameMode::None},
                {"Mariam", "avatar_5", "Midnight Pawns", 7, 18, true, GameMode::FourPlayer},
                {"Omar", "avatar_12", "", 0, 9, true, GameMode::Teamup},
                {"Hannah", "avatar_16", "Old Oaks", 12, 12, false, GameMode::None},
                {"Karim", "avatar_4", "River Kings", 3, 33, false, GameMode::None},
                {"Noah", "avatar_14", "", 0, 6, false, GameMode::None},
                {"Sofia", "avatar_11", "River Kings", 3, 27, true, GameMode::None},
                {"Henk", "avatar_8", "Old Oaks", 12, 41, false, GameMode::None},
                {"Lotte", "avatar_9", "River Kings", 3, 7, false, GameMode::None},
                {"\u0639\u0627\u0626\u0634\u0629", "avatar_6", "", 0, 15, false, GameMode::None}};
  int number = 0;
  for (const auto& each : people) {
    FriendScrollData person{.name = each.name,
                            .avatarId = each.avatar,
                            .fbid = each.name,
                            .online = each.online,
                            .gameMode = each.mode,
                            .level = each.level,
                            .clubName = each.club,
                            .clubBadgeId = each.badge};
    // Adds 1 for a person online and 0 otherwise, four in total here. It adds to what is there, so
    // a second call on the same manager would count them again.
    friends.friendsActive += each.online;
    (number++ % 3 == 2 ? friends.gameBuddies : friends.fbFriends)[each.name] = person;
  }
}

// Adds one line to the conversation with `who`. The id is the friend's even for the player's own
// lines, which keeps both sides in one conversation; the name and the recipient tell them apart.
void Write(const char* who, const char* text, int minutesAgo, bool isOwn = false) {
  UserData& player = CurrentUser();
  // A text of one character is taken for an emoji, such as "3" or "5" below. The text must not be
  // empty, since its second character is read.
  bool isEmoji = text[1] == 0;
  FriendChats().lobbyChats.push_back(
      {.name = isOwn ? "You" : who,
       .fbID = who,
       .message = text,
       .msgType = isEmoji ? wire::LobbyChatType::Emoji : wire::LobbyChatType::TextMessage,
       .timeDifference = YRTime::LocalTicks() - minutesAgo * kMinute,
       .RecipientFbid = isOwn ? player.fbid : "me:1"});
}

void FillChats() {
  FillFriends();
  FriendChats().lobbyChats = wire::List<wire::LobbyChatMessage>::Empty();
  // Lines are written newest first, from 2 to 1'510 minutes ago; new ones belong at the place that
  // their age gives them.
  Write("Sofia", "Ready for a rematch?", 2);
  Write("Sofia", "Two against two?", 16);
  Write("Sofia", "Yes! Bringing Karim", 17);
  Write("Sofia", "Are you coming tonight?", 55, true);
  Write("Ayesha", "3", 70);
  Write("Omar", "Good game, see you!", 400);
  Write("Karim", "Thanks for the dice", 900);
  Write("Sofia", "5", 1500);
  Write("Sofia", "Pure skill of course", 1501);
  Write("Sofia", "Good game! That last six...", 1502, true);
  Write("Sofia", "One more round? I have ten minutes before the bus comes, ok", 1510);
  // Takes the lines out and leaves `lobbyChats` empty, so that AddStoredChats receives a list of
  // its own and the same lines don't remain in both places.
  auto lines = std::exchange(FriendChats().lobbyChats, wire::List<wire::LobbyChatMessage>::Empty());
  FriendChats().AddStoredChats(lines);
  // Agrees with the lines above: Sofia has written three since the player's last answer, and
  // Ayesha one.
  FriendChats().lobbyChatMessageCount = {{"Sofia", 3}, {"Ayesha", 1}};
}

void OpenList(FriendListType type, const char* button) {
  game::modals::OpenSimpleFriendList(type, button);
}

const Examples friends = {
    {"SimpleFriendsModal",
     [] {
       FillChats();
       OpenList(FriendListType::Challenge, "INVITE");
     }},
    // Nobody yet, on each way here.
    {"FriendsNone",
     [] {
       The<FriendsManager>().friendsLoaded = true;
       OpenList(FriendListType::Challenge, "INVITE");
     }},
    {"FriendsNoneForSpins",
     [] {
       The<FriendsManager>().friendsLoaded = true;
       OpenList(FriendListType::SendSpin, "SEND");
     }},
    {"FriendsNoChats",
     [] {
       FillFriends();
       OpenList(FriendListType::LobbyChat, "");
     }},
    // Those who play without a social network have buddies only.
    {"FriendsBuddies",
     [] {
       FillFriends();
       The<FriendsManager>().fbFriends.clear();
       // Has to match who is left: of the three buddies only Omar is online.
       The<FriendsManager>().friendsActive = 1;
       OpenList(FriendListType::Challenge, "INVITE");
     }},
    {"FriendScrollItem",
     [] {
       FillChats();
       // Arrives by the path for a new message and not the stored one, with a text long enough to
       // test how the row cuts it off.
       FriendChats().AddLobbychat(
           {.name = "Hannah",
            .fbID = "Hannah",
            .message = "مرحبا يا صديقي العزيز كيف كانت مباراتك أمس مع بقية الأصدقاء",
            .RecipientFbid = "me:1"});
       OpenList(FriendListType::Challenge, "INVITE");
       // The chat tab belongs to the modal, so it can be shown only after OpenList has put the
       // modal under the tagged layer.
       engine::World::Current()
           ->FindByTag("ModalLayer")
           ->GetInChildren<SimpleFriendsModal>()
           ->ShowLobbyChat();
     }},
    {"FriendBuddyScrollItem",
     [] {
       FillChats();
       OpenList(FriendListType::SendDice, "SEND_DICE");
     }},
    {"LobbyChatScrollItem",
     [] {
       FillChats();
       // Drops the pending lines, so that those for Hannah are the only ones stored below; the
       // friends from FillChats stay.
       FriendChats().lobbyChats = wire::List<wire::LobbyChatMessage>::Empty();
       // The widest lines that the field takes.
       std::string laughter, shout;
       // Sixty signs each: one line without a single space to break at, and one of the wide letter
       // W with a space after every six, which makes 52 letters and 8 spaces.
       for (int sign = 0; sign < 60; ++sign) laughter += "😂", shout += sign % 7 == 6 ? ' ' : 'W';
       Write("Hannah", laughter.c_str(), 1);
       Write("Hannah", shout.c_str(), 2, true);
       Write("Hannah", "Tomorrow after lunch, as always? I bring my sister along too", 3, true);
       Write("Hannah", "السلام علیکم دوست آج رات ہم سب مل کر ایک اور کھیل کھیلیں گے", 4);
       Write("Hannah", "حسنًا، بعد ساعة", 9, true);
       Write("Hannah", "مرحبا يا صديقي العزيز كيف كانت مباراتك أمس مع بقية الأصدقاء", 12);
       Write("Hannah", "Hello!", 14);
       auto lines =
           std::exchange(FriendChats().lobbyChats, wire::List<wire::LobbyChatMessage>::Empty());
       FriendChats().AddStoredChats(lines);
       OpenChatWith("Hannah");
     }},
    {"LobbyChatSlider",
     [] {
       Examples::Find("HomeScene")->open();
       FillChats();
       // Comes last, when the lobby is there to show the slider and Mariam, whose id it carries,
       // is among the friends.
       Raise("open-lobby-chat-slider",
             EventLobbyChatSliderData{
                 .name = "عائشة",
                 .fbid = "Mariam",
                 .message = "مرحبا يا صديقي العزيز كيف كانت مباراتك أمس مع بقية الأصدقاء",
                 .uniqueUsersCount = 1,
                 .intInfo = 1});
     }},
    {"LobbyChatModal",
     [] {
       FillChats();
       OpenChatWith("Sofia");
     }},
    {"ChatReportConfirmModal",
     [] { game::modals::OpenChatReportConfirmModal("GC", "Buy coins at my page!"); }},
};

}  // namespace
}  // namespace examples
