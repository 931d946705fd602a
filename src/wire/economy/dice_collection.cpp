/*
 * Explicitly instantiates the formatters for the records in DiceCollectionRecords.
 */
#include "wire/economy/dice_collection.h"

#include "wire/formatter.h"

template struct wire::Formatters<wire::DiceCollectionRecords>;
