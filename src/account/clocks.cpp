/*
 * Adds coins and experience to the player's account, sends a few requests, and runs the account's
 * countdowns. OnLateUpdate hands the user data to one counting function after another; they bring
 * the seconds left up to date, from a stored date or by taking off one step, and react once when a
 * time runs out. The reactions are events, changes to the data, or a Renew, which fetches the user
 * again once the lobby is showing. A rise in level is remembered in the settings until its modal
 * has had its turn in the waitlist.
 */
#include <algorithm>
#include <cfloat>
#include <vector>

#include "account/config_manager.h"
#include "account/countdown.h"
#include "account/modals.h"
#include "account/moments.h"
#include "account/user_manager.h"
#include "foundation/event_manager.h"
#include "foundation/prefs.h"
#include "foundation/waitlist_manager.h"
#include "foundation/yr_player_prefs.h"
#include "foundation/yr_time.h"
#include "net/network.h"
#include "wire/competitions/big_bet.h"
#include "wire/competitions/special_event.h"
#include "wire/economy/magic_roll.h"

// Balances and everything that counts down.
namespace game {
namespace {

constexpr const char* kEventRewards = "lb-event-rewards";
constexpr float kRetryPeriod = 2;

// The id in the key keeps players who share a phone apart.
std::string LevelBefore() { return Prefs::LevelBefore + CurrentUser().id; }

void ShowNewLevel() {
  auto& waiting = The<WaitlistManager>();
  // One waiting entry is enough, because it looks up the levels when its turn comes. Without the
  // key there is no rise to show.
  bool isWaiting = waiting.GetCountByType(WaitlistType::Levelup) > 0;
  if (isWaiting || !YRPlayerPrefs::HasKey(LevelBefore())) return;
  waiting.AddNewWaitlist(
      [] {
        int reached = The<ConfigManager>().GetLevelForXp(CurrentUser().xp);
        // The level reached is also the fallback, so a missing key compares as no rise and opens
        // nothing.
        int before = YRPlayerPrefs::GetInt(LevelBefore(), reached);
        YRPlayerPrefs::DeleteKey(LevelBefore());
        // After a broken line, a game's experience may have been in the account already.
        if (reached > before) modals::OpenLevelupModal(reached);
      },
      WaitlistType::Levelup);
}

// The phone may have ended the game before the lobby came.
const Hearer showMissedLevel(playerArrived, ShowNewLevel);

}  // namespace

// --- Balances ---

void UserManager::AddCoins(int64_t coins) {
  if (userData) userData->gold += coins;
}

void UserManager::UpdateXp(int delta) {
  if (!userData) return;
  auto& configs = The<ConfigManager>();
  int level = configs.GetLevelForXp(userData->xp);
  userData->xp += delta;
  if (configs.GetLevelForXp(userData->xp) <= level) return;
  // An older value stays, so several rises before the modal end in one: from 4 to 5 and then to 6,
  // the key keeps 4 and the modal shows 6.
  if (!YRPlayerPrefs::HasKey(LevelBefore())) YRPlayerPrefs::SetInt(LevelBefore(), level);
  ShowNewLevel();
}

// --- Requests ---

void UserManager::UpdateTournTimer(int start, int end, int interval) {
  if (!userData) return;
  // The times are kept twice, as seconds left and as dates, from which CountTournamentStart and
  // CountTournamentEnd work the seconds out again. Set both together, since running seconds are
  // overwritten from the date in the next step.
  userData->tournStartTimeLeft = static_cast<float>(start);
  userData->tournStartTimeDisplay = YRTime::UtcAfter(start);
  userData->tournEndTimeLeft = static_cast<float>(end);
  userData->tournEndTimeDisplay = YRTime::UtcAfter(end);
  userData->tournInterval = static_cast<float>(interval);
}

void UserManager::ResetRequestExpiryTime() {
  // A moment in Unix time, not a number of seconds left.
  if (userData) userData->requestTimer = YRTime::UnixTimeNow() + userData->clubRequestTimer;
}

void UserManager::GetLbEventRewards() {
  bool hasJoined = userData && !userData->lbEventId.empty();
  // Returning here leaves the repeat running, so the request is tried again after kRetryPeriod.
  // Once it is sent, or when no event is joined, the repeat ends below.
  if (hasJoined && !Network::IsConnected()) return;
  if (hasJoined) Network::Send("us", "LR", wire::Text(userData->lbEventId));
  CancelRepeat(kEventRewards);
}

void UserManager::SendMagicRoll(const wire::List<wire::Text>& friends) {
  if (!userData) return;
  for (const wire::Text& id : friends) YRPlayerPrefs::SetLong("MR:" + id, YRTime::UnixTimeNow());
  Network::Send("us", "SMR", wire::SendMagicRoll{.fbid = userData->fbid, .friends = friends});
}

// As after a break. It waits for the lobby, so that nothing changes under a game.
void UserManager::Renew() {
  constexpr const char* kRenewal = "renewal";
  constexpr float kLook = 2;
  Repeat(kRenewal, kLook, kLook, [this] {
    bool isReady = Network::IsConnected() && World::Current()->ActiveScene() == "HomeScene";
    // With a user, this keeps looking until the connection and the home scene are both there.
    // Without one, it goes on to cancel the repeat and fetches nothing.
    if (userData && !isReady) return;
    CancelRepeat(kRenewal);
    if (!userData) return;
    userGetDone = false;
    FetchUser();
  });
}

// --- Countdowns ---

namespace {

// Each takes the seconds left as they were and as they are now, and tells whether the time has just
// run out. What has run out stays at 0.
bool RunsOut(float& left, double now) {
  // A time at 0 has been reported already, so the end is told once. From 0.5, a now of -0.1 gives
  // 0 and true; the next step gives false.
  if (left <= 0) return false;
  left = static_cast<float>(std::max(now, 0.0));
  return now <= 0;
}
// The same, but the last moment still counts as running.
bool Passes(float& left, double now) {
  if (left <= 0) return false;
  // FLT_MIN stands in for a now of exactly 0. A stored 0 would count as run out in the check
  // above, and the end would go unreported. So 0.5 with a now of 0 becomes FLT_MIN and gives
  // false; a now of -0.1 in the next step then gives 0 and true.
  left = now < 0 ? 0 : std::max(static_cast<float>(now), FLT_MIN);
  return now < 0;
}
// The same by a date, which is then cleared.
bool Passes(float& left, wire::DateTime& end) {
  if (!Passes(left, YRTime::SecondsUntil(end))) return false;
  // Later steps do not miss the date, because left is 0 by then and Passes returns before it looks
  // at now.
  end = {};
  return true;
}

// For times that have no date: they shrink by one step whenever they are counted.
double Later(float left) { return static_cast<double>(left) - CountdownStep(); }

// The events of one step. They are raised when all is counted, because who hears them may change
// what is being walked.
class News {
 public:
  void Add(const char* event, std::string value = {}) {
    events_.emplace_back(event, std::move(value));
  }
  // Runs when the counting function returns, whichever way it does, and raises the events in the
  // order in which they were added.
  ~News() {
    for (const auto& [event, value] : events_) {
      value.empty() ? Raise(event) : Raise(event, value);
    }
  }

