/*
 * Instantiates Formatters for the token move, undo and seat takeover records.
 */
#include "wire/table/move.h"

#include "wire/formatter.h"

template struct wire::Formatters<wire::MoveRecords>;
