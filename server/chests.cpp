/*
 * Fills and opens chests and pays for watched ads. A handler first checks and uses up what
 * entitles the player to a reward, such as a full meter, an offered film or the number of the next
 * ad, and then gives the reward and reports it. FillChest both draws a chest's contents and books
 * them through Give, so its callers only pass the list on. Requests that can't be met are mostly
 * answered with error code 1 and no reward.
 */
#include "server/chests.h"

#include "engine/settings.h"
#include "server/built_in.h"
#include "server/chance.h"
#include "server/dices.h"
#include "server/handlers.h"
#include "server/server.h"
#include "wire/economy/ad_reward.h"
#include "wire/economy/chest.h"

// Chests, and the rewards for watched ads.
namespace server {
namespace {

using wire::GameCurrencyType;
using Rewards = wire::List<wire::Box<wire::ChestRewardData>>;

constexpr int kAdWindow = 12 * 60 * 60;

// A tool for the gem islands.
wire::ChestRewardData AnyTool() {
  constexpr GameCurrencyType kTools[] = {GameCurrencyType::Shovel, GameCurrencyType::Pickaxe,
                                         GameCurrencyType::Miner};
  // The upper bound of Int is excluded: 0 to 2 picks one of the three tools, and the count is 1 or
  // 2.
  return {.type = kTools[Chance().Int(0, 3)], .count = Chance().Int(1, 3)};
}

// Of what lies there already, there is only more.
void Put(Rewards& rewards, const wire::ChestRewardData& added) {
  // The same means type, die and face alike, so two draws of one face become a single entry with
  // both counts.
  for (auto& reward : rewards) {
    if (reward->type != added.type || reward->diceId != added.diceId ||
        reward->faceId != added.faceId) {
      continue;
    }
    reward->count += added.count;
    return;
  }
  rewards.push_back(added);
}

// --- Opening them ---

// Takes one full chest off a meter. False when it is not full.
bool TakeFull(int32_t& meter, int32_t full) {
  // What lies above a full chest stays on the meter: 25 of 10 leaves 15. A limit of 0 must be
  // refused, because OpenAllKillChests would otherwise take nothing off forever.
  if (full <= 0 || meter < full) return false;
  meter -= full;
  return true;
}

// Where there are films, some chests offer one for more.
void OfferFilm(Player& player, Rewards& rewards) {
  static const bool hasFilms = !engine::settings::Get("ads_rewarded_unit").empty();
  // Offers a film when a draw from 0, 1 and 2 gives 0.
  if (!hasFilms || Chance().Int(0, 3) != 0) return;
  rewards.push_back(wire::ChestRewardData{.type = GameCurrencyType::ChestAd, .count = 1});
  // Set to 1 and not counted up, so offers that nobody used don't pile up.
  player.chestAds = 1;
}

// Answers in either case. The meters are copied last, so the client sees them after the chest was
// taken off and counted.
void Open(Session& session, bool isFull) {
  wire::UserPayload& user = session.Me().user;
  wire::OpenChestReward reward{.errorCode = isFull ? 0 : 1};
  if (isFull) {
    ++user.chestData.Make().ChestOpenCount;
    reward.chestRewardData = FillChest(user);
    OfferFilm(session.Me(), reward.chestRewardData);
  }
  reward.chestData = user.chestData;
  session.Send("us", "OC", reward);
}

void OpenChest(Session& session, const wire::OpenChestMessage& message) {
  // A message without a payload gets no answer at all.
  if (!message.Payload) return;
  wire::ChestData& meters = session.Me().user.chestData.Make();
  // What is in the others was told when they were won.
  bool isFull = message.Payload->type == wire::ChestType::KillChest &&
                TakeFull(meters.ChestKillMeter, meters.ChestKillMaxCap);
  Open(session, isFull);
  if (isFull) CompleteFirstDice(session);
}

void OpenGoalChest(Session& session) {
  wire::ChestData& meters = session.Me().user.chestData.Make();
  Open(session, TakeFull(meters.ChestGoalMeter, meters.ChestGoalMaxCap));
}

void OpenAllKillChests(Session& session) {
  wire::UserPayload& user = session.Me().user;
  wire::ChestData& meters = user.chestData.Make();
  auto rewards = Rewards::Empty();
  // With 25 on the meter and 10 for a chest, this opens two and leaves 5. Their contents are added
  // up into one list, and no films are offered here.
  while (TakeFull(meters.ChestKillMeter, meters.ChestKillMaxCap)) {
    ++meters.ChestOpenCount;
    for (auto& reward : FillChest(user)) Put(rewards, *reward);
  }
  session.Send(
      "us", "OAKC",
      wire::OpenAllKillChests{
          .chestRewardData = rewards, .chestData = meters, .errorCode = rewards.empty() ? 1 : 0});
}

// --- Ads ---

// Once for each film that a chest has offered.
void RewardChestAd(Session& session, wire::ChestType) {
  Player& me = session.Me();
  // Checks the offer and uses it up in one step, so a repeated message finds 0 and gets the error.
  wire::ChestAdRewardAck ack{.errorCode = std::exchange(me.chestAds, 0) > 0 ? 0 : 1};
  if (ack.errorCode == 0) ack.rewardData = FillChest(me.user);
  session.Send("us", "CARA", ack);
}

// Each film pays once.
void RewardAd(Session& session, const wire::GetAdReward& wanted) {
  static const auto ladder = BuiltIn<wire::AdRewardConfig>("Config/ad_reward_config").elements;
  wire::UserPayload& user = session.Me().user;
  // Has to come first, as it may set adNum back to 0, which the check below relies on.
  RenewAds(session.server.clock, session.Me());
  wire::AdRewardAck ack{.adNumber = user.adNum, .errorCode = 1};
  // Only the next ad in line pays. With adNum at 2, a message for 2 pays the third step and moves
  // on to 3, so the same message again is refused. After the last step nothing is paid until the
  // window is renewed.
  if (wanted.adNumber == user.adNum && user.adNum < std::ssize(ladder)) {
    const auto& reward = ladder[wanted.adNumber];
    bool isChest = reward->type == GameCurrencyType::Chest;
    if (isChest) {
      // FillChest has already given its contents to the user, so Give is for the other kinds
      // alone.
      ack.chestRewardData = FillChest(user);
    } else {
      Give(user, {.type = reward->type, .count = reward->value});
    }
    ack.adReward = reward;
    ack.errorCode = 0;
    ++ack.adNumber;
  }
  // ack.adNumber began as adNum and went up only if the ad was paid, so a refusal changes nothing
  // here.
  user.adNum = ack.adNumber;
  ack.timeLeft = static_cast<int32_t>(user.adRewardTimeLeft);
  session.Send("us", "ARA", ack);
}

// Once for each lost game.
void RewardGameEndAd(Session& session) {
  Player& me = session.Me();
  // The amount is cleared as it is read, so a second message pays 0. Only a real payment is
  // counted in recoveries.
  int coins = std::exchange(me.recovery, 0);
  me.user.coins += coins;
  if (coins > 0) me.recoveries.Count(session.server.clock.Now());
  session.Send("us", "GEARA", wire::GameEndAdRewardAck{.value = coins, .type = "coins"});
}

const Handlers chests = {
    {"us", "OC", Decoded<OpenChest>},           {"us", "OGC", Decoded<OpenGoalChest>},
    {"us", "OAKC", Decoded<OpenAllKillChests>}, {"us", "CAR", Decoded<RewardChestAd>},
    {"us", "GAR", Decoded<RewardAd>},           {"us", "GGEAR", Decoded<RewardGameEndAd>},
};

}  // namespace

void RenewAds(const Clock& clock, Player& player) {
  int64_t now = clock.UnixSeconds();
  // The next window starts with the first call after the old one has ended, not at a fixed hour.
  // Right after that the time left is 43200 seconds.
  if (now >= player.adsUntil) {
    player.adsUntil = now + kAdWindow;
    player.user.adNum = 0;
  }
  player.user.adRewardTimeLeft = static_cast<float>(player.adsUntil - now);
}

Rewards FillChest(wire::UserPayload& user) {
  // Draws 50 to 500 gold in steps of 50, 1 to 5 gems, three dice faces and a tool. Equal faces are
  // merged, so the list can be shorter than the number of draws.
  auto& chance = Chance();
  Rewards rewards{
      wire::ChestRewardData{.type = GameCurrencyType::Gold, .count = 50 * chance.Int(1, 11)},
      wire::ChestRewardData{.type = GameCurrencyType::Gem, .count = chance.Int(1, 6)}};
  for (int i = 0; i < 3; ++i) Put(rewards, AnyDiceFace(user));
  Put(rewards, AnyTool());
  // Comes after the merging, so each entry is given once with its full count.
  for (const auto& reward : rewards) Give(user, *reward);
  return rewards;
}

// Adds a reward to the balance that its type belongs to. Types without a line here, such as
// ChestAd, change nothing, and club points are dropped when the user has no club.
void Give(wire::UserPayload& user, const wire::ChestRewardData& reward) {
  if (reward.type == GameCurrencyType::Gold) user.coins += reward.count;
  if (reward.type == GameCurrencyType::Gem) user.gems += reward.count;
  if (reward.type == GameCurrencyType::Miner) user.miners += reward.count;
  if (reward.type == GameCurrencyType::Shovel) user.shovels += reward.count;
  if (reward.type == GameCurrencyType::Pickaxe) user.pickaxes += reward.count;
  if (reward.type == GameCurrencyType::ClubPoints && user.userClubData)
    user.userClubData->clubPoints += reward.count;
  if (reward.type == GameCurrencyType::SpecialEventPrimaryAmmo)
    user.specialEventData[reward.specialEventId].Make().primaryAmmo += reward.count;
  if (reward.type != GameCurrencyType::ItemDice) return;
  GiveFaces(user, reward.diceId, reward.faceId, reward.count);
}

}  // namespace server
