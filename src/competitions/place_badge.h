#pragma once

#include "engine/binding.h"
#include "engine/image.h"
#include "engine/label.h"

namespace game {

using namespace engine;

// A place of a leaderboard: a medal for the first three, and a number for all others.
class PlaceBadge : public Component {
 public:
  void Show(int place);

 private:
  Ref<Image> medal;
  Ref<Object> laurel;
  Ref<Label> rank;

 public:
  static constexpr auto scene =
      Scene(Needs<&PlaceBadge::medal>, Needs<&PlaceBadge::laurel>, Needs<&PlaceBadge::rank>);
};

}  // namespace game
