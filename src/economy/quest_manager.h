#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "foundation/singleton.h"
#include "wire/account/documents.h"
#include "wire/account/player_progress.h"

namespace wire {
struct QuestReward;
}  // namespace wire

namespace game {

// One quest as a row shows it.
struct QuestScrollData {
  std::string id, name, description;
  int req = 0;
  int progress = 0;
  int chestReward = 0;  // from 1
  bool collected = false;

  bool IsFinished() const { return !collected && progress >= req; }
  // The number of its chest's picture. Three chests each look alike.
  int ChestPicture() const;
};

// The player's quests: the next level, and two that the server chooses and changes from time to
// time.
class QuestManager : public Singleton<QuestManager> {
 public:
  static constexpr int kLevelQuest = -1;  // the others are 1 and 0

  wire::Box<wire::QuestData> questData;  // null before a login

  void SetQuestData(const wire::Box<wire::QuestData>& data) { questData = data; }
  // After a game.
  void UpdateQuestData(int index, int newProgress);
  // None for a quest that the catalogue does not know.
  std::optional<QuestScrollData> GetQuestData(int index) const;
  // Finished quests whose chest waits.
  int GetCollectableCount() const;
  // The number of its chest's picture; 0 for an unknown quest.
  int GetChestPicture(std::string_view questId) const;
  // Until the two are changed.
  float GetTimeLeft() const { return questData ? questData->timeLeft : 0; }
  // Its goods are credited already.
  void OnQuestReward(const wire::QuestReward& reward);
  void Reload() { questData = nullptr; }

  // What the quest screen showed last, so that its bars grow from there.
  std::map<int, QuestScrollData> lastQuestScrollData;

  void OnCreated() override;
  void OnLateUpdate() override;

 private:
  std::optional<QuestScrollData> GetLevelQuestData() const;
  wire::Box<wire::QuestItem>& Item(int index) {
    return index == 1 ? questData->quest1 : questData->quest2;
  }

  std::map<std::string, wire::Quest> allQuests_;
};

}  // namespace game
