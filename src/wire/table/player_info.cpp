/*
 * Instantiates both Formatters and NamedFormatters for the token and seat records.
 */
#include "wire/table/player_info.h"

#include "wire/formatter.h"

template struct wire::Formatters<wire::PlayerInfoRecords>;
template struct wire::NamedFormatters<wire::PlayerInfoRecords>;
