/*
 * Turns the effects of one step in the game into short text for a test to compare. Begin takes a
 * snapshot of the player's fields and clears the logs. While the step runs, OnEvent writes down
 * each event with its payload. Finish takes a second snapshot and returns the events, the sent
 * codes, the changed fields and the waiting lists. Both snapshots spell their values through the
 * Show overloads, so two values with the same spelling count as unchanged.
 */
#include "tests/support/game/answers.h"

#include <cmath>
#include <concepts>

#include "foundation/yr_time.h"
#include "wire/economy/dice_value.h"
#include "wire/social/club_chat.h"
#include "wire/social/club_directory.h"

namespace game {
namespace {

// A dash stands for nothing in all overloads that can be empty. Pass a std::string and not a
// literal: a const char* would convert to bool and print "on".
std::string Show(const std::string& text) { return text.empty() ? "-" : text; }
// Not a template, so it wins over the integral overload below, which would print 1 or 0.
std::string Show(bool on) { return on ? "on" : "off"; }
std::string Show(std::integral auto number) { return std::to_string(number); }
template <class Enum>
requires std::is_enum_v<Enum> std::string Show(Enum value) {
  return std::to_string(static_cast<int>(value));
}
// Cuts off the fraction, so 12.9 gives "12", and a change from 1.2 to 1.8 does not show.
std::string Show(float number) { return std::to_string(static_cast<int64_t>(number)); }
template <class T>
std::string Show(const std::vector<T>& list) {
  std::string text;
  // The separator depends on the text so far, which puts spaces between items and none in front:
  // 3, 5 and 8 give "3 5 8".
  for (const T& item : list) text += (text.empty() ? "" : " ") + Show(item);
  return text.empty() ? "-" : text;
}
// Seconds from now.
std::string Show(const wire::DateTime& date) {
  // A default date means that none is set. Rounding absorbs the moments that pass while the test
  // runs: 299.98 seconds still print as 300.
  return date == wire::DateTime() ? "-" : std::to_string(std::lround(YRTime::SecondsUntil(date)));
}
// Copies of each face, and "!" once it was collected.
std::string Show(const wire::OrderedMap<wire::Text, int64_t>& dices) {
  std::string text;
  for (const auto& [id, packed] : dices) {
    wire::DiceValue value(packed);
    text += (text.empty() ? "" : " ") + id + ":";
    // Writes the copies for faces 1 to 6 in that order. A collected dice "oak" with two copies of
    // face 3 gives "oak:002000!".
    for (int face = 1; face <= 6; ++face) text += std::to_string(value.Copies(face));
    if (value.IsCollected()) text += "!";
  }
  return text.empty() ? "-" : text;
}
std::string Show(const wire::OrderedMap<wire::Text, wire::Text>& map) {
  std::string text;
  for (const auto& [key, value] : map) text += (text.empty() ? "" : " ") + key + "=" + value;
  return text.empty() ? "-" : text;
}

// The fold writes one entry for each listed member, under the name from wire::MemberName. Records
// added to the same map must not share a member name, or the later one overwrites the earlier.
template <auto... Members, class Record>
void Add(std::map<std::string, std::string>& fields, const Record& record) {
  ((fields[std::string(wire::MemberName<Members>())] = Show(record.*Members)), ...);
}

// --- What events carry ---

std::string Size(const auto* list) { return list ? std::to_string(list->size()) : "none"; }

// Prints the payload if it is of type Data and returns true once text is filled. The brackets make
// even an empty payload count as filled, as "()", which ends the chain of calls in Payload.
template <class Data, class Print>
bool Try(const EventData* data, std::string& text, Print print) {
  if (auto* payload = PayloadOf<Data>(data)) text = "(" + print(*payload) + ")";
  return !text.empty();
}

// Tries one type after another, and || stops at the first that fits. Null data, or a type that is
// not in the chain, gives an empty text, so the event appears by its name alone. A new payload
// type needs its own Try here to be seen in results.
std::string Payload(const EventData* data) {
  std::string text;
  auto s = [](auto value) { return Show(value); };
  if (!data) return text;
  Try<EventDataStr>(data, text, [](auto& d) { return d.value; }) ||
      Try<EventDataInt>(data, text, [&](auto& d) { return s(d.value); }) ||
      Try<EventChestData>(data, text,
                          [&](auto& d) { return Size(d.chestRewards) + " " + s(d.errorCode); }) ||
      Try<EventDataSpin>(data, text, [&](auto& d) { return s(d.errorCode) + " " + s(d.index); }) ||
      Try<EventDataMagicRollAck>(data, text,
                                 [&](auto& d) { return s(d.errCode) + " " + s(d.rewType); }) ||
      Try<EventDataCSAAck>(
          data, text,
          [&](auto& d) { return s(d.errorCode) + " " + s(d.quantity) + " " + s(d.type); }) ||
      Try<EventDataUseDice>(data, text,
                            [&](auto& d) { return s(d.errorCode) + " " + Show(d.diceID); }) ||
      Try<EventSendDiceAckData>(data, text, [&](auto& d) { return s(d.errorCode); }) ||
      Try<EventDataCollectDice>(data, text,
                                [&](auto& d) {
                                  return s(d.errorCode) + " " + Show(d.diceID) + " " + s(d.reward) +
                                         " " + s(d.clubPoints);
                                }) ||
      Try<EventDataCraftDice>(data, text,
                              [&](auto& d) {
                                return s(d.errorCode) + " " + Show(d.baseDiceID) + " " +
                                       Show(d.craftDiceID) + " " + s(d.gems) + " " + s(d.coins) +
                                       " " + s(d.clubPoints);
                              }) ||
      Try<EventDataDiceComplete>(
          data, text,
          [&](auto& d) {
            return Show(d.completedDiceIds) + " " +
                   (d.unlockedDiceIds.IsNull() ? "none" : Show(d.unlockedDiceIds)) + " " +
                   s(d.clubPoints);
          }) ||
      Try<EventDataCurrency>(
          data, text, [&](auto& d) { return s(static_cast<int>(d.type)) + " " + s(d.count); }) ||
      Try<EventDataLbJoin>(data, text,
                           [&](auto& d) {
                             return s(d.errorCode) + " " + Show(d.eventId) + " " + Size(d.members);
                           }) ||
      Try<EventDataLbHistory>(data, text,
                              [&](auto& d) { return s(d.errorCode) + " " + Size(d.members); }) ||
      Try<EventDataReferral>(data, text,
                             [&](auto& d) { return s(d.errorCode) + " " + s(d.rewardBonus); }) ||
      Try<EventClubDonationReceive>(data, text,
                                    [&](auto& d) { return d.donorName + " " + s(d.amt); }) ||
      Try<EventSendClubListData>(data, text, [&](auto& d) { return Size(d.list); }) ||
      Try<EventSendMemberListData>(data, text, [&](auto& d) { return Size(d.list); }) ||
      Try<EventClubData>(data, text, [&](auto& d) { return d.data->clubCode; }) ||
      Try<EventSendChatMessage>(data, text, [&](auto& d) { return d.msg->name; });
  return text;
}

}  // namespace

void AnswersTest::OnEvent(std::string_view event, const EventData* data) {
  // Written before the base class handles the event, so events that this handling raises in turn
  // come after it. Two events read like "First(5), Second".
  events_ += (events_.empty() ? "" : ", ") + std::string(event) + Payload(data);
  LoggedIn::OnEvent(event, data);
}

AnswersTest::Fields AnswersTest::Describe() {
  Fields fields;
  const UserData* player = users.userData.get();
  // Without user data the snapshot is empty, and Finish then shows each field that exists on the
  // other side as coming from or going to "-".
  if (!player) return fields;
  Add<&UserData::gold, &UserData::gems, &UserData::xp, &UserData::xpMul, &UserData::xpBoostTime,
      &UserData::xpReward, &UserData::adNum, &UserData::adRewardTimeLeft, &UserData::vaultCoins,
      &UserData::oldKillBoosterLeft, &UserData::newKillBoosterLeft, &UserData::oldGoalBoosterLeft,
      &UserData::newGoalBoosterLeft, &UserData::showWeeklyBooster, &UserData::shovels,
      &UserData::pickaxes, &UserData::miners, &UserData::lastGemFillCountUpdate,
      &UserData::diceSettings, &UserData::myDices, &UserData::activeDice, &UserData::craftDices,
      &UserData::specialDices, &UserData::readyBasicDices, &UserData::readyCraftDices,
      &UserData::readySpecialDices, &UserData::eligibleForDiceRewardTutorial,
      &UserData::magicChestCount, &UserData::cardsCount, &UserData::dailyBonusTime,
      &UserData::nextBonusTime, &UserData::killChestAutoTimeLeft, &UserData::spins,
      &UserData::magicRolls, &UserData::magicRolledVal, &UserData::purchasedThisSession,
      &UserData::installClaimed, &UserData::lbEventId, &UserData::lbEventStreak,
      &UserData::lbEventStreakLost, &UserData::lbRefreshTimer, &UserData::newLbEventPts,
      &UserData::leagueEnabled, &UserData::lobbyChatMutedUsers,
      &UserData::lobbyChatNotificationDisabled>(fields, *player);
  Add<&wire::ChestData::ChestKillMeter, &wire::ChestData::ChestGoalMeter>(fields,
                                                                          player->chestData);
  Add<&wire::GemIslandData::fillCount>(fields, player->gemIslandData);
  // Club fields are left out while there is no club. Joining one shows as "clubCode ->X" and
  // leaving it as "clubCode X>-", given a code X.
  if (player->clubData) {
    Add<&wire::UserClubData::clubCode, &wire::UserClubData::clubPoints,
        &wire::UserClubData::donations, &wire::UserClubData::ClubName, &wire::UserClubData::BadgeID,
        &wire::UserClubData::designation, &wire::UserClubData::clubLeague>(fields,
                                                                           *player->clubData);
  }
  if (player->lbEventInfo && player->lbEventInfo->time) {
    Add<&wire::LbTime::playTime, &wire::LbTime::maxTime>(fields, *player->lbEventInfo->time);
  }
  // Each special event is one field under its own id, with six values between slashes. A change in
  // one of them therefore prints all six, before and after.
  for (const auto& [id, event] : player->specialEventData) {
    fields[id] = Show(event->primaryAmmo) + "/" + Show(event->secondaryAmmo) + "/" +
                 Show(event->points) + "/" + Show(event->rewardsToCollect) + "/" +
                 Show(event->paidRewardsToCollect) + "/" + Show(event->rpPurchased);
  }
  return fields;
}

void AnswersTest::Begin() {
  // Finish compares with this snapshot, so Begin has to come before the step under test, and again
  // before the next one.
  before_ = Describe();
  events_.clear();
  sent.clear();
  WaitlistManager::Instance()->Reload();
  ModalManager::Instance()->Reload();
}

Outcome AnswersTest::Finish() {
  gaveUp = false;
  // Each error sets gaveUp. One that starts with "answer " is an outcome that the test may expect,
  // while others also fail the test on the spot, without ending it.
  for (const std::string& error : game.TakeErrors()) {
    gaveUp = true;
    if (!error.starts_with("answer ")) ADD_FAILURE() << error;
  }
  Outcome outcome{.events = events_, .sent = SentCodes()};
  Fields now = Describe();
  // Adds fields that are new since Begin, so that the loop over before_ meets them too. Existing
  // entries keep their old values, as try_emplace does not overwrite.
  for (const auto& [name, value] : now) before_.try_emplace(name, "-");
  for (const auto& [name, value] : before_) {
    // A field that has vanished reads as "-", like an empty one, so going from empty to absent is
    // no change.
    std::string current = now.contains(name) ? now[name] : "-";
    if (current == value) continue;
    // Gold going from 100 to 150 reads "gold 100>150". The changes follow the order of the map and
    // not the order in which they happened.
    outcome.player += (outcome.player.empty() ? "" : ", ") + name + " " + value + ">" + current;
  }
  // Runs through the list types by number, up to and including KillChestFinalAlert. A type added
  // after that one would not be reported until this bound moves.
  for (int type = 0; type <= static_cast<int>(WaitlistType::KillChestFinalAlert); ++type) {
    for (int i = 0; i < Waiting(static_cast<WaitlistType>(type)); ++i) {
      // The number of the type is written once for each waiting entry: two of type 3 and one of
      // type 7 give "3 3 7".
      outcome.queued += (outcome.queued.empty() ? "" : " ") + std::to_string(type);
    }
  }
  return outcome;
}

}  // namespace game
