/*
 * Instantiates Formatters for the audience records and their messages.
 */
#include "wire/table/spectator.h"

#include "wire/formatter.h"

template struct wire::Formatters<wire::SpectatorRecords>;
