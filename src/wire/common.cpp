/*
 * Compiles the formatters of the reward item that special event prizes also carry.
 */
#include "wire/common.h"

#include "wire/formatter.h"

// The program may hold only one such explicit instantiation, so it stays out of the header.
template struct wire::Formatters<wire::CommonRecords>;
