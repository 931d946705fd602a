/*
 * Explicitly instantiates the formatters for clubs, their members and the points message.
 */
#include "wire/social/club.h"

#include "wire/formatter.h"

template struct wire::Formatters<wire::ClubRecords>;
