#pragma once

#include "wire/account/ad_rules.h"
#include "wire/account/configuration.h"
#include "wire/account/documents.h"
#include "wire/account/login.h"
#include "wire/account/player_progress.h"
#include "wire/account/profile.h"
#include "wire/account/user_payload.h"

namespace wire {

using AccountRecords = AllRecords<
    LoginRecords,
    UserPayloadRecords,
    PlayerProgressRecords,
    ProfileRecords,
    ConfigurationRecords,
    DocumentRecords,
    AdRuleRecords>;

}  // namespace wire
