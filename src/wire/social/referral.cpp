/*
 * Instantiates the formatters for the referral claim and its answer.
 */
#include "wire/social/referral.h"

#include "wire/formatter.h"

template struct wire::Formatters<wire::ReferralRecords>;
