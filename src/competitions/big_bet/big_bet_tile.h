#pragma once

#include "engine/label.h"
#include "lobby/events_part.h"

namespace game {

using namespace engine;

// The big bet on the events page: when it opens or ends.
class BigBetTile : public EventsPart {
 public:
  void Initialize(bool forceFetch) override;
  void OnClickBtn();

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
