#include <gmock/gmock.h>

#include <cstdlib>
#include <functional>
#include <optional>

#include "account/config_manager.h"
#include "account/user_manager.h"
#include "competitions/league_manager.h"
#include "economy/quest_manager.h"
#include "engine/crypto.h"
#include "foundation/modal_manager.h"
#include "net/network.h"
#include "server/competitions.h"
#include "server/server.h"
#include "start/start_game.h"
#include "tests/server/hand_clock.h"
#include "tests/support/harness.h"
#include "wire/economy/spin.h"

// A player's first weeks: the whole game and its server in one process, under one clock. Two visits
// a day; in between the game is closed, or the phone sleeps, or the game stays open, and the
// phone's clock may be set wrong. After each visit both sides must agree on all that the player
// owns and on every time, and nothing may have come twice or not at all.
//
// DAYS=30 build/days_test plays a month.
namespace game {
namespace {

constexpr double kHour = 3600;
// The evening before Christmas 2028. The winter sale and the league's week end three days later.
constexpr double kStart = 1'861'293'600 + 2 * kHour;

struct Calendar : tests::HandClock {
  double UnixTime() const override { return kStart + Now(); }
};

class Month : public testing::Test {
 protected:
  // The server's end of the connection.
  struct Line : server::Session {
    explicit Line(Month& month) : Session(month.server), month(month) {}
    void SendText(std::string_view json) override {
      month.clock.After(kDelay, [this, alive = std::weak_ptr(alive_), text = std::string(json)] {
        wire::YRMessage head;
        if (!alive.expired() && month.phone && wire::FromJson(text, head)) {
          Network::Data(head, text);
        }
      });
    }
    void Close() override {}

    Month& month;

   private:
    const std::shared_ptr<char> alive_ = std::make_shared<char>();
  };
  static constexpr double kDelay = 0.03;

  Month() {
    server.hasOffers = true;
    Network::standIn = [this](std::string_view json) {
      clock.After(kDelay, [this, frame = engine::crypto::ToBase64(json)] {
        if (line) server.Receive(*line, frame);
      });
    };
  }
  ~Month() override {
    CloseGame();
    Network::standIn = nullptr;
  }

  // --- The phone ---

  void Connect() {
    Disconnect();
    line = std::make_unique<Line>(*this);
    server.Add(*line);
  }
  void Disconnect() {
    if (line) server.Remove(*line);
    line.reset();
  }
  void OpenGame() {
    Connect();
    phone = std::make_unique<tests::Harness>();
    phone->frame = 0.05f;
    SetPhoneClock();
    StartGame(phone->world);
    PassUntil([&] { return phone->IsShown("guest"); });
    Pass(0.5);
    phone->Tap("guest");
    PassUntil([&] { return IsInLobby(); });
  }
  void CloseGame() {
    phone.reset();
    Disconnect();
  }
  bool IsInLobby() {
    return The<UserManager>().GetUser() && phone->world.ActiveScene() == "HomeScene";
  }
  // The harness lets its clock run with the frames.
  void SetPhoneClock() {
    phone->utc = static_cast<int64_t>((clock.UnixTime() + phoneIsAhead) * 1000) -
                 static_cast<int64_t>(phone->world.Now() * 1000);
  }
  void Pass(double seconds) {
    for (double end = clock.Now() + seconds; clock.Now() < end;) {
      clock.Pass(phone->frame);
      phone->Run();
    }
  }
  void PassUntil(const std::function<bool()>& holds) {
    for (double end = clock.Now() + 60; !holds(); Pass(0.05)) {
      ASSERT_LT(clock.Now(), end) << "still waiting: " << testing::PrintToString(phone->Texts());
    }
  }
  void Sleep(double seconds) {
    phone->world.paused.Raise(true);
    Disconnect();
    clock.Pass(seconds);
    SetPhoneClock();
    phone->world.paused.Raise(false);
    Connect();
    Network::JoinRouter();
  }

  void CloseDialogs() {
    for (int i = 0; i < 30 && The<ModalManager>().IsModalOpen(); ++i) {
      phone->Back();
      Pass(1.5);
    }
    EXPECT_FALSE(The<ModalManager>().IsModalOpen()) << testing::PrintToString(phone->Texts());
    Pass(5);
  }
  // What there is to take and to play for. Rewards of the special event stay behind.
  void Play() {
    const UserData& me = CurrentUser();
    if (me.dailyBonusTime <= 0) Network::Send("us", "DB");
    if (!me.spins.empty()) {
      Network::Send("us", "US", wire::UseSpin{.info = me.spins[0]});
      ++spinsUsed;
    }
    Account().league.score += 3'000;
    Account().eventPoints += 50;
    auto& event = Account().user.specialEventData.begin()->second.Make();
    event.points += 200;
    event.rpPurchased = true;
    auto events = The<ConfigManager>().GetSortedLbEvent();
    if (me.lbEventId.empty() && !events.empty()) {
      Network::Send("us", "LJ", wire::Text(events.front().first));
    }
    Pass(2);
  }

