/*
 * Writes, reads and rewrites each listed social record, expecting unchanged text.
 */
#include "tests/wire/round_trip.h"
#include "wire/social/records.h"

namespace wire {
namespace {

TEST(SocialRecords, ReadWhatTheyWrote) { ExpectRoundTrips(SocialRecords()); }

}  // namespace
}  // namespace wire
