/*
 * Instantiates Formatters for the seat request, its answers and the purchase balances.
 */
#include "wire/table/room_join.h"

#include "wire/formatter.h"

template struct wire::Formatters<wire::RoomJoinRecords>;
