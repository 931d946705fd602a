/*
 * Instantiates the formatters of the store and sale offer records here.
 */
#include "wire/account/offers.h"

#include "wire/formatter.h"

template struct wire::Formatters<wire::OfferRecords>;
