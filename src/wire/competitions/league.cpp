/*
 * Compiles the formatters of league standings, milestone gifts and the league document.
 */
#include "wire/competitions/league.h"

#include "wire/formatter.h"

template struct wire::Formatters<wire::LeagueRecords>;
