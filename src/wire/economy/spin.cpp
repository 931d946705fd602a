/*
 * Compiles ToJson and FromJson for the records that SpinRecords lists.
 */
#include "wire/economy/spin.h"

#include "wire/formatter.h"

template struct wire::Formatters<wire::SpinRecords>;
