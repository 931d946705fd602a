/*
 * Explicitly instantiates the wire formatter for records of this type.
 */
#include "foundation/social_profile.h"

#include "wire/formatter.h"

template struct wire::Formatters<wire::Records<game::SocialProfile>>;
