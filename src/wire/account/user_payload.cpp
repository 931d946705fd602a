/*
 * Instantiates the formatters of the login payload and its message envelope.
 */
#include "wire/account/user_payload.h"

#include "wire/formatter.h"

template struct wire::Formatters<wire::UserPayloadRecords>;
