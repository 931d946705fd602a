/*
 * Puts a club's feed under load and plays its dealings with the server. LongFeed fills the view
 * with 1,050 numbered lines, does random things to it and then checks the data and the visible
 * rows against those numbers. ClubFeedPages counts requests for pages through Network::standIn,
 * and its tests act as the server by calling OnPage and OnLine themselves. An answer therefore
 * comes exactly when a test wants it, which lets pages, lines, changes of screen and changes of
 * club cross each other.
 */
#include <algorithm>
#include <map>
#include <set>

#include "account/user_manager.h"
#include "clubs/feed/club_chat_scroll_item.h"
#include "clubs/feed/dynamic_chat_scroll_view.h"
#include "engine/scroll_view.h"
#include "examples/example.h"
#include "foundation/event_manager.h"
#include "foundation/event_payloads.h"
#include "foundation/locale_manager.h"
#include "net/network.h"
#include "social/chat_manager.h"
#include "social/club_manager.h"
#include "tests/support/game/game_fixture.h"

namespace game {
namespace {

using enum wire::ChatMessageType;

constexpr int kPages = 35;
constexpr int kPage = 30;
constexpr int kMembers = 25;

// The page of a club as players use it: lines come, change and go while they read somewhere.
class LongFeed : public OnStage {
 protected:
  // The example's own lines are cleared first, because ExpectOrder reads the message of each line
  // that is no request as a number.
  LongFeed() {
    examples::Examples::Find("ClubActivitySubPage")->open();
    game.Run();
    feed = game.Find("feed").Get<DynamicChatScrollView>();
    feed->ClearAll();
    for (int page = 0; page < kPages; ++page) AddPage(page);
  }
  // The number travels as the line's text, and ExpectOrder gets it back from the message. The
  // single player in the result gives a line of the kind GameResult something to show.
  wire::ClubChatMessage Line(wire::ChatMessageType type, int member, int number) {
    wire::ClubChatMessage line{.type = type,
                               .gameCode = "member" + std::to_string(member),
                               .Text = std::to_string(number)};
    line.result = {wire::ClubPlayerInfo{.name = "A", .Rank = 1}};
    return line;
  }
  wire::ClubChatMessage Talk(int number) {
    // The kind and the member follow from the number, so number -7 is an Emoji of member7. Without
    // std::abs the remainder of a negative number would be negative and index before the array.
    constexpr wire::ChatMessageType kKinds[] = {Text, Info, Emoji, GameResult, Text};
    return Line(kKinds[std::abs(number) % 5], std::abs(number) % kMembers, number);
  }
  // The numbers go down towards the past.
  void AddPage(int page) {
    wire::List<wire::ClubChatMessage> lines = {};
    // Page 0 holds 0 down to -29, page 1 holds -30 down to -59, and the last one ends at -1049.
    for (int i = 0; i < kPage; ++i) lines.push_back(Talk(-(page * kPage + i)));
    EventSendChatMessageListData data;
    // The event carries only a pointer to this local list, so whoever wants to keep lines has to
    // take them while Raise runs. Come does the same with a single line.
    data.list = &lines;
    Raise("send-chatdata-list", data);
  }
  void Come(const wire::ClubChatMessage& line) {
    EventSendChatMessage data;
    data.msg = &line;
    Raise("send-message", data);
  }
  int Chance(int below) { return game.world.random.Int(0, below); }

  // Takes one random step: a new line from somebody or from the player, the spinner, a request
  // that comes, changes or goes, or a jump to another place in the feed. Requests leave the
  // numbering alone, and only talk raises newest.
  void DoSomething() {
    int member = Chance(kMembers);
    wire::ClubChatMessage wish = Line(Chance(2) ? RequestCoin : RequestGem, member, 0);
    wish.maxAmt = 5;
    switch (Chance(8)) {
      case 0:
      case 1:
        return Come(Talk(++newest));
      case 2: {
        wire::ClubChatMessage own = Talk(++newest);
        own.type = Text;
        own.gameCode = CurrentUser().gameCode;
        return Come(own);
      }
      case 3:
        return Raise("chat-spinner", 1);
      case 4:
        return Come(wish);
      case 5:
        // The count may reach the maximum of 5, so requests get filled as well as changed. The
        // member may also have had no request before.
        wish.count = 1 + Chance(5);
        return Come(wish);
      case 6:
        return Raise("remove-request", wish.gameCode);
      default:
        feed->Owner().Get<ScrollView>()->SetNormalisedPosition({0, game.world.random.Unit()});
    }
  }

