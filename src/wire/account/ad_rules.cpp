/*
 * Instantiates the formatters for the records of the ad rules.
 */
#include "wire/account/ad_rules.h"

#include "wire/formatter.h"

template struct wire::Formatters<wire::AdRuleRecords>;
