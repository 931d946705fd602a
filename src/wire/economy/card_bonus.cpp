/*
 * Explicitly instantiates the formatters for the records in CardBonusRecords.
 */
#include "wire/economy/card_bonus.h"

#include "wire/formatter.h"

template struct wire::Formatters<wire::CardBonusRecords>;
