#pragma once

#include <string>

#include "engine/binding.h"
#include "engine/image.h"

namespace wire {
struct Badge;
}

namespace game {

using namespace engine;

// Draws the badge of a club from its layers. The server can know more badges than the game has
// pictures for; those are downloaded.
class SetBadge : public Component {
 public:
  // An unknown id changes nothing.
  void SetBadgeIconByID(int badgeID);
  void SetBadgeIcon(const wire::Badge& badge);

 private:
  // A picture, and the name of the one that was asked for last.
  struct Layer {
    Ref<Image> SetBadge::*image;
    std::string SetBadge::*name;
  };
  void SetImage(const std::string& name, Layer layer);

  Ref<Image> base, border, flag, icon;
  std::string flagName_, iconName_;

 public:
  static constexpr auto scene = Scene(Needs<&SetBadge::base>, Needs<&SetBadge::border>,
                                      Needs<&SetBadge::flag>, Needs<&SetBadge::icon>);
};

}  // namespace game
