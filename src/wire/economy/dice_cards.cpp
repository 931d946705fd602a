/*
 * Explicitly instantiates the formatters for the records in DiceCardsRecords.
 */
#include "wire/economy/dice_cards.h"

#include "wire/formatter.h"

template struct wire::Formatters<wire::DiceCardsRecords>;
