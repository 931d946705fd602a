/*
 * Instantiates the formatters of the league, club league and event results.
 */
#include "wire/account/season_results.h"

#include "wire/formatter.h"

template struct wire::Formatters<wire::SeasonResultRecords>;
