#pragma once

#include <deque>
#include <string>

#include "engine/binding.h"
#include "engine/image.h"
#include "engine/label.h"
#include "engine/tween.h"
#include "table/table.h"

namespace game {

// Leads through the first game: a host says what to do, and a hand shows where. Players who are
// faster or slower than the hints lose none of them.
class TutorialScene : public TableScene {
 public:
  Table& GetTable() override;
  void Leave();

  void OnCreated() override;
  void OnStart() override;
  void OnUpdate() override;

 private:
  enum class Place { kBelow, kBeside };

  // What the rules say: the value of a roll, "0" after the last one, nothing for a move.
  void ShowInfoText(const std::string& cue);
  void ShowNextHint();
  void ShowRollHint();
  void ShowHint(const std::string& text, Place place);
  // Whether the dice can be tapped; all else waits meanwhile.
  void DisableDiceClick(bool disabled);
  void Complete();

  Ref<Object> infoBanner, diceShield, pointerObject, host;
  Ref<Image> imgDarkBg;
  Ref<Label> infoText;

  std::deque<int> pendingDices_;  // values that still wait for their hint
  bool isComplete_ = false;
  Tween talk_;

 public:
  static constexpr auto scene =
      Scene(Needs<&TutorialScene::infoBanner>, Needs<&TutorialScene::diceShield>,
            Needs<&TutorialScene::pointerObject>, Needs<&TutorialScene::host>,
            Needs<&TutorialScene::imgDarkBg>, Needs<&TutorialScene::infoText>,
            Tap<&TutorialScene::Leave>);
};

}  // namespace game
