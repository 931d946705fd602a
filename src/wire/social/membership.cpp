/*
 * Instantiates the formatters for the player's own membership and its message.
 */
#include "wire/social/membership.h"

#include "wire/formatter.h"

template struct wire::Formatters<wire::MembershipRecords>;
