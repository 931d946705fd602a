#pragma once

#include "foundation/widgets/count_handler.h"

namespace game {

// A badge that begins with the number of friends online.
class OnlineCountHandler : public CountHandler {
 public:
  void OnCreated() override;

  static constexpr auto scene = Scene(Extends<CountHandler>);
};

}  // namespace game
