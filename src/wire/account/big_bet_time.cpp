/*
 * Instantiates the formatters for the record of big-bet times.
 */
#include "wire/account/big_bet_time.h"

#include "wire/formatter.h"

template struct wire::Formatters<wire::BigBetTimeRecords>;
