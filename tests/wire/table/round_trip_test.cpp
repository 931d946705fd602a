/*
 * Writes, reads and rewrites each listed table record, expecting unchanged text.
 */
#include "tests/wire/round_trip.h"
#include "wire/table/records.h"

namespace wire {
namespace {

TEST(TableRecords, ReadWhatTheyWrote) { ExpectRoundTrips(TableRecords()); }

}  // namespace
}  // namespace wire
