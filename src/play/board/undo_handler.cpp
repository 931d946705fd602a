/*
 * Runs the timed window in which a roll can be taken back. EnableForTime opens it, OnUpdate drains
 * the timer picture, and the window closes through UndoTimeOver, whether it runs out, is pressed
 * or is stopped. The rules hear Undo(true) for a paid undo and Undo(false) when the roll stands.
 * The caption and its fading depend on both the player's saved switch and hasUndos_.
 */
#include "play/board/undo_handler.h"

#include "account/user_manager.h"
#include "economy/modals.h"
#include "economy/store_type.h"
#include "engine/tween.h"
#include "engine/world.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "rules/game_engine.h"
#include "table/table.h"

namespace game {
namespace {

const Components<UndoHandler> components;

bool IsSwitchedOn() { return YRPlayerPrefs::GetBool(Prefs::UndoActive, true); }

}  // namespace

Table& UndoHandler::GetTable() const { return TableOf(*this); }

void UndoHandler::OnCreated() {
  ListenWhileShown("update-undo-text", this, &UndoHandler::ShowCaption);
  // Set without notice, so that showing the saved choice does not count as the player's own
  // toggle.
  undoSwitch->SetWithoutNotice(IsSwitchedOn());
  tooltipWrapper->SetActive(false);
  costContainer->SetActive(false);
  timerImage->Owner().SetActive(false);
  ToggleUndoState(IsSwitchedOn());
}

void UndoHandler::OnEnabled() { ShowCaption(); }

void UndoHandler::ShowCaption() {
  // A table without game data yet counts as having no free undo.
  bool free = GetTable().gameData && GetTable().gameData->freeUndoAvailable;
  bool on = IsSwitchedOn() && hasUndos_;
  undoText->SetTag(!on ? "OFF" : free ? "FREE_UNDO" : "UNDO");
}

void UndoHandler::ToggleUndoState(bool active) {
  if (!active) timerImage->Owner().SetActive(false);
  ShowCaption();
  Fade(*undoText, active ? 1 : 0.5f, 0.1f);
}

void UndoHandler::SetUndoLeft(int count) {
  // Stored before ToggleUndoState, whose caption reads it.
  hasUndos_ = count > 0;
  if (hasUndos_) {
    undoLeft->SetTag("UNDO_LEFT", {{"COUNT", std::to_string(count)}});
  } else {
    undoLeft->SetTag("UNDO_USED");
  }
  ToggleUndoState(hasUndos_ && IsSwitchedOn());
}

void UndoHandler::EnableForTime(int cost, float timeLeft, float totalTime) {
  undoCharge_ = cost;
  if (cost) {
    undoCost->SetText(std::to_string(cost));
  } else {
    undoCost->SetTag("FREE");
  }
  costContainer->SetActive(true);
  timerImage->Owner().SetActive(true);
  timerImage->SetFillAmount(timeLeft / totalTime);
  tooltipWrapper->SetActive(false);
  timerDuration_ = totalTime;
  // A window can open partly used: 1.5 of 2 seconds left fills the picture to 0.75 and starts the
  // clock at 0.5.
  stateTime_ = totalTime - timeLeft;
  timerRunning_ = true;
}

void UndoHandler::OnUpdate() {
  if (!timerRunning_) return;
  stateTime_ += World::Current()->Delta();
  if (stateTime_ >= timerDuration_) return UndoTimeOver(true);
  timerImage->SetFillAmount(1 - stateTime_ / timerDuration_);
}

void UndoHandler::UndoTimeOver(bool commit) {
  // The window is cleared before the rules are called below, so one they open in answer is not
  // wiped out again.
  timerRunning_ = false;
  stateTime_ = 0;
  timerImage->Owner().SetActive(false);
  costContainer->SetActive(false);
  Raise("undo-ad-watch-update");
  ShowCaption();
  Table& table = GetTable();
  if (commit && table.gameState != rules::GameState::InActive) table.gameEngine->Undo(false);
}

void UndoHandler::OnUndoPressed() {
  Click();
  // Outside a window the button only shows or hides the tooltip.
  if (!timerRunning_) {
    tooltipWrapper->SetActive(!tooltipWrapper->IsActiveSelf());
    return;
  }
  // Closed first: the rules may open the next window.
  UndoTimeOver(false);
  // undoCharge_ outlives the closing, so the price can still be compared here.
  OnUndoConfirm();
}

void UndoHandler::OnUndoConfirm() {
  Table& table = GetTable();
  if (table.gameState == rules::GameState::InActive) return;
  // Having exactly the price is enough. With too few gems the roll is kept and the gem store
  // opens.
  if (CurrentUser().gems >= undoCharge_) {
    undoEffect->Play();
    PlaySound("undo");
    return table.gameEngine->Undo(true);
  }
  table.gameEngine->Undo(false);
  modals::OpenStoreModal(StoreType::Gem, -1, false);
}

void UndoHandler::OnUndoActiveToggle(bool on) {
  Click();
  // Saved first, because the caption reads the setting back.
  YRPlayerPrefs::SetBool(Prefs::UndoActive, on);
  ToggleUndoState(on && hasUndos_);
}

void UndoHandler::CloseTooltip() {
  Click();
  tooltipWrapper->SetActive(false);
}

}  // namespace game
