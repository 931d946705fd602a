/*
 * Compiles ToJson and FromJson for the records that VaultConfigRecords lists.
 */
#include "wire/economy/vault_config.h"

#include "wire/formatter.h"

template struct wire::Formatters<wire::VaultConfigRecords>;
