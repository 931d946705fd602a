#include "wire/competitions/rank_reward.h"

#include "wire/formatter.h"

template struct wire::Formatters<wire::RankRewardRecords>;
