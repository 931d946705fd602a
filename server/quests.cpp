#include "server/quests.h"

#include <algorithm>
#include <functional>
#include <utility>

#include "server/built_in.h"
#include "server/chance.h"
#include "server/chests.h"
#include "server/dices.h"
#include "server/levels.h"
#include "server/session.h"
#include "wire/account/documents.h"
#include "wire/economy/pending_reward.h"

namespace server {
namespace {

using wire::GameCurrencyType;

const wire::List<wire::Quest>& Catalogue() {
  static const auto quests = BuiltIn<wire::QuestConfig>("Config/quests").quests;
  return quests;
}

const wire::Quest* Find(const wire::Text& id) {
  auto found = std::ranges::find(Catalogue(), id, &wire::Quest::id);
  return found == Catalogue().end() ? nullptr : &*found;
}

bool IsDue(const wire::Box<wire::QuestItem>& item) {
  const wire::Quest* quest = item ? Find(item->id) : nullptr;
  return quest && !item->collected && item->progress >= quest->reqCpunt;
}

// One that takes no more than eight games, of which half are won, or one that needs more days.
wire::QuestItem AnyQuest(bool isEasy) {
  constexpr int kBestEasyChest = 2;
  std::vector<wire::Text> ids;
  for (const wire::Quest& quest : Catalogue()) {
    if ((quest.chestRewardId <= kBestEasyChest) == isEasy) ids.push_back(quest.id);
  }
  return {.id = ids.at(Chance().Int(0, static_cast<int>(ids.size())))};
}

// The player may have seen the one of a chest that counts as lost.
wire::ChestRewardData NextFace(Player& player) {
  if (player.lostFaces.empty()) return AnyDiceFace(player.user);
  wire::ChestRewardData face = player.lostFaces.back();
  player.lostFaces.pop_back();
  return face;
}

// The more difficult it was, the more there is. It is due again if the client never hears of it.
void Pay(Session& session, wire::QuestReward reward, int chest, std::function<void()> makeDue) {
  Player& me = session.Me();
  int coins = 200 * chest, gems = chest;
  wire::ChestRewardData face = NextFace(me);
  reward.chestRewards = {wire::ChestRewardData{.type = GameCurrencyType::Gold, .count = coins},
                         wire::ChestRewardData{.type = GameCurrencyType::Gem, .count = gems}, face};
  for (const auto& each : reward.chestRewards) Give(me.user, *each);
  session.Send("us", "QR", reward);
  session.IfLost([&me, coins, gems, face, makeDue] {
    if (me.user.coins < coins || me.user.gems < gems) return;
    if (!TakeFaceBack(me.user, face.diceId, face.faceId)) return;
    me.lostFaces.push_back(face);
    me.user.coins -= coins;
    me.user.gems -= gems;
    makeDue();
  });
}

}  // namespace

void RenewQuests(const Clock& clock, Player& player) {
  constexpr int kWeek = 7 * 24 * 60 * 60;
  wire::UserPayload& user = player.user;
  bool isFirst = player.questsUntil == 0;
  // What is done is paid first.
  bool isDue = user.questData && (IsDue(user.questData->quest1) || IsDue(user.questData->quest2));
  if (clock.SecondsUntil(player.questsUntil) == 0 && !isDue) {
    player.questsUntil = clock.UnixSeconds() + kDailyPause;
    wire::QuestData& quests = user.questData.Make();
    // A new player brings two easy ones along.
    if (isFirst) player.longQuestUntil = clock.UnixSeconds() + kWeek;
    if (!isFirst || !quests.quest1) quests.quest1 = AnyQuest(true);
    bool isDone = !quests.quest2 || quests.quest2->collected;
    if (isDone || clock.SecondsUntil(player.longQuestUntil) == 0) {
      quests.quest2 = AnyQuest(false);
      player.longQuestUntil = clock.UnixSeconds() + kWeek;
    }
  }
  // Clients ask again when it is over.
  int64_t left = std::max<int64_t>(clock.SecondsUntil(player.questsUntil), 1);
  user.questData->timeLeft = static_cast<float>(left);
}

void RewardQuests(Session& session) {
  Player& me = session.Me();
  wire::UserPayload& user = me.user;
  if (user.questData) {
    for (auto* item : {&user.questData->quest1, &user.questData->quest2}) {
      if (!IsDue(*item)) continue;
      wire::QuestItem due = **item;
      (*item)->collected = true;
      // If this gets lost, the quest is due again, also when another one has taken its place.
      Pay(session, {.questId = due.id}, Find(due.id)->chestRewardId,
          [&me, item, due, until = me.questsUntil] {
            *item = due;
            me.questsUntil = until;
          });
    }
  }
  int level = LevelAt(user.xp), start = LevelStart(level);
  if (start <= user.xpReward) return;
  // With a booster, a game can pass several levels.
  int passed = level - LevelAt(std::exchange(user.xpReward, start));
  // Later levels may stay paid.
  Pay(session, {.questId = "lvl", .xpReward = start, .xp = user.xp}, 2 * passed,
      [&user, passed] { user.xpReward = LevelStart(LevelAt(user.xpReward) - passed); });
}

}  // namespace server