  // --- What both sides know ---

  server::Player& Account() { return *server.players.All().front(); }

  void ExpectSame() {
    const UserData& mine = CurrentUser();
    const wire::UserPayload& theirs = Account().user;
    EXPECT_EQ(mine.gold, theirs.coins);
    EXPECT_EQ(mine.gems, theirs.gems);
    EXPECT_EQ(mine.xp, theirs.xp);
    EXPECT_EQ(mine.magicChestCount, theirs.magicChest);
    EXPECT_EQ(mine.cardsCount, theirs.cards);
    EXPECT_EQ(mine.vaultCoins, theirs.vaultCoins);
    EXPECT_EQ(mine.spins.size(), theirs.spins.size());
    EXPECT_EQ(mine.magicRolls.size(), theirs.magicRolls.size());
    EXPECT_EQ(mine.specialDices.size(), theirs.specialDices.size());
    EXPECT_EQ(mine.vaultLevel, theirs.vaultLevel);

    auto left = [&](int64_t unixTime) { return double(clock.SecondsUntil(unixTime)); };
    ExpectTime("quests", The<QuestManager>().GetTimeLeft(), left(Account().questsUntil));
    ExpectTime("free chest", mine.dailyBonusTime, left(Account().bonusTime));
    ExpectTime("films", mine.adRewardTimeLeft, left(Account().adsUntil));
    ExpectTime("booster", mine.xpBoostTime, left(Account().boostUntil));
    ExpectTime("vault", mine.vaultTimeLeft, left(Account().shop.vaultUntil));
    wire::UserPayload now;
    server::SetTournamentTimes(clock, now);
    ExpectTime("tournament's start", mine.tournStartTimeLeft, now.tournStartTimeLeft);
    ExpectTime("tournament's end", mine.tournEndTimeLeft, now.tournEndTimeLeft);
    ExpectTime("league", The<LeagueManager>().GetTimeLeft(),
               server::SeasonAt(clock, 7 * 24 * kHour).SecondsLeft());
  }
  void ExpectTime(const char* what, double mine, double theirs) {
    EXPECT_NEAR(mine, theirs, 3) << what;
  }

  Calendar clock;
  tests::TemporaryData data;
  server::Server server{clock, data.Folder() + "/server"};
  std::unique_ptr<Line> line;
  std::unique_ptr<tests::Harness> phone;
  double phoneIsAhead = 0;
  size_t spinsUsed = 0;
};

TEST_F(Month, BothSidesAgreeAfterEveryPause) {
  const char* wanted = std::getenv("DAYS");
  int days = wanted ? std::atoi(wanted) : 4;
  constexpr double kWrongClocks[] = {0, 0.2 * kHour, -5 * kHour, 26 * kHour};
  OpenGame();
  Pass(5);
  size_t spins = Account().user.spins.size();
  for (int visit = 1; visit <= 2 * days && !HasFailure(); ++visit) {
    SCOPED_TRACE("visit " + std::to_string(visit));
    phoneIsAhead = kWrongClocks[visit / 3 % 4];
    // Sometimes a bit earlier than the day before.
    double pause = 12 * kHour + (visit % 4 - 1.5) * 900;
    if (visit % 3 == 0) {
      CloseGame();
      clock.Pass(pause);
      OpenGame();
    } else if (visit % 3 == 1) {
      Sleep(pause);
    } else {
      phone->frame = 2;
      SetPhoneClock();
      Pass(pause);
      phone->frame = 0.05f;
    }
    Pass(5);
    CloseDialogs();
    ExpectSame();
    Play();
    CloseDialogs();
    ExpectSame();
  }
  EXPECT_EQ(Account().user.spins.size() + spinsUsed, spins + size_t(days)) << "one a day";
  EXPECT_FALSE(Account().lastEvent.empty()) << "an event was played to its end";
  EXPECT_NE(Account().league.lastSeason, 0) << "a season was over";
}

}  // namespace
}  // namespace game
