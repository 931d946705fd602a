/*
 * Instantiates Formatters for the dice records, so the code is generated here.
 */
#include "wire/table/dice.h"

#include "wire/formatter.h"

template struct wire::Formatters<wire::DiceRecords>;
