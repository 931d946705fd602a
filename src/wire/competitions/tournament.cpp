/*
 * Compiles the formatters of the tournament document, including both of its reward layouts.
 */
#include "wire/competitions/tournament.h"

#include "wire/formatter.h"

template struct wire::Formatters<wire::TournamentRecords>;
