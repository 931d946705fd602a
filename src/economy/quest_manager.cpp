#include "economy/quest_manager.h"

#include "foundation/event_manager.h"
#include "wire/economy/pending_reward.h"

namespace game {

void QuestManager::OnQuestReward(const wire::QuestReward& reward) {
  if (questData) {
    for (auto* quest : {&questData->quest1, &questData->quest2}) {
      if (!*quest || (*quest)->id != reward.questId) continue;
      (*quest)->collected = true;
      break;
    }
  }
  Raise("quest-reward");
}

}  // namespace game
