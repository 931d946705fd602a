/*
 * Instantiates the formatters of the special event configuration and its rewards.
 */
#include "wire/account/special_event.h"

#include "wire/formatter.h"

template struct wire::Formatters<wire::SpecialEventConfigRecords>;
