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

 protected:
  Ref<Label> timerInfo, timerText;
  Ref<Object> timer;

 private:
  void GetBigBetInfo();

 public:
  static constexpr auto scene = Scene(Needs<&BigBetTile::timerInfo>, Needs<&BigBetTile::timerText>,
                                      Needs<&BigBetTile::timer>, Tap<&BigBetTile::OnClickBtn>);
};

// The same at the side of the home page, where there is room for the time only.
class BigBetLobby : public BigBetTile {
 public:
  void OnEnabled() override { Initialize(false); }
  void OnUpdate() override;

  static constexpr auto scene = Scene(Extends<BigBetTile>);
};

}  // namespace game
