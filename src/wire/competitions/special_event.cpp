/*
 * Compiles the formatters of special events, from their definitions to shots and prizes.
 */
#include "wire/competitions/special_event.h"

#include "wire/formatter.h"

template struct wire::Formatters<wire::SpecialEventRecords>;
