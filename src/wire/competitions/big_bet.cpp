/*
 * Compiles the formatters of the big-bet tiers, their clocks and the message that lists them.
 */
#include "wire/competitions/big_bet.h"

#include "wire/formatter.h"

template struct wire::Formatters<wire::BigBetRecords>;
