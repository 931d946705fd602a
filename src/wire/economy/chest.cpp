/*
 * Explicitly instantiates the formatters for the records in ChestRecords.
 */
#include "wire/economy/chest.h"

#include "wire/formatter.h"

template struct wire::Formatters<wire::ChestRecords>;
