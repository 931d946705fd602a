/*
 * Instantiates the formatters for online status and people's club standings.
 */
#include "wire/social/presence.h"

#include "wire/formatter.h"

template struct wire::Formatters<wire::PresenceRecords>;
