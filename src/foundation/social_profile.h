#pragma once

#include "wire/record.h"

namespace game {

// What the social network says about the player at a login.
struct SocialProfile {
  wire::Text firstName;
  wire::Text email;

  static constexpr auto wire = wire::Fields(wire::Field<&SocialProfile::firstName>("first_name"),
                                            wire::Field<&SocialProfile::email>("email"));
};

}  // namespace game
