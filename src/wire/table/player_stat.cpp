/*
 * Instantiates Formatters for the player statistics request and its answer.
 */
#include "wire/table/player_stat.h"

#include "wire/formatter.h"

template struct wire::Formatters<wire::PlayerStatRecords>;
