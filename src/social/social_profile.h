#pragma once

#include <string_view>

#include "wire/record.h"

namespace game {

// What the social network says about the player at a login.
struct SocialProfile {
  wire::Text firstName;
  wire::Text email;

  template <class T>
  static constexpr auto wire = wire::Fields(wire::Field<&T::firstName>("first_name"),
                                            wire::Field<&T::email>("email"));
};

// Keeps who logged in, for the next connection, from the network's answer to "/me". False, with
// nothing kept, when the answer can't be read or the network holds no token.
bool KeepSocialLogin(std::string_view answer);

}  // namespace game
