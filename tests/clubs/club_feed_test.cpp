/*
 * Drives the scrolling club chat and compares the rows in view with the entries behind them. Entry
 * 0 is the newest line and sits at the bottom, and scrolling to negative positions leads to older
 * ones. The list keeps few rows and reuses them, so after inserting, removing or shrinking,
 * ExpectWhole walks through the list in search of gaps. Since animations and some updates need
 * time, game.Run stands between a change and the check of its final state.
 */
#include <gmock/gmock.h>

#include "account/user_manager.h"
#include "clubs/feed/dynamic_chat_scroll_view.h"
#include "foundation/event_manager.h"
#include "tests/support/game/list_fixture.h"

namespace game {
namespace {

using Kind = wire::ChatMessageType;
using testing::Contains;
using testing::ElementsAre;
using testing::Not;

// Hears "chat-spinner".
class SpinnerListener : public Component {
 public:
  void OnEnabled() override { Listen("chat-spinner", this, &SpinnerListener::OnSpinner); }
  void OnSpinner(const EventData* data) { values.push_back(PayloadOf<EventDataInt>(data)->value); }
  std::vector<int> values;
};

class ClubFeed : public ListFixture {
 protected:
  // The feed tells own lines from those of others by this game code.
  ClubFeed() {
    UserManager::Instance()->userData = std::make_unique<UserData>();
    UserManager::Instance()->userData->gameCode = "ME";
  }

  // With maxAmt at 10, a count of 10 completes a gem or coin request. Game invites are complete
  // with a count of 1.
  static std::shared_ptr<ClubChatScrollData> Request(const std::string& message, Kind type,
                                                     const std::string& gameCode, int count = 0) {
    auto entry = Entry(message);
    entry->type = type;
    entry->gameCode = gameCode;
    entry->count = count;
    entry->maxAmt = 10;
    return entry;
  }
  std::string InSeconds(int64_t seconds) {
    // The clock is the fixed start in milliseconds plus the running time of the world. Negative
    // seconds give a moment that has passed.
    return std::to_string(game.utc / 1000 + static_cast<int64_t>(game.world.Now()) + seconds);
  }
  std::vector<std::string> All() {
    std::vector<std::string> messages;
    for (auto& entry : feed.GetScrollData()) {
      messages.push_back(std::static_pointer_cast<ClubChatScrollData>(entry)->message);
    }
    return messages;
  }
  // Scrolls from one end to the other and looks for holes and wrong rows.
  void ExpectWhole() {
    std::vector<std::string> all = All();
    // Rows are 100 high and the view 1050, so 11 rows show at each step. With 30 entries y ends at
    // 1950, where entries 19 to 29 are compared. Below 11 entries the loop does not run.
    for (float y = 0; y <= static_cast<float>(all.size()) * 100 - 1050; y += 100) {
      ScrollTo(-y);
      auto first = all.begin() + static_cast<int>(y / 100);
      std::vector<std::string> expected(first, first + 11);
      // InView reads from top to bottom, oldest first, while the data starts with the newest.
      std::ranges::reverse(expected);
      ASSERT_EQ(InView(), expected) << "at " << y;
    }
    // However long the list is, no more than 14 rows may exist.
    EXPECT_LE(Content().ChildCount(), 14u);
  }

