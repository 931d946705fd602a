/*
 * Instantiates Formatters for the lost table request and its answer.
 */
#include "wire/table/room_check.h"

#include "wire/formatter.h"

template struct wire::Formatters<wire::RoomCheckRecords>;
