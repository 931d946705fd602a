/*
 * Instantiates the formatters for leaving, role changes and club invitations.
 */
#include "wire/social/club_roles.h"

#include "wire/formatter.h"

template struct wire::Formatters<wire::ClubRolesRecords>;
