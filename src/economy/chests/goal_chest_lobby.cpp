/*
 * Shows new goal tokens flying into their chest and opens it on a tap. The flight starts on the
 * event "open-goal-chest", which KillChestLobby raises once its own tokens have landed or when it
 * has none, so the kills go first. After a chest was opened without an error, the stock is shown
 * again.
 */
#include "economy/chests/goal_chest_lobby.h"

#include "account/user_data.h"
#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "foundation/event_payloads.h"
#include "lobby/popups.h"
#include "net/modals.h"

namespace game {
namespace {

const Components<GoalChestLobby> components;

}  // namespace

GoalChestLobby::GoalChestLobby()
    : TokenChest({.meter = &wire::ChestData::ChestGoalMeter,
                  .cap = &wire::ChestData::ChestGoalMaxCap,
                  .fresh = &UserData::newGoals,
                  .multiplier = &UserData::goalBoosterMul,
                  .boostsBefore = &UserData::oldGoalBoosterLeft,
                  .boostsLeft = &UserData::newGoalBoosterLeft,
                  .type = wire::ChestType::GoalChest,
                  .neededTag = "GOALS_REQUIRED",
                  .neededWord = "GOAL_COUNT"}) {}

void GoalChestLobby::OnCreated() {
  TokenChest::OnCreated();
  ListenWhileShown("open-goal-chest", this, &GoalChestLobby::ShowAnimation);
}

void GoalChestLobby::ShowAnimation() {
  ShowStock();
  if (!HasFresh()) return;
  auto fly = [self = Ref<GoalChestLobby>(*this)] {
    // The popup's turn may come late: by then the chest may be gone or hidden, or an earlier entry
    // may have used up the new tokens.
    if (self && self->IsRunning() && self->HasFresh()) self->FlyTokens();
  };
  ShowInLobby(WaitlistType::Token, fly, Priority::HIGH);
}

void GoalChestLobby::OnClickOpenChest() {
  Click();
  if (!modals::CanShowNetworkError(true)) OpenOrExplain();
}

void GoalChestLobby::OnOpenChest(const EventChestData& answer) {
  if (answer.errorCode != 0) return;
  ShowAnimation();
  CountWaiting();
}

}  // namespace game
