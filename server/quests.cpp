#include "server/quests.h"

#include <algorithm>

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

constexpr int kDay = 24 * 60 * 60;

const wire::List<wire::Quest>& Catalogue() {
  static const auto quests = BuiltIn<wire::QuestConfig>("Config/quests").quests;
  return quests;
}

const wire::Quest* Find(const wire::Text& id) {
  auto found = std::ranges::find(Catalogue(), id, &wire::Quest::id);
  return found == Catalogue().end() ? nullptr : &*found;
}

// The more difficult it was, the more there is.
void Pay(Session& session, wire::QuestReward reward, int chest) {
  const wire::ChestRewardData goods[] = {{.type = GameCurrencyType::Gold, .count = 200 * chest},
                                         {.type = GameCurrencyType::Gem, .count = chest},
                                         AnyDiceFace(session.Me().user)};
  for (const auto& each : goods) {
    Give(session.Me().user, each);
    reward.chestRewards.push_back(each);
  }
  session.Send("us", "QR", reward);
}

}  // namespace

void RenewQuests(const Clock& clock, Player& player) {
  wire::UserPayload& user = player.user;
  int64_t now = clock.UnixSeconds();
  if (now >= player.questsUntil) {
    bool isFirst = player.questsUntil == 0;
    player.questsUntil = now + kDay;
    int count = static_cast<int>(Catalogue().size());
    int one = Chance().Int(0, count), other = (one + Chance().Int(1, count)) % count;
    // A new player brings two easy ones along.
    if (!isFirst || !user.questData) {
      user.questData = wire::QuestData{.quest1 = wire::QuestItem{.id = Catalogue()[one].id},
                                       .quest2 = wire::QuestItem{.id = Catalogue()[other].id}};
    }
  }
  user.questData->timeLeft = static_cast<float>(player.questsUntil - now);
}

void RewardQuests(Session& session) {
  wire::UserPayload& user = session.Me().user;
  if (user.questData) {
    for (auto* item : {&user.questData->quest1, &user.questData->quest2}) {
      const wire::Quest* quest = *item ? Find((*item)->id) : nullptr;
      if (!quest || (*item)->collected || (*item)->progress < quest->reqCpunt) continue;
      (*item)->collected = true;
      Pay(session, {.questId = quest->id}, quest->chestRewardId);
    }
  }
  int start = LevelStart(LevelAt(user.xp));
  if (start <= user.xpReward) return;
  user.xpReward = start;
  Pay(session, {.questId = "lvl", .xpReward = start, .xp = user.xp}, 2);
}

}  // namespace server
