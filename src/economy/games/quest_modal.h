/*
 * Declares a quest's row and the window that lists the rows. A row gets its data handed in and
 * asks for nothing itself; the window fetches it and also keeps the countdown.
 */
#pragma once

#include <string>
#include <vector>

#include "economy/quest_manager.h"
#include "engine/image.h"
#include "foundation/base_modal.h"

namespace game {

// A quest: how far it has come, and the chest that it brings.
class QuestScrollItem : public Component {
 public:
  // Its bar grows from what it showed before.
  void UpdateQuest(const QuestScrollData& data, const QuestScrollData* before, bool countsXp);

 private:
  // Shows exactly one of the two views.
  void ToggleCollect(bool isFinished);

  // Two choices, one inside the other: waitMode once the quest is collected, else activeMode, and
  // there finished or unfinished.
  Ref<Object> activeMode, waitMode, finished, unfinished;
  Ref<Label> questName, description, progressCount, finishedName, finishedText;
  Ref<Image> filler, chest, finishedChest;

 public:
  static constexpr auto scene =
      Scene(Needs<&QuestScrollItem::activeMode>, Needs<&QuestScrollItem::waitMode>,
            Needs<&QuestScrollItem::finished>, Needs<&QuestScrollItem::unfinished>,
            Needs<&QuestScrollItem::questName>, Needs<&QuestScrollItem::description>,
            Needs<&QuestScrollItem::progressCount>, Needs<&QuestScrollItem::finishedName>,
            Needs<&QuestScrollItem::finishedText>, Needs<&QuestScrollItem::filler>,
            Needs<&QuestScrollItem::chest>, Needs<&QuestScrollItem::finishedChest>);
};

// The three quests.
class QuestModal : public BaseModal {
 public:
  // Also the handler of the events, so it must bear being called again while the window is open.
  void Initialize();

  void OnCreated() override;
  void OnUpdate() override;

 private:
  std::vector<Ref<QuestScrollItem>> scrollItems;
  Ref<Label> timer;
  // The seconds that the timer last showed, so that equal frames are skipped.
  int shown_ = -1;

 public:
  static constexpr auto scene =
      Scene(Extends<BaseModal>, Needs<&QuestModal::scrollItems>, Needs<&QuestModal::timer>);
};

}  // namespace game
