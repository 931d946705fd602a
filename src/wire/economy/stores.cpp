/*
 * Compiles ToJson and FromJson for the records that StoreRecords lists.
 */
#include "wire/economy/stores.h"

#include "wire/formatter.h"

template struct wire::Formatters<wire::StoreRecords>;
