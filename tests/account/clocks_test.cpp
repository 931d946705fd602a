/*
 * Checks what happens when the countdowns of an account and its events run out: which events are
 * raised, which requests go to the server, and which dialogs or reminders appear. Tests set the
 * remaining seconds, let the game run past them and compare the result. Hear has to name the
 * events before the run; Raised then gives those since it was last read, whereas SentCodes keeps
 * adding up. The reminder tests look at the scheduled notifications instead.
 */
#include <gmock/gmock.h>

#include "account/config_manager.h"
#include "foundation/common_modal_params.h"
#include "foundation/locale_manager.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "foundation/yr_time.h"
#include "tests/support/game/player.h"
#include "wire/competitions/big_bet.h"
#include "wire/competitions/special_event.h"

namespace game {
namespace {

using testing::ElementsAre;

// Sleep moves only the UTC clock, in milliseconds, and runs no frame. That tells countdowns that
// follow the clock from those that lose only the time of play.
class ClocksTest : public LoggedIn {
 protected:
  // The application sleeps.
  void Sleep(int64_t seconds) { game.utc += seconds * 1000; }
  ConfigManager& Configs() { return *ConfigManager::Instance(); }
};

TEST_F(ClocksTest, DailyBonusBecomesReadyOnceEvenAfterASleep) {
  Hear({"hud-update"});
  Me().dailyBonusTime = 10;
  Me().nextBonusTime = YRTime::UtcAfter(10);
  game.Run(4);
  EXPECT_NEAR(Me().dailyBonusTime, 6, 0.1);
  EXPECT_EQ(Raised(), "");
  // Of 10 seconds, 6 are left by now. The sleep passes them, so the next second ends at 0, where
  // counting the time of play alone would leave 5.
  Sleep(60);
  game.Run(1);
  EXPECT_EQ(Me().dailyBonusTime, 0);
  EXPECT_EQ(Raised(), "hud-update");
  EXPECT_TRUE(Me().CanCollectBonus());
}

TEST_F(ClocksTest, TournamentsFollowEachOther) {
  Hear({"event-hud"});
  users.UpdateTournTimer(0, 5, 3600);
  game.Run(5.1f);
  EXPECT_EQ(Raised(), "event-hud");
  // The next tournament starts one interval of 3600 seconds later, and 82,800 is a day of 86,400
  // seconds less that interval.
  EXPECT_NEAR(Me().tournEndTimeLeft, 82'800, 1);
  EXPECT_NEAR(Me().tournStartTimeLeft, 3600, 1);
  EXPECT_FALSE(phone.notifications.scheduled.empty());
}

TEST_F(ClocksTest, BoostersAndVaultCountTheTimeOfPlay) {
  Hear({"hud-update", "vault-timer"});
  Me().xpBoostTime = 2;
  Me().adRewardTimeLeft = 2;
  Me().vaultTimeLeft = 2;
  Me().vaultNextAvailable = 3;
  // These counters must not notice the sleep: after one second of play, the boost of 2 still has 1
  // left.
  Sleep(60);
  game.Run(1);
  EXPECT_NEAR(Me().xpBoostTime, 1, 0.1);
  EXPECT_EQ(Me().adNum, 1);
  game.Run(3);
  EXPECT_EQ(Me().xpBoostTime, 0);
  EXPECT_EQ(Me().adNum, 0);
  // The two vault counters, of 2 and 3 seconds, both end within the 4 seconds played, which gives
  // vault-timer twice.
  EXPECT_EQ(Raised(), "hud-update, vault-timer, vault-timer");
}

TEST_F(ClocksTest, EventsAndBigBetsOpenAndClose) {
  wire::LbEvent event;
  event.time = wire::LbTime{.startDuration = 1, .playDuration = 3, .entryDuration = 2};
  // The null event, like the null room below, has to be passed over without stopping the clocks of
  // the others.
  Configs().UpdateLbEventConfig({{"next", event}, {"damaged", nullptr}});
  wire::BigBetInfo room;
  room.time = wire::BigBetTime{.startDuration = 1, .playDuration = 3};
  Configs().UpdateBigBetConfig({room, nullptr});
  // Refers to the stored document, because the clock counts down there and not in the local event.
  wire::LbTime& times = *(*Configs().GetLbEventConfig().Get("next"))->time;
  Hear({"event-hud", "big-bet-update"});
  // The durations run side by side, not one after another: opening at 1 second, the end of entry
  // at 2, the end of play at 3. Each check comes half a second after such a moment, and the end of
  // entry raises nothing.
  game.Run(1.5f);
  EXPECT_EQ(Raised(), "event-hud, big-bet-update, event-hud");
  EXPECT_EQ(times.startDuration, 0);
  game.Run(1);
  EXPECT_EQ(times.entryDuration, 0);
  EXPECT_EQ(Raised(), "");
  game.Run(1);
  EXPECT_EQ(Raised(), "event-hud, big-bet-update, event-hud");
  game.Run(1);
  EXPECT_EQ(Raised(), "");
}

TEST_F(ClocksTest, ResultOfTheJoinedEventIsFetchedOnceItIsThere) {
  Me().lbEventInfo->time =
      wire::LbTime{.playTime = YRTime::UtcAfter(1), .playDuration = 1, .bufferTime = 3};
  sent.clear();
  // Play ends after 1 second and the buffer adds 3, so the result is due at 4 and nothing is asked
  // at 3.5. The connection is then gone until 6.5, and LR goes out once after it is back.
  game.Run(3.5f);
  EXPECT_EQ(SentCodes(), "");
  // No connection: it tries again.
  auto server = std::exchange(Network::standIn, nullptr);
  game.Run(3);
  Network::standIn = server;
  game.Run(5);
  EXPECT_EQ(SentCodes(), "LR");
  EXPECT_EQ(Sent<wire::Text>("LR"), "event-1");

  // Nobody is left to ask for.
  Network::standIn = nullptr;
  // Another result falls due without a connection, and the player leaves before it returns. The
  // list still holds just the one LR, so nothing more was asked.
  Me().lbEventInfo->time->playDuration = 1;
  game.Run(4);
  users.userData = nullptr;
  Network::standIn = server;
  game.Run(5);
  EXPECT_EQ(SentCodes(), "LR");
}

TEST_F(ClocksTest, WhatOnlyTheServerRenewsIsFetchedOnceAlsoUnderADialog) {
  Me().vaultTimeLeft = 1;
  The<ModalManager>().OpenCommonModal({});
  // Much longer than the countdown of 1 second, so a request repeated while the answer is
  // outstanding would show up as a second UG.
  game.Run(12);
  EXPECT_EQ(SentCodes(), "UG");
}

TEST_F(ClocksTest, SpecialEventsThatEndTogetherAllGo) {
  // Seconds and moments come from the same two numbers, so that they agree.
  auto event = [](float start, float end) {
    return wire::SpecialEventData{.bundleID = "cannon",
                                  .startTimeDuration = start,
                                  .endTimeDuration = end,
                                  .startTime = YRTime::UtcAfter(start),
                                  .endTime = YRTime::UtcAfter(end)};
  };
  // The first two end at the same moment, so taking one out must not make the clock skip the
  // other. The third starts during the run and is the one that remains.
  Configs().UpdateSpecialEventConfig(wire::SpecialEventConfig{
      .events = {
          {"cannon-1", event(0, 2)}, {"cannon-2", event(0, 2)}, {"cannon-3", event(1, 60)}}});
  std::vector<std::string> ended;
  Listen("special-event-config-update",
         [&](const EventData* data) { ended.push_back(PayloadOf<EventDataStr>(data)->value); });
  Hear({"special-event-start"});
  game.Run(3);
  EXPECT_EQ(Raised(),
            "special-event-start, special-event-config-update, special-event-config-update");
  EXPECT_THAT(ended, ElementsAre("cannon-1", "cannon-2"));
  EXPECT_TRUE(Me().activeSpecialEvents.Get("cannon")->empty());
  EXPECT_EQ(Configs().GetSpecialEventConfig()->events.size(), 1u);
  game.Run(3);
  EXPECT_EQ(SentCodes(), "UG") << "the next ones are known to the server alone";
}

TEST_F(ClocksTest, KillChestEndsFullOrNot) {
  Hear({"open-final-alert"});
  for (bool full : {false, true}) {
    YRPlayerPrefs::SetBool(Prefs::KCTimeActive, true);
    users.isKillChestInfoModalOpen = false;
    Me().chestData.ChestKillMeter = full ? 10 : 9;
    Me().kcFixEnabled = false;
    Me().killChestAutoTimeLeft = 1;
    game.Run(2);
    EXPECT_FALSE(users.isKillChestInfoModalOpen);
    // Until now the time that ran out had no effect. With this switch on, the dialog opens for
    // both chests, but only the full one keeps KCTimeActive and raises the alert.
    Me().kcFixEnabled = true;
    game.Run(2);
    EXPECT_TRUE(users.isKillChestInfoModalOpen);
    EXPECT_EQ(YRPlayerPrefs::GetBool(Prefs::KCTimeActive), full);
    EXPECT_EQ(Raised(), full ? "open-final-alert" : "");
  }
}

TEST_F(ClocksTest, WhoHearsOfAnEndMayLogOut) {
  // Logs out in the middle of the clock's round, while a second counter is due as well. The rest
  // of the round has to cope with the account being gone.
  Listen("hud-update", [this](const EventData*) { users.Reload(); });
  Me().adRewardTimeLeft = 0.01f;
  Me().vaultTimeLeft = 0.01f;
  game.Run(1);
  EXPECT_FALSE(users.userData);
}

TEST_F(ClocksTest, SeveralNewLevelsAreShownTogether) {
  int level = Configs().GetLevelForXp(Me().xp);
  users.UpdateXp(Configs().GetMinXpForLevel(level + 2) - Me().xp);
  // Each gain is measured from the XP reached so far, so this one adds a single level. All three
  // gains share one entry, which shows the highest level.
  users.UpdateXp(Configs().GetMinXpForLevel(level + 3) - Me().xp);
  users.UpdateXp(1);
  EXPECT_EQ(Waiting(WaitlistType::Levelup), 1);
  WaitlistManager::Instance()->Resume();
  game.Run(1);
  EXPECT_TRUE(game.Shows(std::to_string(level + 3)));
}

TEST_F(ClocksTest, ALevelThatTheAccountDoesNotKnowIsNotShown) {
  int32_t before = Me().xp;
  users.UpdateXp(Configs().GetMinXpForLevel(Configs().GetLevelForXp(before) + 1) - before);
  EXPECT_EQ(Waiting(WaitlistType::Levelup), 1);
  // Sets the account back below the level that the waiting entry speaks of; the entry has to be
  // dropped without a dialog.
  Me().xp = before;
  WaitlistManager::Instance()->Resume();
  game.Run(1);
  EXPECT_EQ(Waiting(WaitlistType::Levelup), 0);
  EXPECT_FALSE(game.IsShown("LevelupModal(Clone)"));
}

TEST_F(ClocksTest, ANewLevelIsShownThoughTheGameWasClosedBefore) {
  wire::UserPayload account = RichPayload();
  // The server's account has the XP of the new level too; without it the level would not be shown,
  // as in the test before.
  account.xp = Configs().GetMinXpForLevel(Configs().GetLevelForXp(Me().xp) + 1);
  users.UpdateXp(account.xp - Me().xp);
  WaitlistManager::Instance()->Resume();
  for (bool isShown : {true, false}) {
    // No frame has run since the level was gained, so its dialog had no chance yet. The first
    // login makes up for it, and the second must not show it again.
    users.Reload();
    Answer("UG", account);
    game.Run(1);
    EXPECT_EQ(game.IsShown("LevelupModal(Clone)"), isShown);
    ModalManager::Instance()->CloseModalByName("LevelupModal");
    game.Run(1);
  }
}

// --- Reminders ---

class RemindersTest : public ClocksTest {
 protected:
  // Removes what could add reminders of its own, so that a test sees the daily ones and those it
  // sets up.
  RemindersTest() {
    Me().lbEventInfo = nullptr;
    Me().gemIslandData = {};
    Me().dailyBonusTime = 0;
  }
  // The seconds of one reminder; 0 without it.
  double Delay(int id) {
    // Emptied first, so that a reminder from an earlier call is not taken for a new one.
    phone.notifications.scheduled.clear();
    users.CheckLocalNotifications();
    auto found = phone.notifications.scheduled.find(id);
    return found == phone.notifications.scheduled.end() ? 0 : found->second.delaySeconds;
  }
  // Reads what the last check scheduled, so Delay has to be called before it.
  std::string Text(int id) { return phone.notifications.scheduled[id].text; }
};

TEST_F(RemindersTest, CallsThePlayerBackEveryDay) {
  EXPECT_EQ(Delay(2), 2 * 86'400);
  // Reminders 2 and 8 come after as many days as their number, and seven in all fits the ids 2 to
  // 8. Number 1 joins them only once a bonus time is set.
  EXPECT_EQ(phone.notifications.scheduled.size(), 7u);
  EXPECT_EQ(Delay(8), 8 * 86'400);
  EXPECT_EQ(phone.notifications.scheduled[8].title, "Pawnhall");
  EXPECT_EQ(Text(8).find("XYZ"), std::string::npos);
  Me().dailyBonusTime = 90;
  EXPECT_EQ(Delay(1), 90);

  YRPlayerPrefs::SetBool(Prefs::Notification, false);
  users.CheckLocalNotifications();
  EXPECT_TRUE(phone.notifications.scheduled.empty());
}

TEST_F(RemindersTest, TournamentAndGems) {
  // A start in 1000 seconds gives a reminder 900 seconds before it, at 100. With 600 left that
  // moment has passed, so the following tournament is used, at 5000 + 3600 - 300 = 8300; without
  // an interval there is none.
  struct {
    float start, end, interval;
    double delay;
  } cases[] = {{600, 5000, 3600, 8300}, {1000, 5000, 3600, 100}, {600, 5000, 0, 0}, {0, 0, 60, 0}};
  for (const auto& [start, end, interval, delay] : cases) {
    Me().tournStartTimeLeft = start;
    Me().tournEndTimeLeft = end;
    Me().tournInterval = interval;
    EXPECT_EQ(Delay(10), delay) << start;
  }
  Me().gemIslandData = wire::GemIslandData{.fillCount = 20, .fillRate = 2, .maxGemMiningCap = 100};
  // 80 gems are lacking at 2 a minute, which takes 40 minutes or 2400 seconds. A full island gives
  // no reminder.
  EXPECT_EQ(Delay(11), 2400);
  Me().gemIslandData.fillCount = 100;
  EXPECT_EQ(Delay(11), 0);
}

TEST_F(RemindersTest, OnlyTheNextEventOfAKind) {
  auto event = [](float start) {
    wire::LbEvent made{.gameMode = wire::GameMode::FourPlayer, .winType = wire::WinType::Kill};
    made.time = wire::LbTime{.startDuration = start, .playDuration = start + 100};
    return made;
  };
  auto room = [](float start) {
    wire::BigBetInfo made{.gameMode = wire::GameMode::OneVsOne};
    made.time = wire::BigBetTime{.startDuration = start};
    return made;
  };
  // The event that already runs is skipped, and the next one gives 1000 - 900 = 100.
  Configs().UpdateLbEventConfig({{"runs", event(0)}, {"next", event(1000)}, {"last", event(5000)}});
  Configs().UpdateBigBetConfig({room(0), room(800), room(5000)});
  EXPECT_EQ(Delay(12), 100);
  EXPECT_THAT(Text(12), testing::StartsWith("4 Player Kill "));
  The<LocaleManager>().UpdateCurrLang("nl");
  // Schedules anew, so that the text read next is made in the new language.
  EXPECT_EQ(Delay(12), 100);
  EXPECT_EQ(Text(12), "4 spelers, geslagen: Event begint over 15 minuten!");
  EXPECT_EQ(Delay(14), 0);  // too soon, and the one after it is not looked at
  Me().lbEventInfo = event(3000);
  // The joined event has a playDuration of 3100 seconds, and 1300 is 1800 less than that.
  EXPECT_EQ(Delay(13), 1300);
  Configs().UpdateBigBetConfig({room(1900)});
  EXPECT_EQ(Delay(14), 1000);

  // Both limits are one above the player's XP, which silences all three reminders, even the one
  // for the event already joined.
  Me().lbEventMinXp = Me().bigBetMinXp = Me().xp + 1;
  EXPECT_EQ(Delay(12) + Delay(13) + Delay(14), 0);
}

}  // namespace
}  // namespace game
