#pragma once

#include "engine/binding.h"
#include "engine/image.h"

namespace wire {
struct Badge;
}

namespace game {

// Draws the badge of a club from its layers.
class SetBadge : public engine::Component {
 public:
  // An unknown id changes nothing.
  void SetBadgeIconByID(int badgeID);
  void SetBadgeIcon(const wire::Badge& badge);

 private:
  engine::Ref<engine::Image> base, border, flag, icon;

 public:
  static constexpr auto scene =
      engine::Scene(engine::Needs<&SetBadge::base>, engine::Needs<&SetBadge::border>,
                    engine::Needs<&SetBadge::flag>, engine::Needs<&SetBadge::icon>);
};

}  // namespace game
