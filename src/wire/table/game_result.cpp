/*
 * Instantiates Formatters for the records that open, cancel, end and quit games.
 */
#include "wire/table/game_result.h"

#include "wire/formatter.h"

template struct wire::Formatters<wire::GameResultRecords>;