  DynamicChatScrollView& feed = OpenList<DynamicChatScrollView>("DynamicChatScrollView", "0 0");
};

TEST_F(ClubFeed, KeepsThePlaceOfWhoReadsOlderLines) {
  feed.SetData(Entries(0, 50));
  game.Run();
  EXPECT_EQ(InView(), Numbers(10, 0));
  ScrollTo(-2000);
  EXPECT_EQ(InView(), Numbers(30, 20));
  float row = Content().Child(0).Position().y;
  feed.AddElementInFront(Entry("new"));
  // Checked before the next frame: the insertion itself must not move existing rows, or the text
  // would jump under the reader.
  EXPECT_EQ(Content().Child(0).Position().y, row);
  game.Run();
  EXPECT_EQ(InView(), Numbers(30, 20));

  feed.AddDataToList(Entries(50, 60));
  game.Run();
  EXPECT_EQ(InView(), Numbers(30, 20));
  ExpectWhole();

  // At the newest line the list follows.
  ScrollTo(0);
  feed.AddElementInFront(Entry("newer"));
  EXPECT_EQ(InView().back(), "newer");
}

TEST_F(ClubFeed, GrowsWithoutHoles) {
  // These lengths run from a barely filled view of 11 rows past the limit of 14, where the list
  // starts to reuse rows.
  for (int count : {11, 12, 13, 14, 15}) {
    feed.SetData(Entries(0, count));
    ScrollTo(-50);
    feed.AddElementInFront(Entry("new"));
    ExpectWhole();
    feed.AddDataToList(Entries(count, count + 20));
    ExpectWhole();
  }
}

// An own text line written while reading older ones jumps to the newest line and raises
// chat-spinner with 0. A short list, an info line, a line of somebody else or an updated request
// must not do so.
TEST_F(ClubFeed, WaitsForTheServerAfterAnOwnLine) {
  auto& heard = game.world.AddRoot("listener").Add<SpinnerListener>();
  feed.AddElementInFront(Request("short list", Kind::Text, "ME"));
  EXPECT_THAT(heard.values, ElementsAre());
  feed.SetData(Entries(0, 50));
  ScrollTo(-2000);
  feed.AddElementInFront(Request("joined", Kind::Info, "ME"));
  feed.AddElementInFront(Request("other", Kind::Text, "YOU"));
  feed.UpdateIfExits(Request("a gift for what has just expired here", Kind::RequestGem, "ME", 1));
  EXPECT_THAT(heard.values, ElementsAre());
  feed.AddElementInFront(Request("mine", Kind::Text, "ME"));
  EXPECT_THAT(heard.values, ElementsAre(0));
  EXPECT_EQ(InView().back(), "mine");
}

// UpdateIfExits looks for an entry of the same member and kind and replaces it. If there is none
// it adds one, unless it has expired or is a plain line.
TEST_F(ClubFeed, BringsRequestsUpToDate) {
  feed.UpdateIfExits(Request("0/10", Kind::RequestCoin, "A"));
  EXPECT_EQ(All(), std::vector<std::string>{"0/10"});
  // A new row starts at half size and has grown to full size after 0.3 seconds.
  EXPECT_EQ(Content().Child(0).Scale(), Vec2(0.5f, 0.5f));
  game.Run(0.3f);
  EXPECT_EQ(Content().Child(0).Scale(), Vec2(1, 1));
  feed.AddData(Entries(1, 30));

  feed.UpdateIfExits(Request("4/10", Kind::RequestCoin, "A", 4));
  EXPECT_THAT(InView(), Contains("4/10"));
  feed.UpdateIfExits(Entry("plain lines come another way"));
  EXPECT_EQ(All().size(), 30u);

  // Another kind of request of the same member is an entry of its own, and its row too.
  feed.UpdateIfExits(Request("gems", Kind::RequestGem, "A"));
  EXPECT_THAT(InView(), Contains("4/10"));
  EXPECT_EQ(InView().back(), "gems");

  // A complete one shrinks away without the other; an offer stays.
  feed.UpdateIfExits(Request("10/10", Kind::RequestCoin, "A", 10));
  game.Run(0.4f);
  EXPECT_THAT(All(), Not(Contains("10/10")));
  EXPECT_THAT(All(), Contains("gems"));
  auto offer = Request("1000", Kind::ClubOffer, "B");
  offer->Text = "1000";
  feed.UpdateIfExits(offer);
  auto claimed = Request("1000", Kind::ClubOffer, "B", 10);
  claimed->Text = "1000";
  feed.UpdateIfExits(claimed);
  game.Run(0.4f);
  EXPECT_THAT(All(), Contains("1000"));
  // The 30 entries gained the gem request, lost the complete coin request and gained the offer.
  // The claimed offer replaced its entry, which leaves 31.
  EXPECT_EQ(All().size(), 31u);

  auto expired = Request("late", Kind::RequestDice, "C");
  expired->expiry = InSeconds(-1);
  feed.UpdateIfExits(expired);
  EXPECT_THAT(All(), Not(Contains("late")));
  auto odd = Request("odd", Kind::RequestDice, "C");
  // An expiry that is not a number does not count as expired.
  odd->expiry = "soon";
  feed.UpdateIfExits(odd);
  EXPECT_THAT(All(), Contains("odd"));
}

TEST_F(ClubFeed, LetsCompleteRequestsShrinkAway) {
  ScrollEntries entries = Entries(0, 30);
  entries[3] = Request("invite", Kind::GameInvite, "A");
  feed.SetData(entries);
  feed.UpdateIfExits(Request("invite", Kind::GameInvite, "A", 1));
  game.Run(0.2f);
  EXPECT_THAT(All(), Contains("invite"));
  // Halfway through, the entry is still in the data and its row is already below half size; the
  // entry goes when the animation ends.
  EXPECT_LT(feed.GetScrollItems()[3]->Owner().Scale().x, 0.5f);
  game.Run(0.2f);
  EXPECT_THAT(All(), Not(Contains("invite")));
  // The shrunken row may be reused for another entry, so its scale has to be back at 1.
  for (auto& row : feed.GetScrollItems()) EXPECT_EQ(row->Owner().Scale(), Vec2(1, 1));
  ExpectWhole();
}

TEST_F(ClubFeed, RemovesAnywhereWithoutHoles) {
  struct {
    int entry;
    float scrolled;
  } cases[] = {{0, 0}, {5, 0}, {29, 0}, {2, 1950}, {25, 1950}, {29, 1950}, {15, 1000}, {0, 1000}};
  for (auto& each : cases) {
    ScrollEntries entries = Entries(0, 30);
    entries[each.entry] = Request("request", Kind::RequestGem, "A");
    feed.SetData(entries);
    ScrollTo(-each.scrolled);
    auto before = InView();
    feed.RemoveRequestMessageCallback("A", Kind::RequestGem);
    // Who reads elsewhere sees nothing of it.
    if (std::ranges::find(before, "request") == before.end()) {
      game.Run();
      EXPECT_EQ(InView(), before) << each.entry << " at " << each.scrolled;
    }
    EXPECT_EQ(All().size(), 29u);
    ExpectWhole();
  }
}

TEST_F(ClubFeed, RemovesWhatHasExpired) {
  ScrollEntries entries = Entries(0, 40);
  // Neighbouring and single entries, near both ends and in the middle, so that one removal can't
  // upset the indices of the next.
  for (int i : {1, 2, 20, 21, 22, 38}) {
    auto request = Request("old", Kind::RequestCoin, "member" + std::to_string(i));
    request->expiry = InSeconds(-5);
    entries[i] = request;
  }
  auto offer = Request("2000", Kind::ClubOffer, "B");
  // An entry whose time runs out this very second counts as expired. With the six old requests
  // that makes 7 of 40, leaving 33.
  offer->expiry = InSeconds(0);
  entries[30] = offer;
  auto valid = Request("valid", Kind::RequestCoin, "C");
  valid->expiry = InSeconds(60);
  entries[31] = valid;
  feed.SetData(entries);
  feed.CleanRequestMessages();
  game.Run(0.4f);
  EXPECT_THAT(All(), Not(Contains("old")));
  EXPECT_THAT(All(), Not(Contains("2000")));
  EXPECT_THAT(All(), Contains("valid"));
  EXPECT_EQ(All().size(), 33u);
  ExpectWhole();
}

TEST_F(ClubFeed, TellsWhenOlderLinesAreWanted) {
  EXPECT_TRUE(feed.IsContentHeightLessThanScrollHeight());
  feed.SetData(Entries(0, 10));
  EXPECT_FALSE(feed.HasReachedTop());
  // Ten rows are 1000 high and fit into 1050. Such a list does not report the top as reached.
  EXPECT_TRUE(feed.IsContentHeightLessThanScrollHeight());
  feed.SetData(Entries(0, 50));
  EXPECT_FALSE(feed.HasReachedTop());
  EXPECT_FALSE(feed.IsContentHeightLessThanScrollHeight());
  // 50 rows can scroll by 3950, so the top already counts as reached 250 before the end.
  ScrollTo(-3700);
  EXPECT_TRUE(feed.HasReachedTop());
  feed.ClearAll();
  game.Run();
  EXPECT_TRUE(feed.GetScrollData().IsNull());
  EXPECT_FALSE(feed.HasReachedTop());
  EXPECT_EQ(Content().ChildCount(), 0u);
}

}  // namespace
}  // namespace game
