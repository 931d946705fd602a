/*
 * Compiles the formatters of season results, which league and event messages carry.
 */
#include "wire/competitions/season_results.h"

#include "wire/formatter.h"

template struct wire::Formatters<wire::SeasonResultRecords>;
