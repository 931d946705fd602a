/*
 * Explicitly instantiates the formatters for the records in MagicRollRecords.
 */
#include "wire/economy/magic_roll.h"

#include "wire/formatter.h"

template struct wire::Formatters<wire::MagicRollRecords>;
