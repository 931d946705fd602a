/*
 * Turns the server's two quests and the player's level into rows for the screen. OnCreated reads
 * the catalogue into allQuests_, and GetQuestData joins an entry of it with the progress in
 * questData; the level quest is worked out from the player's experience instead. Counting and the
 * choice of chest pictures go through GetQuestData too, so they agree with the rows. OnLateUpdate
 * runs the clock of the two quests and renews the user at its end.
 */
#include "economy/quest_manager.h"

#include <algorithm>

#include "account/config_manager.h"
#include "account/countdown.h"
#include "account/user_manager.h"
#include "engine/characters.h"
#include "engine/resources.h"
#include "foundation/event_manager.h"
#include "foundation/locale_manager.h"
#include "foundation/number_formatter.h"
#include "foundation/singleton_steps.h"
#include "wire/economy/pending_reward.h"
#include "wire/json.h"

namespace game {

template class Singleton<QuestManager>;

namespace {

// The catalogue speaks two languages. The others have a text for each kind of quest, which its id
// begins with: "duel_win_3".
std::string Describe(const wire::Quest& quest) {
  auto& texts = The<LocaleManager>();
  if (texts.GetCurrLang() == Lang::Arabic) return quest.arDescription;
  if (texts.GetCurrLang() == Lang::English) return quest.enDescription;
  // "duel_win_3" loses its last part and becomes "QUEST_DUEL_WIN"; the number comes from the quest
  // itself, as VAL.
  std::string tag = "QUEST_" + characters::Upper(quest.id.substr(0, quest.id.rfind('_')));
  std::string text =
      texts.GetLocaleString(tag, "VAL", NumberFormatter::WithThousands(quest.reqCpunt));
  // Getting the tag itself back counts as having no text, and then the English one stands in.
  return text == tag ? std::string(quest.enDescription) : text;
}

}  // namespace

int QuestScrollData::ChestPicture() const {
  constexpr int kPictures[] = {3, 4, 9};
  // Chests 1 to 3 give picture 3, 4 to 6 give 4, and 7 to 9 give 9. The clamp keeps numbers
  // outside that range within the table.
  return kPictures[std::clamp((chestReward - 1) / 3, 0, 2)];
}

void QuestManager::OnCreated() {
  Singleton::OnCreated();
  wire::QuestConfig catalogue;
  auto text = resources::Read("Config/quests");
  if (text) wire::FromJson(*text, catalogue);
  for (const wire::Quest& quest : catalogue.quests) allQuests_[quest.id] = quest;
}

void QuestManager::OnLateUpdate() {
  // At 0 the method stops here, so Renew runs once for each countdown and not at every frame.
  if (!questData || questData->timeLeft <= 0) return;
  questData->timeLeft = std::max(0.0f, questData->timeLeft - CountdownStep());
  if (questData->timeLeft == 0) The<UserManager>().Renew();
}

void QuestManager::UpdateQuestData(int index, int newProgress) {
  if (questData && Item(index)) Item(index)->progress = newProgress;
}

std::optional<QuestScrollData> QuestManager::GetQuestData(int index) const {
  if (index == kLevelQuest) return GetLevelQuestData();
  if (!questData) return {};
  const auto& item = index == 1 ? questData->quest1 : questData->quest2;
  if (!item) return {};
  // A collected quest has neither id nor texts, and its flag keeps IsFinished false although
  // progress and req are both 0.
  if (item->collected) return QuestScrollData{.collected = true};
  auto quest = allQuests_.find(item->id);
  if (quest == allQuests_.end()) return {};
  const wire::Quest& known = quest->second;
  return QuestScrollData{.id = known.id,
                         .name = known.name,
                         .description = Describe(known),
                         .req = known.reqCpunt,
                         .progress = item->progress,
                         .chestReward = known.chestRewardId};
}

std::optional<QuestScrollData> QuestManager::GetLevelQuestData() const {
  const UserData* user = The<UserManager>().GetUser();
  if (!user) return {};
  auto& configs = The<ConfigManager>();
  // The level follows xpReward and not xp, so a level already reached stays as a quest until
  // xpReward moves on.
  int level = configs.GetLevelForXp(user->xpReward);
  int max = configs.GetMaxXpForLevel(level);
  int left = max - user->xpReward;
  std::string sign = configs.GetSignForLevel(level + 1);
  auto& texts = The<LocaleManager>();
  std::string text =
      texts.GetLocaleReplace("XP_QUEST", "XP_COUNT", NumberFormatter::WithThousands(left), "LVL",
                             std::to_string(level + 1));
  // The chests go round by level: level 1 gives 3, level 2 gives 1, level 3 gives 2, and level 4
  // gives 3 again.
  int chest = (level - 1) % 3;
  // With xpReward 200 and a maximum of 500, req is 300. An xp of 350 shows 150; from 500 on
  // progress equals req, and the quest is finished.
  return QuestScrollData{.id = "lvl",
                         .name = texts.GetLocaleString("BECOME", "SIGN", sign),
                         .description = LocaleManager::GetLocaleReplace(text, "RANK", sign),
                         .req = left,
                         .progress = user->xp < max ? user->xp - user->xpReward : left,
                         .chestReward = chest <= 0 ? chest + 3 : chest};
}

int QuestManager::GetCollectableCount() const {
  int count = 0;
  for (int index : {kLevelQuest, 0, 1}) {
    auto quest = GetQuestData(index);
    count += quest && quest->IsFinished();
  }
  return count;
}

int QuestManager::GetChestPicture(std::string_view questId) const {
  for (int index : {kLevelQuest, 0, 1}) {
    // A collected quest comes back without its id, so the picture must be asked for before
    // OnQuestReward marks the quest.
    auto quest = GetQuestData(index);
    if (quest && quest->id == questId) return quest->ChestPicture();
  }
  return 0;
}

void QuestManager::OnQuestReward(const wire::QuestReward& reward) {
  if (questData) {
    for (auto* quest : {&questData->quest1, &questData->quest2}) {
      // Either quest may be null, and a reward for the level quest matches neither; the event
      // below is raised all the same.
      if (!*quest || (*quest)->id != reward.questId) continue;
      (*quest)->collected = true;
      break;
    }
  }
  Raise("quest-reward");
}

}  // namespace game
