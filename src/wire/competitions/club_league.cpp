/*
 * Compiles the formatters of a club group's standings, with the previous season nested inside.
 */
#include "wire/competitions/club_league.h"

#include "wire/formatter.h"

template struct wire::Formatters<wire::ClubLeagueRecords>;
