/*
 * Instantiates the formatters of all login records in this one place.
 */
#include "wire/account/login.h"

#include "wire/formatter.h"

template struct wire::Formatters<wire::LoginRecords>;
