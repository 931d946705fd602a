#pragma once

#include "engine/label.h"
#include "foundation/base_modal.h"

namespace game {

// Tells the player that a new level is reached.
class LevelupModal : public BaseModal {
 public:
  void Initialize(int levelReached);
  void OnOkBtn() { CloseModal(); }

  void HideDone() override;

 private:
  Ref<Label> signature;  // the level's title
  Ref<Label> level;

 public:
  static constexpr auto scene = Scene(Extends<BaseModal>, Needs<&LevelupModal::signature>,
                                      Needs<&LevelupModal::level>, Tap<&LevelupModal::OnOkBtn>);
};

}  // namespace game
