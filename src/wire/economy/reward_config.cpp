/*
 * Compiles ToJson and FromJson for the records that RewardConfigRecords lists.
 */
#include "wire/economy/reward_config.h"

#include "wire/formatter.h"

template struct wire::Formatters<wire::RewardConfigRecords>;
