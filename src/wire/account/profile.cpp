/*
 * Instantiates the formatters of the profile records and their message envelopes.
 */
#include "wire/account/profile.h"

#include "wire/formatter.h"

template struct wire::Formatters<wire::ProfileRecords>;
