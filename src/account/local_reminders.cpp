/*
 * Plans the notifications that the phone shows later, each with a delay in seconds from now.
 * UserManager::CheckLocalNotifications reads the player and the event lists, and a RemindOf
 * function for each subject works out the delay. All of them end in Remind, which drops delays
 * that are not in the future. With notifications switched off, everything planned is cancelled
 * instead.
 */
#include "account/config_manager.h"
#include "account/user_manager.h"
#include "engine/phone.h"
#include "engine/phone/device_facts.h"
#include "foundation/locale_manager.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "foundation/yr_time.h"
#include "services/local_notification.h"
#include "wire/competitions/big_bet.h"

// What the phone tells the player while the game is not in front.
namespace game {
namespace {

// Each number identifies one reminder. Missed days use the day itself, 2 to 8, so a new reminder
// must stay clear of that range.
constexpr int kCardReady = 1;
constexpr int kFirstMissedDay = 2;
constexpr int kLastMissedDay = 8;
constexpr int kTournamentStarts = 10;
constexpr int kGemsFull = 11;
constexpr int kLbEventStarts = 12;
constexpr int kLbEventEnds = 13;
constexpr int kBigBetStarts = 14;

// Before something starts, and before it ends.
constexpr double kHeadStart = 900;
constexpr double kLastCall = 1800;

std::string ProductName() { return ThePhone().device->AppName(); }

void Remind(int id, const std::string& message, double seconds) {
  // Callers subtract their head start without checking the result. An event that begins in 600
  // seconds gives 600 - 900 = -300 and gets no reminder.
  if (seconds <= 0) return;
  The<LocalNotification>().SendNotification(id, ProductName(), message, seconds, Color());
}

std::string ModeText(wire::GameMode mode) {
  if (mode == wire::GameMode::OneVsOne) return Localized("REMIND_TWO");
  // Other modes add no words, so the message begins with what follows.
  return mode == wire::GameMode::FourPlayer ? Localized("REMIND_FOUR") : "";
}

std::string WinText(wire::WinType type) {
  switch (type) {
    case wire::WinType::Win:
      return Localized("REMIND_WIN");
    case wire::WinType::Kill:
      return Localized("REMIND_KILL");
    case wire::WinType::Goal:
      return Localized("REMIND_GOAL");
    default:
      return "";
  }
}

void RemindOfMissedDays() {
  std::string message = Localized("BEAT_CHALLENGERS", "XYZ", ProductName());
  for (int day = kFirstMissedDay; day <= kLastMissedDay; ++day) {
    // One reminder for each day, counted from this call: number 2 comes after two days, number 8
    // after eight.
    Remind(day, message, static_cast<double>(day * YRTime::ONE_DAY));
  }
}

void RemindOfTournament(const UserData& player) {
  if (player.tournInterval <= 0) return;
  double seconds = player.tournStartTimeLeft - kHeadStart;
  // The head start of this tournament has passed, so the time is moved on to a later one. With 300
  // seconds to the start, an interval of 86400 and 7200 to the end, it is -600 + 93600 = 93000
  // seconds.
  if (seconds < 0) seconds += player.tournInterval + player.tournEndTimeLeft;
  Remind(kTournamentStarts, Localized("TOURN_START_NOTIF"), seconds);
}

void RemindOfGems(const wire::GemIslandData& island) {
  if (island.fillRate <= 0) return;
  // Kept as a double so that the division below keeps its fraction. With a cap of 100, a count of
  // 40 and a rate of 2 a minute, 60 / 2 * 60 gives 1800 seconds. A full island gives 0, which
  // Remind drops.
  double missing = island.maxGemMiningCap - island.fillCount;
  Remind(kGemsFull, Localized("GEM_BUCKET_FULL"), missing / island.fillRate * 60);
}

// Only the next one that has not begun.
void RemindOfLbEvent(const ConfigManager::SortedLbEvents& events) {
  for (const auto& [id, event] : events) {
    if (!event->time || event->time->startDuration <= 0) continue;
    // The return ends the search at the first event that has not begun, even if Remind finds its
    // delay too short.
    return Remind(
        kLbEventStarts,
        ModeText(event->gameMode) + WinText(event->winType) + Localized("LBE_NOTIF_START"),
        event->time->startDuration - kHeadStart);
  }
}

void RemindOfBigBet(const ConfigManager::BigBets& rooms) {
  for (const auto& room : rooms) {
    // Rooms without data or times are skipped, as are those that have started.
    if (!room || !room->time || room->time->startDuration <= 0) continue;
    return Remind(kBigBetStarts, ModeText(room->gameMode) + Localized("BB_NOTIF_START"),
                  room->time->startDuration - kHeadStart);
  }
}

void RemindOfJoinedEvent(const UserData& player) {
  // Without a joined event, or without its times, there is nothing to count down. A remaining 5400
  // seconds gives a reminder after 3600.
  if (!player.lbEventInfo || !player.lbEventInfo->time) return;
  Remind(kLbEventEnds, Localized("LBE_NOTIF_END"),
         player.lbEventInfo->time->playDuration - kLastCall);
}

}  // namespace

void UserManager::CheckLocalNotifications() {
  auto& configs = The<ConfigManager>();
  if (!userData) return;
  // On unless the player has turned it off. The settings dialog calls this method right after
  // changing the switch, so this branch also removes what was planned earlier.
  if (!YRPlayerPrefs::GetBool(Prefs::Notification, true)) {
    return The<LocalNotification>().CancelAllNotification();
  }
  Remind(kCardReady, Localized("PICK_CARD_NOTIF"), userData->dailyBonusTime);
  RemindOfMissedDays();
  RemindOfTournament(*userData);
  RemindOfGems(userData->gemIslandData);
  // Players below the required experience hear nothing of these events; exactly the required
  // amount is enough.
  if (userData->xp >= userData->lbEventMinXp) {
    RemindOfLbEvent(configs.GetSortedLbEvent());
    RemindOfJoinedEvent(*userData);
  }
  if (userData->xp >= userData->bigBetMinXp) RemindOfBigBet(configs.GetBigBetConfig());
}

}  // namespace game
