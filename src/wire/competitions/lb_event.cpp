/*
 * Compiles the formatters of leaderboard events; those of their rewards come from rank_reward.cpp.
 */
#include "wire/competitions/lb_event.h"

#include "wire/formatter.h"

template struct wire::Formatters<wire::LbEventRecords>;
