/*
 * Runs a recurring event in which players spend ammunition to gain points and collect rewards
 * along a track of levels. Joining hands out the first ammunition, shots raise the points, and
 * rewards are taken one at a time, with counters in the player's data. That data is stored under
 * an id made from the season number, so a new season begins a new entry, and JoinSpecialEvent
 * first pays what is still due from older ones. Shooting and collecting need an open event, while
 * joining and buying also work when it is merely announced.
 */
#include "server/special_events.h"

#include <algorithm>
#include <cmath>

#include "rules/special_event.h"
#include "server/chests.h"
#include "server/handlers.h"
#include "server/season.h"
#include "server/server.h"
#include "wire/competitions/special_event.h"

namespace server {
namespace {

using wire::GameCurrencyType;
using wire::SpecialEventUserData;

constexpr double kHour = 60 * 60;
constexpr double kPeriod = 96 * kHour;
// The first part of a period, in which the event is shown but shots are refused. It is divided by
// CompetitionSpeed: at speed 4 it lasts one hour.
constexpr double kAnnounced = 4 * kHour;
constexpr const char* kBundle = "baron";
constexpr int kFirstAmmo = 20, kFirstFire = 5;
constexpr int kPassAmmo = 30, kPassFire = 15;

struct Level {
  int64_t points;  // from the start
  wire::LevelReward free, paid;
};

// Must stay sorted by points, since TakeNext goes from the front and stops at the first level not
// reached. The players' counters are places in this list, so inserting or removing levels shifts
// what they get next.
const std::vector<Level>& Track() {
  using enum GameCurrencyType;
  static const std::vector<Level> track = {
      {60, {500, Gold}, {2'000, Gold}},       {160, {5, Gem}, {20, Gem}},
      {300, {2, Chest}, {5, Chest}},          {480, {3'600, Boost}, {5'000, Gold}},
      {700, {1'000, Gold}, {7'200, Boost}},   {960, {10, Gem}, {30, Gem}},
      {1'260, {3, Chest}, {6, Chest}},        {1'600, {2'500, Gold}, {10'000, Gold}},
      {1'980, {7'200, Boost}, {50, Gem}},     {2'400, {4, Chest}, {7, Chest}},
      {2'900, {5'000, Gold}, {25'000, Gold}}, {3'500, {40, Gem}, {1, ItemDice, "73"}}};
  return track;
}

wire::StoreOption Package(const char* id, const char* cost, int grant) {
  return {.currency = "USD", .cost = cost, .pkgId = id, .grant = grant};
}

const wire::StoreOption& Pass() {
  static const auto pass = Package("baron_pass_499usd", "4.99", kPassAmmo);
  return pass;
}

const wire::List<wire::StoreOption>& AmmoPacks() {
  static const wire::List<wire::StoreOption> packs = {Package("baron_ammo_199usd", "1.99", 20),
                                                      Package("baron_ammo_299usd", "2.99", 35),
                                                      Package("baron_ammo_499usd", "4.99", 70)};
  return packs;
}

wire::SpecialEventData Describe(const Season& season) {
  // Seconds until the event opens: one hour into the season at speed 1, 14,400 - 3,600 = 10,800.
  // Once it is open this is 0 or less, and max sends 0.
  double start = kAnnounced / CompetitionSpeed() - (season.now - season.start);
  wire::SpecialEventData event{.bundleID = kBundle,
                               .freeRewards = {},
                               .paidRewards = {},
                               .levelHP = {},
                               .primaryAmmoHP = 25,
                               .secondaryAmmoHP = 60,
                               .startTimeDuration = static_cast<float>(std::max(start, 0.0)),
                               .endTimeDuration = season.SecondsLeft(),
                               .rpPkgId = Pass(),
                               .ammoPkgIds = AmmoPacks(),
                               .showTeaser = true};
  for (const Level& level : Track()) {
    event.levelHP.push_back(level.points);
    event.freeRewards.push_back(level.free);
    event.paidRewards.push_back(level.paid);
  }
  return event;
}

// Stored progress has this id as its key, so its form must not change lightly; season 12 is
// "baron-12".
wire::Text IdOf(const Season& season) { return "baron-" + std::to_string(season.number); }

// The player's part in the open event; none when they mean another one.
SpecialEventUserData* Progress(Session& session, const wire::Text& id) {
  // OpenSpecialEvent gives an empty text while nothing is open, so an empty id is refused first;
  // otherwise it would match.
  if (id.empty() || id != OpenSpecialEvent(session.server.clock)) return nullptr;
  return &session.Me().user.specialEventData[id].Make();
}

void Describe(Session& session, const wire::List<wire::Text>& wanted) {
  Season season = SeasonAt(session.server.clock, kPeriod);
  wire::SpecialEvent answer{.events = {}, .version = SpecialEventVersion(session.server.clock)};
  for (const wire::Text& id : wanted) {
    if (id == IdOf(season)) answer.events[id] = Describe(season);
  }
  session.Send("us", "SEC", answer);
}

// --- Shots ---

void Shoot(Session& session, const wire::SpecialEventHit& shot) {
  SpecialEventUserData* progress = Progress(session, shot.eventID);
  bool isFire = shot.ammoType == 1;
  int32_t* ammo = !progress ? nullptr : isFire ? &progress->secondaryAmmo : &progress->primaryAmmo;
  bool isAimed = shot.angle >= 0 && shot.angle <= 360;
  // Checked before anything is spent, so a refused shot costs nothing and the count does not fall
  // below 0.
  if (!ammo || *ammo <= 0 || !isAimed) {
    return session.Send("us", "SEHA",
                        wire::SpecialEventHitAck{.errorCode = 1, .eventID = shot.eventID});
  }
  --*ammo;
  Season season = SeasonAt(session.server.clock, kPeriod);
  // The strength of a shot, 25 or 60, is read from the description that devices get, so both use
  // the same values.
  wire::SpecialEventData event = Describe(season);
  progress->points +=
      rules::DamageOf(shot.angle, isFire ? event.secondaryAmmoHP : event.primaryAmmoHP);
  session.Send("us", "SEHA",
               wire::SpecialEventHitAck{.points = progress->points,
                                        .primaryAmmoCount = progress->primaryAmmo,
                                        .secondaryAmmoCount = progress->secondaryAmmo,
                                        .eventID = shot.eventID});
}

// --- Rewards ---

wire::SpecialReward GiveReward(const Clock& clock, Player& player,
                               const wire::LevelReward& reward) {
  wire::UserPayload& user = player.user;
  wire::SpecialReward given;
  switch (reward.type) {
    case GameCurrencyType::Gold:
      // Assignment groups from the right, so one amount goes into the answer and onto the balance:
      // 500 gold sets given.coins to 500 and adds 500 to the coins.
      user.coins += given.coins = reward.count;
      break;
    case GameCurrencyType::Gem:
      user.gems += given.gems = static_cast<int32_t>(reward.count);
      break;
    case GameCurrencyType::Boost:
      given.booster = reward.count;
      player.Boost(clock, reward.count);
      break;
    case GameCurrencyType::Chest:
      given.chestRewards = FillChest(user);
      break;
    case GameCurrencyType::ItemDice:
      given.diceID = reward.id;
      // All events give the same dice.
      if (!std::ranges::count(user.specialDices, reward.id)) user.specialDices.push_back(reward.id);
      break;
    default:
      break;
  }
  return given;
}

// The next one of a track that the player has reached and not taken; none when there is none.
const wire::LevelReward* TakeNext(SpecialEventUserData& progress, bool isPaid) {
  if (isPaid && !progress.rpPurchased) return nullptr;
  // Whatever the names suggest, these count the rewards already taken, which is also the index of
  // the next level.
  int32_t& taken = isPaid ? progress.paidRewardsToCollect : progress.rewardsToCollect;
  // With 300 points and one reward taken, this call gives the level at 160 and the next call the
  // one at 300; then 480 is out of reach. The bound is tested first, since past the last level
  // there is nothing to index.
  if (taken >= std::ssize(Track()) || progress.points < Track()[taken].points) return nullptr;
  const Level& level = Track()[taken++];
  return isPaid ? &level.paid : &level.free;
}

void Collect(Session& session, const wire::SpecialEventReward& wanted) {
  SpecialEventUserData* progress = Progress(session, wanted.eventID);
  wire::SpecialEventRewardAck ack{.eventID = wanted.eventID, .errorCode = 1};
  bool isPaid = wanted.rewardType == 1;
  if (const auto* reward = progress ? TakeNext(*progress, isPaid) : nullptr) {
    (isPaid ? ack.paidReward : ack.freeReward) =
        GiveReward(session.server.clock, session.Me(), *reward);
    ack.errorCode = 0;
  }
  // Filled in after a refusal as well, and after TakeNext, so that the device gets the counters as
  // they stand now.
  if (progress) {
    ack.rewardsToCollect = progress->rewardsToCollect;
    ack.paidRewardsToCollect = progress->paidRewardsToCollect;
    ack.rpPurchased = progress->rpPurchased;
  }
  session.Send("us", "SERA", ack);
}

// Describe has two overloads, so the cast picks the one that answers a session.
const Handlers specialEvents = {
    {"us", "GSEC",
     Decoded<static_cast<void (*)(Session&, const wire::List<wire::Text>&)>(Describe)>},
    {"us", "SEH", Decoded<Shoot>},
    {"us", "SER", Decoded<Collect>},
};

}  // namespace

void JoinSpecialEvent(const Clock& clock, Player& player) {
  wire::UserPayload& user = player.user;
  wire::Text id = PresentSpecialEvent(clock);
  user.specialEventLayout = 1;
  // Stores the present event and hands back what was there. If both are equal the player has
  // joined already and must not get the first ammunition again, so SellEventPackage can call this
  // at each sale.
  auto heardOf = std::exchange(user.activeSpecialEvents, {{kBundle, {id}}});
  if (heardOf == user.activeSpecialEvents) return;
  // Has to run before the map is replaced below, which drops the old progress. TakeNext raises a
  // counter with each reward, so the inner loop comes to an end.
  for (auto& [over, progress] : user.specialEventData) {
    for (bool isPaid : {false, true}) {
      while (const auto* reward = TakeNext(progress.Make(), isPaid)) {
        GiveReward(clock, player, *reward);
      }
    }
  }
  // Games may have brought ammunition for it already.
  SpecialEventUserData own = user.specialEventData[id].Make();
  own.primaryAmmo += kFirstAmmo;
  own.secondaryAmmo += kFirstFire;
  user.specialEventData = {{id, own}};
}

int32_t SpecialEventVersion(const Clock& clock) {
  return static_cast<int32_t>(clock.UnixSeconds());
}

wire::Text PresentSpecialEvent(const Clock& clock) { return IdOf(SeasonAt(clock, kPeriod)); }

wire::Text OpenSpecialEvent(const Clock& clock) {
  Season season = SeasonAt(clock, kPeriod);
  bool isOpen = season.now - season.start >= kAnnounced / CompetitionSpeed();
  return isOpen ? IdOf(season) : wire::Text();
}

bool SellEventPackage(const Clock& clock, Player& player, wire::CompletePurchaseAck& ack) {
  wire::Text id = PresentSpecialEvent(clock);
  auto pack = std::ranges::find(AmmoPacks(), ack.pkgId, &wire::StoreOption::pkgId);
  bool isPass = ack.pkgId == Pass().pkgId;
  if (!isPass && pack == AmmoPacks().end()) return false;
  // It may have been paid for the event before.
  JoinSpecialEvent(clock, player);
  // Taken after JoinSpecialEvent, which may replace the whole map and would leave an earlier
  // reference dangling.
  SpecialEventUserData& progress = player.user.specialEventData[id].Make();
  int ammo = isPass ? kPassAmmo : static_cast<int>(pack->grant);
  // A pack holds its number of both kinds: 35 means 35 primary and 35 secondary. The pass brings
  // 30 and 15.
  int fire = isPass ? kPassFire : ammo;
  progress.primaryAmmo += ammo;
  progress.secondaryAmmo += fire;
  // Or-ed in, so that buying ammunition later does not take the pass away.
  progress.rpPurchased |= isPass;
  if (isPass) {
    ack.specialEventRPPurchaseAck = wire::SpecialEventRPPurchaseAck{true, ammo, fire, id};
  } else {
    ack.specialEventAmmoPurchaseAck = wire::SpecialEventAmmoPurchaseAck{ammo, fire, id};
  }
  return true;
}

}  // namespace server
