#pragma once

#include "foundation/paged_help.h"

namespace game {

// How a tournament goes, in four pages.
class TournamentInfoModal : public PagedHelp {
 public:
  // Only where no tournament is on its way, it also leads to one.
  void Initialize(bool showStartBtn);
  void OnClickStartButton();

 private:
  Ref<Object> startBtn;

 public:
  static constexpr auto scene = Scene(Extends<PagedHelp>, Needs<&TournamentInfoModal::startBtn>,
                                      Tap<&TournamentInfoModal::OnClickStartButton>);
};

}  // namespace game
