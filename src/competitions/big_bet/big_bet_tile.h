#pragma once

#include "competitions/events_part.h"
#include "engine/label.h"

namespace game {

using namespace engine;

// The big bet on the events page, and small on the home page: when it opens or ends.
class BigBetTile : public EventsPart {
 public:
  void Initialize(bool forceFetch) override;
  void OnClickBtn();

  void OnEnabled() override { Initialize(false); }
  void OnUpdate() override;

 private:
  void GetBigBetInfo();

  Ref<Label> timerInfo, timerText;
  Ref<Object> timer;

 public:
  static constexpr auto scene = Scene(Needs<&BigBetTile::timerInfo>, Needs<&BigBetTile::timerText>,
                                      Needs<&BigBetTile::timer>, Tap<&BigBetTile::OnClickBtn>);
};

}  // namespace game
