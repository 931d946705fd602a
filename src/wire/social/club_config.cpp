/*
 * Instantiates the formatters for the badge and league documents and their messages.
 */
#include "wire/social/club_config.h"

#include "wire/formatter.h"

template struct wire::Formatters<wire::ClubConfigRecords>;
