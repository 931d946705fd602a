/*
 * Shows the quests with their progress and lets a bar grow from the state that was last shown.
 * QuestModal asks the QuestManager for the quest of each row and hands it to the row together with
 * the remembered one, then remembers the new one. That memory lies in the manager, not in the
 * window. The countdown runs separately, in OnUpdate.
 */
#include "economy/games/quest_modal.h"

#include <algorithm>
#include <cmath>

#include "engine/component_type.h"
#include "foundation/event_manager.h"
#include "foundation/locale_manager.h"
#include "foundation/number_formatter.h"
#include "foundation/yr_time.h"

namespace game {
namespace {

const Components<QuestModal, QuestScrollItem> components;

constexpr float kBarSpeed = 300;  // a second
constexpr float kSlideIn = 0.5f;  // nobody would see it grow before

float ShareOf(const QuestScrollData& quest) {
  // Nothing required counts as done, which also avoids a division by zero. Progress beyond the
  // goal stays at 1.
  return quest.req <= 0 ? 1 : std::clamp(float(quest.progress) / float(quest.req), 0.0f, 1.0f);
}

}  // namespace

void QuestScrollItem::UpdateQuest(const QuestScrollData& data, const QuestScrollData* before,
                                  bool countsXp) {
  activeMode->SetActive(!data.collected);
  waitMode->SetActive(data.collected);
  if (data.collected) return;
  std::string picture = "Sprites/chests/chest_" + std::to_string(data.ChestPicture());
  // Both views are filled now, so that ToggleCollect can change between them later without the
  // data.
  for (auto& image : {chest, finishedChest}) image->SetSprite(picture);
  for (auto& label : {questName, finishedName}) label->SetText(data.name);
  for (auto& label : {description, finishedText}) label->SetText(data.description);
  progressCount->SetText(NumberFormatter::WithThousands(data.progress) + "/" +
                         NumberFormatter::WithThousands(data.req) + (countsXp ? " XP" : ""));
  // Only the same quest grows. A new one in this row starts at its own share at once.
  bool grows = before && before->id == data.id && before->progress != data.progress;
  filler->SetFillAmount(ShareOf(grows ? *before : data));
  // While the bar still grows the finished view waits for its end.
  ToggleCollect(!grows && data.IsFinished());
  if (!grows) return;
  // The way in units of the bar's width gives an even speed: from 0.25 to 0.75 on a bar 600 wide
  // is 300, so one second. Progress that fell gives 0 seconds, not a negative time.
  float way = (ShareOf(data) - ShareOf(*before)) * filler->Owner().Size().x;
  FillTo(*filler, ShareOf(data), std::max(way, 0.0f) / kBarSpeed)
      .SetEase(Ease::kLinear)
      .SetDelay(kSlideIn)
      .OnComplete([this, isFinished = data.IsFinished()] { ToggleCollect(isFinished); });
}

void QuestScrollItem::ToggleCollect(bool isFinished) {
  finished->SetActive(isFinished);
  unfinished->SetActive(!isFinished);
}

void QuestModal::OnCreated() {
  // Both events fill the rows again, and the bars go on from what was shown.
  ListenWhileShown("quest-reward", this, &QuestModal::Initialize);
  ListenWhileShown("user-get", this, &QuestModal::Initialize);
}

void QuestModal::Initialize() {
  auto& quests = The<QuestManager>();
  for (int row = 0; row < int(scrollItems.size()); ++row) {
    // The rows count from 0 and the quests from -1: row 0 shows quest -1.
    int index = row - 1;
    auto quest = quests.GetQuestData(index);
    scrollItems[row]->Owner().SetActive(quest.has_value());
    if (!quest) continue;
    auto last = quests.lastQuestScrollData.find(index);
    bool isKnown = last != quests.lastQuestScrollData.end();
    scrollItems[row]->UpdateQuest(*quest, isKnown ? &last->second : nullptr,
                                  index == QuestManager::kLevelQuest);
    // Only after the row was updated, since the pointer handed to it leads to this same entry.
    quests.lastQuestScrollData[index] = *quest;
  }
}

void QuestModal::OnUpdate() {
  int left = int(std::nearbyint(The<QuestManager>().GetTimeLeft()));
  // Runs each frame, but builds the text only when the whole second has changed.
  if (left == std::exchange(shown_, left)) return;
  if (left <= 0) return timer->SetTag("QUEST_REFRESH");
  timer->SetText(Localized("QUEST_UPDATE", "TIME", YRTime::FormatTime(left, 2, false)));
}

}  // namespace game
