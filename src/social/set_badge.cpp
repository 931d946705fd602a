/*
 * Draws a club badge from a coloured base, an optional border and two named pictures. Each picture
 * is looked for among the game's own sprites first and then in a downloaded bundle, whose answer
 * can come after the badge has changed again.
 */
#include "social/set_badge.h"

#include "account/config_manager.h"
#include "engine/bundle.h"
#include "engine/component_type.h"
#include "engine/resources.h"
#include "engine/values.h"
#include "foundation/asset_manager.h"
#include "wire/social/club_config.h"

namespace game {
namespace {

const Components<SetBadge> components;

}  // namespace

void SetBadge::SetBadgeIconByID(int badgeID) {
  const wire::ClubBadgeConfig& config = The<ConfigManager>().GetClubBadgeConfig();
  // The search goes on after a match, so an id found in both lists ends up as the badge from
  // iconBadges.
  for (const auto* badges : {&config.flagBadges, &config.iconBadges}) {
    for (const auto& badge : *badges) {
      if (badge && badge->badgeID == badgeID) SetBadgeIcon(*badge);
    }
  }
}

void SetBadge::SetBadgeIcon(const wire::Badge& badge) {
  Color color;
  if (ReadValue(badge.baseColor, color)) {
    base->SetColor(color);
    base->Owner().SetActive(true);
  }
  border->Owner().SetActive(!badge.border.empty());
  SetImage(badge.flagName, {&SetBadge::flag, &SetBadge::flagName_});
  SetImage(badge.iconName, {&SetBadge::icon, &SetBadge::iconName_});
}

void SetBadge::SetImage(const std::string& name, Layer layer) {
  // Stored before any search, so that late answers can be told apart. If lion is asked for and
  // then bear, the answer for lion finds bear here and draws nothing.
  this->*layer.name = name;
  auto show = [this, name, layer](const Sprite& picture) {
    // Meanwhile another one may be wanted.
    if (this->*layer.name != name) return;
    Image& image = *(this->*layer.image);
    image.Owner().SetActive(bool(picture));
    if (picture) image.SetSprite(picture);
  };
  // A refused name is neither joined to a path nor looked for in the bundle; its layer is just
  // hidden.
  bool isName = resources::IsSafeName(name);
  Sprite own = isName ? FindSprite("Sprites/ClubBadges/" + name) : Sprite();
  // Runs even without a picture: that hides the previous one while the download is under way.
  show(own);
  if (own || !isName) return;
  The<AssetManager>().GetClubBadges(
      {*this, [name, show](const AssetManager::BundlePointer& bundle) {
         show(bundle ? bundle->FindSprite(name) : Sprite());
       }});
}

}  // namespace game
