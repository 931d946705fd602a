/*
 * Explicitly instantiates the formatters for the records in GemIslandRecords.
 */
#include "wire/economy/gem_island.h"

#include "wire/formatter.h"

template struct wire::Formatters<wire::GemIslandRecords>;
