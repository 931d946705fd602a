/*
 * Explicitly instantiates the formatters for YRMessage, the envelope without a payload.
 */
#include "wire/message.h"

#include "wire/formatter.h"

template struct wire::Formatters<wire::MessageRecords>;
