/*
 * Instantiates the formatters of the quest, chest, statistics and dice records.
 */
#include "wire/account/player_progress.h"

#include "wire/formatter.h"

template struct wire::Formatters<wire::PlayerProgressRecords>;
