#pragma once

#include "engine/binding.h"
#include "engine/image.h"

namespace wire {
struct Badge;
}

namespace game {

using namespace engine;

// Draws the badge of a club from its layers.
class SetBadge : public Component {
 public:
  // An unknown id changes nothing.
  void SetBadgeIconByID(int badgeID);
  void SetBadgeIcon(const wire::Badge& badge);

 private:
  Ref<Image> base, border, flag, icon;

 public:
  static constexpr auto scene = Scene(Needs<&SetBadge::base>, Needs<&SetBadge::border>,
                                      Needs<&SetBadge::flag>, Needs<&SetBadge::icon>);
};

}  // namespace game
