#pragma once

#include "wire/account/ad_rules.h"
#include "wire/account/big_bet_time.h"
#include "wire/account/configuration.h"
#include "wire/account/documents.h"
#include "wire/account/login.h"
#include "wire/account/offers.h"
#include "wire/account/player_progress.h"
#include "wire/account/profile.h"
#include "wire/account/season_results.h"
#include "wire/account/special_event.h"
#include "wire/account/stores.h"
#include "wire/account/user_payload.h"

namespace wire {

using AccountRecords = AllRecords<
    LoginRecords,
    UserPayloadRecords,
    PlayerProgressRecords,
    SeasonResultRecords,
    OfferRecords,
    ProfileRecords,
    ConfigurationRecords,
    DocumentRecords,
    StoreRecords,
    AdRuleRecords,
    SpecialEventConfigRecords,
    BigBetTimeRecords>;

}  // namespace wire
