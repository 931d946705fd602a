#pragma once

#include "wire/economy/ad_reward.h"
#include "wire/economy/card_bonus.h"
#include "wire/economy/chest.h"
#include "wire/economy/dice_cards.h"
#include "wire/economy/dice_collection.h"
#include "wire/economy/gem_island.h"
#include "wire/economy/magic_roll.h"
#include "wire/economy/offers.h"
#include "wire/economy/pending_reward.h"
#include "wire/economy/purchase.h"
#include "wire/economy/reward_config.h"
#include "wire/economy/spin.h"
#include "wire/economy/stores.h"
#include "wire/economy/vault_config.h"

namespace wire {

using EconomyRecords = AllRecords<
    PurchaseRecords,
    ChestRecords,
    SpinRecords,
    MagicRollRecords,
    PendingRewardRecords,
    DiceCollectionRecords,
    DiceCardsRecords,
    AdRewardRecords,
    RewardConfigRecords,
    VaultConfigRecords,
    StoreRecords,
    OfferRecords,
    GemIslandRecords,
    CardBonusRecords>;

}  // namespace wire
