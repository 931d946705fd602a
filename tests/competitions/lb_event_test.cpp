#include <gmock/gmock.h>

#include "account/config_manager.h"
#include "account/user_manager.h"
#include "competitions/lb_event/lb_event_page.h"
#include "examples/example.h"
#include "foundation/event_manager.h"
#include "foundation/locale_manager.h"
#include "foundation/modal_manager.h"
#include "net/network.h"
#include "table/game_manager.h"
#include "tests/support/game/game_fixture.h"

namespace game {
namespace {

using testing::AllOf;
using testing::Contains;
using testing::ElementsAre;
using testing::EndsWith;
using testing::IsEmpty;
using testing::Not;

// --- Rules ---

TEST(LbEvents, AreUpcomingOpenOrOver) {
  // A start that is still ahead makes an event upcoming. Once the start is at 0 it is open while
  // both entry and play have time left; with either of them at 0 it is neither.
  struct {
    float start, entry, play;
    bool isUpcoming, isOpen;
  } cases[] = {{10, 50, 90, true, false},
               {0, 50, 90, false, true},
               {0, 0, 90, false, false},
               {0, 50, 0, false, false}};
  for (const auto& c : cases) {
    wire::LbEvent event;
    event.time =
        wire::LbTime{.startDuration = c.start, .playDuration = c.play, .entryDuration = c.entry};
    EXPECT_EQ(IsUpcoming(event), c.isUpcoming);
    EXPECT_EQ(IsOpen(event), c.isOpen);
  }
  // An event without a time counts as not open instead of failing.
  EXPECT_FALSE(IsOpen(wire::LbEvent()));
}

TEST(LbEvents, APlaceBeyondTheLastPrizeHasNone) {
  tests::Harness game;
  examples::SetStage(game.world);
  wire::LbEvent event{.size = 4};
  // The bands start at ranks 1 and 3. The first one covers places 1 and 2, the last one just place
  // 3, so place 4 of 4 is left without a prize.
  event.eventReward = {wire::EventReward{.startRank = 1, .rewards = {wire::RankReward{.count = 5}}},
                       wire::EventReward{.startRank = 3, .rewards = {wire::RankReward{}}}};
  event.rankReward = wire::ExpandBands(event.eventReward);
  std::vector<size_t> prizes;
  for (const auto& place : FreePlaces(event)) {
    prizes.push_back(static_cast<const LbEventMemberData&>(*place).rewards.size());
  }
  EXPECT_THAT(prizes, ElementsAre(1, 1, 1, 0));
  // A member with rank 0, which is no real place, still gets a row.
  EXPECT_TRUE(TakenPlaces({wire::LbEventMember{.rank = 0}}, event).size() == 1);
  // The size comes with the event's data, so the number of rows built from it must have a ceiling,
  // or this one would ask for two billion.
  event.size = 2'000'000'000;
  EXPECT_LE(FreePlaces(event).size(), 10'000u);
}

TEST(LbEvents, AStreakCountsThreeSteps) {
  const wire::List<int32_t> fees = {5, 10, 20};
  std::vector<int> values;
  // Streak 1 takes the first fee, 2 the second and 3 the third. Below 1 the value is 0, and 9
  // stays at the third fee, 20.
  for (int streak : {-1, 0, 1, 2, 3, 9}) values.push_back(StreakStepValue(fees, streak));
  EXPECT_THAT(values, ElementsAre(0, 0, 5, 10, 20, 20));
  // A list with too few fees for the step gives 0 and is not read past its end.
  EXPECT_EQ(StreakStepValue({5}, 3), 0);
}

// --- The screens ---

class LbEventTest : public OnStage {
 protected:
  LbEventTest() {
    // Codes that start with L are noted with a space after each, so a test can compare their order
    // and number as one string. For "LS" the flag is found by looking for the word true in the raw
    // message.
    Network::standIn = [this](std::string_view json) {
      wire::YRMessage message;
      wire::FromJson(json, message);
      if (message.PayloadURI.starts_with('L')) sent += message.PayloadURI + " ";
      if (message.PayloadURI == "LS") pays = json.find("true") != json.npos;
    };
  }
  ~LbEventTest() override { Network::standIn = nullptr; }
  void Show(const char* example) {
    examples::Examples::Find(example)->open();
    game.Run(0.5f);
    // Drops what the screen asked for while it opened.
    sent.clear();
  }
  // Wraps the payload as a server message, turns it into JSON and passes it in under its code, so
  // the client's own parsing is tested as well.
  template <class Payload>
  void Answer(const char* code, const Payload& payload) {
    wire::Message<Payload> message;
    message.Payload = payload;
    The<UserManager>().OnMessage(code, wire::ToJson(message));
    game.Run();
  }

  std::string sent;
  bool pays = false;  // for the streak
};

TEST_F(LbEventTest, JoinsFromTheTile) {
  Show("LbEventItem");
  EXPECT_TRUE(game.Shows("Free place"));
  user.gold = 4'999;
  game.Tap("joinBtn");
  EXPECT_THAT(sent, IsEmpty());
  The<ModalManager>().CloseTopModal();
  game.Run(0.5f);
  user.gold = 5'000;
  game.Tap("joinBtn");
  EXPECT_EQ(sent, "LJ ");
  // A refused join must leave the button usable and the gold untouched: the second try still needs
  // the full 5,000.
  Answer("LJA", wire::LbEventJoinAck{.errorCode = 1, .lbEventId = "wins"});
  game.Run(4);
  game.Tap("joinBtn");
  EXPECT_EQ(sent, "LJ LJ ");
  Answer("LJA", wire::LbEventJoinAck{.lbEventEndTime = 100, .lbEventId = "wins"});
  // The fee is taken once, when the join is accepted. The game that follows therefore has a room
  // cost of 0, or the player would pay twice.
  EXPECT_EQ(user.gold, 0);
  ASSERT_TRUE(The<GameManager>().gameConfiguration);
  EXPECT_EQ(The<GameManager>().gameConfiguration->lbEventId, "wins");
  EXPECT_EQ(The<GameManager>().gameConfiguration->roomCost, 0);
}

TEST_F(LbEventTest, OneEventAtATime) {
  Show("LbEventMemberBox");
  // Expanding another event folds the joined one, whose play button goes with it. No join button
  // may appear meanwhile, as the player is already in an event.
  Raise("lb-event-expand", std::string("captures"));
  game.Run(0.5f);
  EXPECT_FALSE(game.IsShown("joinBtn"));
  EXPECT_FALSE(game.IsShown("playBtn"));
  Raise("lb-event-expand", std::string("wins"));
  game.Run(0.5f);
  EXPECT_TRUE(game.IsShown("playBtn"));
}

TEST_F(LbEventTest, SaysThatItsStandingsAreMissing) {
  Show("LbEventMemberBox");
  Answer("LGIA", wire::LbEventGetInfoAck{});
  EXPECT_TRUE(game.Shows("That didn't work. Please try again."));
}

TEST_F(LbEventTest, PlacesFollowTheLanguage) {
  Show("LbEventMemberBox");
  // The rows are on screen already, so they must be written anew, with none left in the old
  // language.
  The<LocaleManager>().UpdateCurrLang("nl");
  EXPECT_THAT(game.Texts(), AllOf(Contains("41 punten"), Not(Contains(EndsWith(" points")))));
}

TEST_F(LbEventTest, ABrokenStreakAsksForGemsOrStartsOver) {
  Show("LbEventStreak");
  EXPECT_TRUE(game.Shows("Play on for +30"));
  EXPECT_FALSE(game.IsShown("playBtn"));
  // Playing on costs 20 gems: with 19 nothing is sent and a modal opens, which has to be closed
  // before the next try.
  user.gems = 19;
  game.Tap("Play on for +30");
  EXPECT_THAT(sent, IsEmpty());
  The<ModalManager>().CloseTopModal();
  game.Run(0.5f);
  user.gems = 20;
  game.Tap("Play on for +30");
  EXPECT_EQ(sent, "LS ");
  EXPECT_TRUE(pays);
  // A streak that never began is not broken.
  user.lbEventStreak = 0;
  // The event makes the screen read the changed streak.
  Raise("locale-change");
  EXPECT_TRUE(game.IsShown("playBtn"));
}

TEST_F(LbEventTest, AnEventThatIsOverGoes) {
  Show("LbEventItem");
  auto& events = The<ConfigManager>().GetLbEventConfig();
  EXPECT_EQ(events.size(), 3u);
  (*events.Get("wins"))->time->entryTime = {};
  (*events.Get("wins"))->time->entryDuration = 0;
  // Nobody asks for the removal; the running screen has to notice by itself that entry has ended.
  game.Run(1);
  EXPECT_EQ(events.size(), 2u);
  EXPECT_FALSE(game.IsShown("memberBox"));
  EXPECT_FALSE(game.Shows("Wins"));
}

TEST_F(LbEventTest, AnEventOfTheListMovesUpWhenItStarts) {
  Show("LbEventLayer");
  EXPECT_TRUE(game.Shows("Coming soon"));
  wire::LbTime& goals = *(*The<ConfigManager>().GetLbEventConfig().Get("goals"))->time;
  goals.startTime = {};
  goals.startDuration = 0;
  game.Run(0.5f);
  EXPECT_FALSE(game.Shows("Coming soon"));
  game.Drag({0, -300}, {0, 300});
  game.Run(1);
  game.Tap("Pawns home");
  game.Run(0.5f);
  EXPECT_TRUE(game.IsShown("joinBtn"));
}

TEST_F(LbEventTest, TheJoinedEventEndsOnce) {
  Show("LbEventMemberBox");
  EXPECT_TRUE(game.IsShown("playBtn"));
  user.lbEventInfo->time->playTime = {};
  game.Run(3);
  EXPECT_FALSE(game.IsShown("playBtn"));
  // Comparing the whole string also shows that neither code was sent twice during the three
  // seconds.
  EXPECT_EQ(sent, "LGI LR ");
}

}  // namespace
}  // namespace game