 private:
  // The names are kept as bare pointers, so they must outlive the News, as string literals do.
  std::vector<std::pair<const char*, std::string>> events_;
};

void CountDailyBonus(UserData& player) {
  if (RunsOut(player.dailyBonusTime, YRTime::SecondsUntil(player.nextBonusTime))) {
    Raise("hud-update");
  }
}

void CountTournamentStart(UserData& player) {
  if (RunsOut(player.tournStartTimeLeft, YRTime::SecondsUntil(player.tournStartTimeDisplay))) {
    Raise("event-hud");
  }
}

// The next tournament follows after the interval and has the rest of a day, until the server tells
// its times.
void CountTournamentEnd(UserData& player) {
  if (!RunsOut(player.tournEndTimeLeft, YRTime::SecondsUntil(player.tournEndTimeDisplay))) return;
  player.tournEndTimeLeft = YRTime::ONE_DAY - player.tournInterval;
  player.tournEndTimeDisplay = YRTime::UtcAfter(player.tournEndTimeLeft);
  player.tournStartTimeLeft = player.tournInterval;
  player.tournStartTimeDisplay = YRTime::UtcAfter(player.tournStartTimeLeft);
  // The new times have to stand before the notifications are checked and the event is raised.
  // After Raise, player is not touched again, because a hearer may end the login.
  The<UserManager>().CheckLocalNotifications();
  Raise("event-hud");
  The<UserManager>().Renew();
}

void CountBoosterAndAds(UserData& player) {
  // Counted before the early return below, so that the boost runs on whatever the ads do.
  RunsOut(player.xpBoostTime, Later(player.xpBoostTime));
  if (!RunsOut(player.adRewardTimeLeft, Later(player.adRewardTimeLeft))) return;
  player.adNum = 0;
  Raise("hud-update");
}

void CountVault(UserData& player) {
  News news;
  for (float* left : {&player.vaultTimeLeft, &player.vaultNextAvailable}) {
    if (!RunsOut(*left, Later(*left))) continue;
    news.Add("vault-timer");
    The<UserManager>().Renew();
  }
}

// The user data is unused here, but the list in OnLateUpdate needs functions of one signature. The
// entry time runs out without an event, unlike the play and start times.
void CountLbEvents(UserData&) {
  News news;
  for (auto& [id, event] : The<ConfigManager>().GetLbEventConfig()) {
    if (!event || !event->time) continue;
    wire::LbTime& time = *event->time;
    Passes(time.entryDuration, time.entryTime);
    if (Passes(time.playDuration, time.playTime)) news.Add("event-hud");
    if (Passes(time.startDuration, time.startTime)) news.Add("event-hud");
  }
}

void CountJoinedEvent(UserData& player) {
  if (!player.lbEventInfo || !player.lbEventInfo->time) return;
  wire::LbTime& time = *player.lbEventInfo->time;
  if (!RunsOut(time.playDuration, YRTime::SecondsUntil(time.playTime))) return;
  time.playTime = {};
  auto& users = The<UserManager>();
  // The first request comes after bufferTime, the next ones every kRetryPeriod until
  // GetLbEventRewards cancels the repeat. The capture binds to the manager itself, not to the
  // local name, so it holds after this function returns.
  users.Repeat(kEventRewards, static_cast<float>(time.bufferTime), kRetryPeriod,
               [&users] { users.GetLbEventRewards(); });
}

void CountBigBets(UserData&) {
  News news;
  bool isAnyOver = false;
  for (auto& room : The<ConfigManager>().GetBigBetConfig()) {
    if (!room || !room->time) continue;
    wire::BigBetTime& time = *room->time;
    // Kept in a variable because it is needed twice: a second call of Passes would return false.
    bool isOver = Passes(time.playDuration, time.playTime);
    isAnyOver |= isOver;
    for (bool passed : {isOver, Passes(time.startDuration, time.startTime)}) {
      if (!passed) continue;
      news.Add("big-bet-update");
      news.Add("event-hud");
    }
  }
  // The answer tells when the stake comes round again.
  if (isAnyOver && Network::IsConnected()) Network::Send("us", "BBI");
}

void RemoveFromPlayer(UserData& player, const wire::Text& bundle, const wire::Text& event) {
  if (auto* events = player.activeSpecialEvents.Get(bundle)) std::erase(*events, event);
}

void CountSpecialEvents(UserData& player) {
  auto& configs = The<ConfigManager>();
  auto* config = configs.GetSpecialEventConfig();
  if (!config) return;
  News news;
  std::vector<std::string> ended;
  for (auto& [id, event] : config->events) {
    if (!event) continue;
    // The overload with seconds leaves the dates in place. RemoveEnded in config_manager.cpp reads
    // endTime again.
    if (Passes(event->startTimeDuration, YRTime::SecondsUntil(event->startTime))) {
      news.Add("special-event-start");
      news.Add("hud-update");
    }
    if (!Passes(event->endTimeDuration, YRTime::SecondsUntil(event->endTime))) continue;
    RemoveFromPlayer(player, event->bundleID, id);
    // Erasing from the map inside this loop would disturb the walk, so the ids are copied and
    // removed afterwards. The news goes out later still, on return, when the config no longer
    // holds these events.
    ended.push_back(id);
    news.Add("special-event-config-update", id);
    news.Add("hud-update");
  }
  for (const std::string& id : ended) configs.RemoveSpecialEvent(id);
  if (!ended.empty()) The<UserManager>().Renew();
}

void CountKillChest(UserData& player) {
  float& left = player.killChestAutoTimeLeft;
  // While kcFixEnabled is off, the time stands still.
  if (!player.kcFixEnabled || !Passes(left, Later(left))) return;
  if (player.chestData.ChestKillMeter < player.chestData.ChestKillMaxCap) {
    YRPlayerPrefs::SetBool(Prefs::KCTimeActive, false);
  } else {
    Raise("open-final-alert");
  }
  // Set on the manager and not through player, which a hearer of the alert may have ended.
  The<UserManager>().isKillChestInfoModalOpen = true;
}

}  // namespace

void UserManager::OnLateUpdate() {
  for (auto count :
       {CountDailyBonus, CountTournamentStart, CountTournamentEnd, CountBoosterAndAds, CountVault,
        CountLbEvents, CountJoinedEvent, CountBigBets, CountSpecialEvents, CountKillChest}) {
    // Whoever hears of the one may end the login before the next.
    if (userData) count(*userData);
  }
}

}  // namespace game
