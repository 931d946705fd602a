/*
 * Instantiates Formatters and NamedFormatters for the offline save record.
 */
#include "wire/table/saved_game.h"

#include "wire/formatter.h"

template struct wire::Formatters<wire::SavedGameRecords>;
template struct wire::NamedFormatters<wire::SavedGameRecords>;
