/*
 * Explicitly instantiates the formatters of AdRewardRecords, emitting their code here.
 */
#include "wire/economy/ad_reward.h"

#include "wire/formatter.h"

template struct wire::Formatters<wire::AdRewardRecords>;
