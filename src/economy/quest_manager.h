#pragma once

#include "foundation/singleton.h"
#include "wire/account/player_progress.h"

namespace wire {
struct QuestReward;
}  // namespace wire

namespace game {

// The player's quests.
class QuestManager : public Singleton<QuestManager> {
 public:
  wire::Box<wire::QuestData> questData;  // null before a login

  void SetQuestData(const wire::Box<wire::QuestData>& data) { questData = data; }
  // Its goods are credited already.
  void OnQuestReward(const wire::QuestReward& reward);
  void Reload() { questData = nullptr; }
  // Finished quests whose chest waits. None, as long as nothing here knows their goals.
  int GetCollectableCount() const { return 0; }
};

}  // namespace game
