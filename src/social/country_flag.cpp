/*
 * Builds a sprite name only from a code that passes the name check; a missing flag gives the
 * globe.
 */
#include "social/country_flag.h"

#include "engine/resources.h"

namespace game {

engine::Sprite CountryFlag(const std::string& code) {
  engine::Sprite flag;
  if (engine::resources::IsSafeName(code)) flag = engine::FindSprite("Sprites/Flags/flag_" + code);
  return flag ? flag : engine::FindSprite("Sprites/ui/globe");
}

}  // namespace game
