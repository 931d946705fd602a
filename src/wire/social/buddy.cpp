/*
 * Explicitly instantiates the formatters for the buddy records and their messages.
 */
#include "wire/social/buddy.h"

#include "wire/formatter.h"

template struct wire::Formatters<wire::BuddyRecords>;
