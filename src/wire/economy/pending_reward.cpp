/*
 * Compiles ToJson and FromJson for the records that PendingRewardRecords lists.
 */
#include "wire/economy/pending_reward.h"

#include "wire/formatter.h"

template struct wire::Formatters<wire::PendingRewardRecords>;
