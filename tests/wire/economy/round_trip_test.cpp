/*
 * Passes what EconomyRecords() returns to the shared ExpectRoundTrips check.
 */
#include "tests/wire/round_trip.h"
#include "wire/economy/records.h"

namespace wire {
namespace {

TEST(EconomyRecords, ReadWhatTheyWrote) { ExpectRoundTrips(EconomyRecords()); }

}  // namespace
}  // namespace wire
