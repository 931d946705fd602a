/*
 * Compiles the formatters for joining an event, its standings, streaks and reward claims.
 */
#include "wire/competitions/lb_event_play.h"

#include "wire/formatter.h"

template struct wire::Formatters<wire::LbEventPlayRecords>;