  // Walks from the newest line to the oldest. The numbers must fall strictly, so a line shown
  // twice fails as much as one out of place. Requests carry no number of their own and are checked
  // apart: at most one for each member and kind.
  void ExpectOrder() {
    const ScrollEntries& lines = feed->GetScrollData();
    std::set<std::string> requests;
    // One above the newest, so that the newest line itself passes the first comparison.
    int last = newest + 1;
    for (const auto& entry : lines) {
      const auto& line = static_cast<const ClubChatScrollData&>(*entry);
      if (line.type == RequestCoin || line.type == RequestGem) {
        EXPECT_TRUE(requests.insert(line.gameCode + std::to_string(int(line.type))).second);
        continue;
      }
      int number = std::stoi(line.message);
      ASSERT_LT(number, last);
      last = number;
    }
    // The walk has to end at the oldest line, and 1 - 35 * 30 is -1049.
    EXPECT_EQ(last, 1 - kPages * kPage) << "none is lost";
  }
  // The rows show neighbours, with nothing between them, over the whole view.
  void ExpectRows() {
    const ScrollEntries& lines = feed->GetScrollData();
    // Sorted by height, with the lowest row first. Each height leads to the place of that row's
    // line in the data.
    std::map<float, size_t> places;
    for (const auto& row : feed->GetScrollItems()) {
      auto* item = row->Owner().Get<ClubChatScrollItem>();
      // Looks for the very entry that the row holds, so a row that kept a line no longer in the
      // data fails.
      auto found = std::ranges::find(lines, ScrollEntry(item->clubChatScrollData));
      ASSERT_NE(found, lines.end());
      places[row->Owner().Position().y] = size_t(found - lines.begin());
    }
    // Two rows at the same height would share a key and make the map smaller.
    ASSERT_EQ(places.size(), feed->GetScrollItems().size());
    size_t next = places.begin()->second;
    // Going up by one row must go exactly one entry further in the data, which puts newer lines
    // below older ones.
    for (const auto& [y, place] : places) ASSERT_EQ(place, next++);
    float bottom = feed->Owner().Position().y, height = feed->Owner().Size().y;
    float half = feed->GetScrollItems()[0]->GetHeight() / 2;
    // A row's position is its middle, so half a height is added at either end. A gap of 1 is
    // tolerated for rounding.
    EXPECT_LE(places.begin()->first - half, bottom + 1);
    EXPECT_GE(places.rbegin()->first + half, bottom + height - 1);
  }

  DynamicChatScrollView* feed = nullptr;
  int newest = 0;
};

TEST_F(LongFeed, StaysInOrder) {
  ExpectOrder();
  // Up to five steps pile up before the game runs, so one frame has to cope with several. Every
  // 25th step gets 0.4 seconds, and the rows are compared only after that. A failed ASSERT merely
  // leaves its helper, which is why the loop asks for it.
  for (int i = 0; i < 1'500 && !HasFatalFailure(); ++i) {
    DoSomething();
    if (i % 5 > 0) continue;
    game.Run(i % 25 == 0 ? 0.4f : 0);
    ExpectOrder();
    if (i % 25 == 0) ExpectRows();
  }
}

class ClubFeedPages : public OnStage {
 protected:
  ClubFeedPages() {
    // Looks for the codes with their quotes, so that a longer code containing the same letters
    // does not count. Once set, asksWhoWaits stays set until a test clears it.
    Network::standIn = [this](std::string_view json) {
      asked += json.find("\"FL\"") != json.npos;
      asksWhoWaits |= json.find("\"CUJR\"") != json.npos;
    };
  }
  // The function holds this fixture's address and must not outlive it.
  ~ClubFeedPages() override { Network::standIn = nullptr; }
  void OpenFeed() { examples::Examples::Find("ClubActivitySubPage")->open(); }
  size_t CountLines() {
    return game.Find("feed").Get<DynamicChatScrollView>()->GetScrollData().size();
  }

