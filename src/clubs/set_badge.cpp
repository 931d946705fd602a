/*
 * Draws a club badge by looking up its id in the badge config and setting the base, border, flag
 * and icon images to match.
 */
#include "clubs/set_badge.h"

#include "engine/component_type.h"
#include "engine/resources.h"
#include "engine/values.h"
#include "wire/json.h"
#include "wire/social/club_config.h"

namespace game {
namespace {

const Components<SetBadge> components;

void ShowLayer(Image& layer, const std::string& name) {
  // Hiding the layer matters when a badge is drawn over an earlier one, whose flag or icon would
  // otherwise remain.
  layer.Owner().SetActive(!name.empty());
  if (!name.empty()) layer.SetSprite("Sprites/ClubBadges/" + name);
}

const wire::ClubBadgeConfig& Badges() {
  // Read on the first call and kept for the rest of the run, so references into it stay valid.
  static const wire::ClubBadgeConfig config = [] {
    wire::ClubBadgeConfig read;
    wire::FromJson(resources::Read("Config/club_badges").value_or(""), read);
    return read;
  }();
  return config;
}

}  // namespace

void SetBadge::SetBadgeIconByID(int badgeID) {
  for (const auto* badges : {&Badges().flagBadges, &Badges().iconBadges}) {
    for (const auto& badge : *badges) {
      // The search goes on after a match, so if both lists have the id, the icon badge is drawn
      // last and stays.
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
  ShowLayer(*flag, badge.flagName);
  ShowLayer(*icon, badge.iconName);
}

}  // namespace game
