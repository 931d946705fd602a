/*
 * Explicitly instantiates the formatters of OfferRecords, which lists plain records without
 * message envelopes.
 */
#include "wire/economy/offers.h"

#include "wire/formatter.h"

template struct wire::Formatters<wire::OfferRecords>;
