#pragma once

#include <string_view>

#include "engine/binding.h"
#include "engine/image.h"
#include "engine/label.h"
#include "engine/particles.h"
#include "engine/toggle.h"

namespace game {

using namespace engine;

class Table;

// Offers to take the last roll back: for a short while after each roll the button shows its price.
// Whatever ends that window tells the rules, unless the table ends it.
class UndoHandler : public Component {
 public:
  // Opens the window, `timeLeft` of `totalTime` seconds.
  void EnableForTime(int cost, float timeLeft, float totalTime);
  // Closes it without a decision.
  void Stop() { UndoTimeOver(false); }
  bool IsActive() const { return timerRunning_; }
  void SetUndoLeft(int count);

  void OnUndoPressed();
  void OnUndoActiveToggle(bool on);
  void CloseTooltip();

  void OnCreated() override;
  void OnEnabled() override;
  void OnUpdate() override;

 private:
  Table& GetTable() const;
  void OnUndoConfirm();
  // `commit` keeps the roll.
  void UndoTimeOver(bool commit);
  void ToggleUndoState(bool active);
  void ShowCaption();

  Ref<Label> undoText, undoCost, undoLeft;
  Ref<Object> costContainer, tooltipWrapper;
  Ref<Image> timerImage;
  Ref<Toggle> undoSwitch;
  Ref<Particles> undoEffect;
  int undoCharge_ = 0;
  bool timerRunning_ = false;
  float timerDuration_ = 2;
  float stateTime_ = 0;
  bool hasUndos_ = true;

 public:
  static constexpr auto scene = Scene(
      Needs<&UndoHandler::undoText>, Needs<&UndoHandler::undoCost>, Needs<&UndoHandler::undoLeft>,
      Needs<&UndoHandler::costContainer>, Needs<&UndoHandler::tooltipWrapper>,
      Needs<&UndoHandler::timerImage>, Needs<&UndoHandler::undoSwitch>,
      Needs<&UndoHandler::undoEffect>, Tap<&UndoHandler::OnUndoPressed>,
      Tap<&UndoHandler::OnUndoActiveToggle>, Tap<&UndoHandler::CloseTooltip>);
};

}  // namespace game
