/*
 * Sends each of the listed competition records through writing and reading again.
 */
#include "tests/wire/round_trip.h"
#include "wire/competitions/records.h"

namespace wire {
namespace {

TEST(CompetitionRecords, ReadWhatTheyWrote) { ExpectRoundTrips(CompetitionRecords()); }

}  // namespace
}  // namespace wire
