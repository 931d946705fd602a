/*
 * Compiles ToJson and FromJson for the records that PurchaseRecords lists.
 */
#include "wire/economy/purchase.h"

#include "wire/formatter.h"

template struct wire::Formatters<wire::PurchaseRecords>;
