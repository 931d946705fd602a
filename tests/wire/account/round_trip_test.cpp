/*
 * Sends the account records and the message and common records they build on through writing and
 * reading again.
 */
#include "tests/wire/round_trip.h"
#include "wire/account/records.h"
#include "wire/common.h"
#include "wire/message.h"

namespace wire {
namespace {

TEST(AccountRecords, ReadWhatTheyWrote) {
  ExpectRoundTrips(AllRecords<MessageRecords, CommonRecords>());
  ExpectRoundTrips(AccountRecords());
}

}  // namespace
}  // namespace wire