  ChatManager& chats = The<ChatManager>();
  int asked = 0;
  bool asksWhoWaits = false;
};

// Whatever asks for it at the same time, each page comes once.
TEST_F(ClubFeedPages, AreAskedForOnce) {
  chats.RouterJoinAckHandler();
  ASSERT_TRUE(chats.CheckDirty());
  OpenFeed();
  EXPECT_EQ(asked, 1);
  // Marks a request as being out, so the update that is raised next must not send another.
  chats.requestSend = true;
  Raise("send-clubupdate");
  EXPECT_EQ(asked, 1);
  // An older page comes when the feed is to start anew.
  wire::FetchChatsAck page{.list = {wire::ClubChatMessage{.type = Text, .Text = "old"}}};
  chats.OnPage(page);
  // The page is not shown but asked for anew, hence a second request and still no lines.
  EXPECT_EQ(asked, 2);
  EXPECT_EQ(CountLines(), 0u);
  // The player looks at something else, comes back too early, and is away again when it comes.
  game.Tap("Home");
  game.Run(1);
  game.Tap("Club");
  game.Run(1);
  EXPECT_EQ(asked, 2);
  EXPECT_TRUE(game.IsShown("spinner"));
  game.Tap("Home");
  game.Run(1);
  // The answer arrives while the feed is off the screen, and its line must be there on the way
  // back.
  chats.OnPage(page);
  game.Tap("Club");
  game.Run(1);
  EXPECT_TRUE(game.Shows("old"));
}

TEST_F(ClubFeedPages, TellThoseWhoLeadWhoWaitsToJoin) {
  OpenFeed();
  The<ClubManager>().clubData->type = wire::ClubType::CLOSE;
  for (auto role : {wire::ClubMemDesignation::MEMBER, wire::ClubMemDesignation::LEADER}) {
    user.clubData->designation = role;
    asksWhoWaits = false;
    Raise("get-club-requests");
    EXPECT_EQ(asksWhoWaits, role == wire::ClubMemDesignation::LEADER);
  }
}

TEST_F(ClubFeedPages, TakeNoLinesOfSomebodyWhoIsBanned) {
  OpenFeed();
  chats.OnPage({.error = "3"});  // there are no lines
  // The round without a ban shows that the same tap does open the keyboard.
  for (int ban : {3, 0}) {
    game.Run(1);
    user.banLevel = ban;
    game.Tap("Write to your club");
    EXPECT_EQ(game.IsShown("keyboard"), ban == 0);
    Modals().Reload();
  }
}

// In a young club the button stays free while the last line is on its way.
TEST_F(ClubFeedPages, KeepInTheFieldWhatCannotGoOutYet) {
  OpenFeed();
  Raise("reconnect");
  chats.OnPage({.error = "3"});
  game.Run(1);
  wire::ClubChatMessage first{.type = Text, .gameCode = CurrentUser().gameCode, .Sequence = 1};
  chats.PostChatMessage(first, wire::ChatType::CLUB, "CLUB");
  game.Tap("Write to your club");
  game.Type("typed", "second");
  // The first line has not come back yet, so this tap sends nothing and the typed text stays. Once
  // OnLine has brought that line, the same tap goes through without typing again.
  game.Tap("sendBtn");
  EXPECT_TRUE(game.IsShown("keyboard"));
  chats.OnLine(first);
  game.Tap("sendBtn");
  EXPECT_FALSE(game.IsShown("keyboard"));
  EXPECT_EQ(CountLines(), 2u);
  // The dialog for a dice has closed by then.
  game.Tap("Ask");
  EventDataRequestDice dice{.diceId = "1"};
  Raise("request-dice", dice);
  game.Run(0.5f);
  EXPECT_TRUE(game.Shows(Localized("SOMETHING_WENT_WRONG")));
}

// Lines that were on their way when the feed began anew are in its first page, too.
TEST_F(ClubFeedPages, ShowLinesOnceThatComeBefore) {
  OpenFeed();
  ASSERT_EQ(asked, 1);
  wire::ClubChatMessage line{.type = Text, .gameCode = "A", .Text = "late"};
  // 8 follows on 7, but 1 does not follow on 8, so the lines come with a break in their sequence.
  for (int number : {7, 8, 1}) {
    line.Sequence = number;
    chats.OnLine(line);
  }
  wire::FetchChatsAck page{
      .list = {wire::ClubChatMessage{.type = Text, .Text = "old"}, wire::ClubChatMessage(line)}};
  // Answers each request, including those that an answer itself may cause, as the loop reads asked
  // anew each time. "late" must then stand there once beside "old".
  for (int answer = 0; answer < asked; ++answer) chats.OnPage(page);
  EXPECT_EQ(CountLines(), 2u);
}

// The page that was on its way doesn't have it.
TEST_F(ClubFeedPages, KeepWhatIsWrittenMeanwhile) {
  OpenFeed();
  wire::ClubChatMessage own{.type = Text, .gameCode = CurrentUser().gameCode, .Text = "own"};
  wire::ClubChatMessage late{.type = Text, .gameCode = "A", .Text = "late", .Sequence = 1};
  chats.PostChatMessage(own, wire::ChatType::CLUB, "CLUB");
  chats.OnLine(late);  // the feed begins anew
  ASSERT_EQ(asked, 2);
  wire::FetchChatsAck page{.list = {wire::ClubChatMessage(late)}};
  // This answer lacks the player's own line and the next one has it. In the end both lines stand
  // there once.
  chats.OnPage(page);
  page.list.push_back(own);
  chats.OnPage(page);
  EXPECT_EQ(CountLines(), 2u);
}

// Nobody can give to them any more, wherever the player was meanwhile.
TEST_F(ClubFeedPages, LoseTheRequestsOfAMemberWhoLeaves) {
  OpenFeed();
  chats.OnPage({.list = {wire::ClubChatMessage{.type = RequestGem, .gameCode = "A", .maxAmt = 9}}});
  game.Tap("Home");
  // LF is the news that a member has left. It comes while the player is on another screen, and the
  // open request of the same code must be gone on return.
  chats.OnLine({.type = Info, .gameCode = "A", .Text = "LF", .Sequence = 1});
  game.Tap("Club");
  game.Run(1);
  EXPECT_FALSE(game.Shows("0/9"));
}

// One may come before the new club is known, after that, or while the player is elsewhere.
TEST_F(ClubFeedPages, OfTheLastClubAreNotShown) {
  OpenFeed();
  wire::FetchChatsAck old{.list = {wire::ClubChatMessage{.type = Text, .Text = "old"}}};
  wire::FetchChatsAck next{.list = {wire::ClubChatMessage{.type = Text, .Text = "new"}}};
  // The moment doubles as the new club's code, so each round is a further change of club. The old
  // page comes before the club's data, after it, or after it with the player on the home screen.
  for (const std::string moment : {"early", "late", "elsewhere"}) {
    SCOPED_TRACE(moment);
    Raise("reconnect");  // a page is on its way
    user.clubData->clubCode = moment;
    Raise("user-get");
    if (moment == "early") chats.OnPage(old);
    EXPECT_FALSE(game.Shows("old"));
    if (moment == "elsewhere") game.Tap("Home");
    wire::Message<wire::ClubData> club;
    club.Payload = wire::ClubData{.clubCode = moment};
    The<UserManager>().OnMessage("CDA", wire::ToJson(club));
    if (moment != "early") chats.OnPage(old);
    if (moment == "elsewhere") game.Tap("Club");
    chats.OnPage(next);
    game.Run(1);
    EXPECT_FALSE(game.Shows("old"));
    EXPECT_TRUE(game.Shows("new"));
  }
}

}  // namespace
}  // namespace game
