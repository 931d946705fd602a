/*
 * Instantiates the formatters for join requests, leaders' decisions and their results.
 */
#include "wire/social/club_join.h"

#include "wire/formatter.h"

template struct wire::Formatters<wire::ClubJoinRecords>;
