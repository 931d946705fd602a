/*
 * Feeds damaged JSON to the reader for a limited time per message type. Fuzz writes one default
 * and two filled records as seeds, lets Mutator damage a copy, and tries to read the result. A
 * refusal is only counted; an accepted text must survive being written, read and written again.
 */
#include <gtest/gtest.h>

#include <chrono>
#include <cstdlib>
#include <random>

#include "tests/wire/fill.h"
#include "wire/account/user_payload.h"
#include "wire/json.h"
#include "wire/table/room_check.h"

namespace wire {
namespace {

// Seconds for each kind of message. WIRE_FUZZ_SECONDS lets it run longer.
double Budget() {
  const char* seconds = std::getenv("WIRE_FUZZ_SECONDS");
  // Text that atof can't read gives 0, so no round runs and the final expectations in Fuzz fail.
  return seconds ? std::atof(seconds) : 0.5;
}

class Mutator {
 public:
  explicit Mutator(uint32_t seed) : random_(seed) {}

  std::string Mutate(std::string text) {
    for (size_t count = 1 + Below(4); count > 0; --count) MutateOnce(text);
    return text;
  }

 private:
  size_t Below(size_t limit) { return random_() % limit; }
  void MutateOnce(std::string& text) {
    static constexpr std::string_view kTokens[] = {
        "{",     "}", "[",    "]",          ",",  ":",  "\"", "\\",   "\\u", "\\ud83c", "null",
        "false", "-", "1e99", "2147483648", ".5", "{}", "[]", "\"\"", " ",   "\"PY\":", "\xF0\x9F"};
    // Below(0) would divide by zero, and each later edit needs a position inside the text.
    if (text.empty()) return;
    // The size runs from 0 to 40 and stops at the end of the text.
    size_t at = Below(text.size()), size = Below(std::min<size_t>(text.size() - at, 40) + 1);
    switch (Below(5)) {
      case 0:
        text[at] = char(random_());
        break;
      case 1:
        text.erase(at, size);
        break;
      case 2:
        text.insert(Below(text.size()), text.substr(at, size));
        break;
      case 3:
        text.insert(at, kTokens[Below(std::size(kTokens))]);
        break;
      default:
        // Cutting the tail loses much of the text, so it happens in about one of 40 edits.
        if (Below(8) == 0) text.resize(at);
    }
  }

  std::mt19937 random_;
};

// Whatever arrives is either refused or understood well enough to be written and read again.
template <class T>
void Fuzz() {
  using Clock = std::chrono::steady_clock;
  Mutator mutator(7);
  const std::string seeds[] = {ToJson(T()), ToJson(Filled<T>(1)), ToJson(Filled<T>(2))};
  size_t understood = 0, refused = 0;
  auto end = Clock::now() + std::chrono::duration<double>(Budget());
  while (Clock::now() < end) {
    // The two counters add up to the rounds so far, so the seeds take turns.
    std::string text = mutator.Mutate(seeds[(understood + refused) % std::size(seeds)]);
    T record;
    if (!FromJson(text, record)) {
      ++refused;
      continue;
    }
    ++understood;
    std::string written = ToJson(record);
    T again;
    ASSERT_TRUE(FromJson(written, again)) << text;
    // Compared with the first writing, not with the input, which may hold spaces or unknown keys
    // that aren't written back.
    ASSERT_EQ(ToJson(again), written) << text;
  }
  // Both outcomes must occur, or the run has tested only one side.
  EXPECT_GT(understood, 0u);
  EXPECT_GT(refused, 0u);
}

TEST(Fuzz, Envelope) { Fuzz<YRMessage>(); }
TEST(Fuzz, UserPayload) { Fuzz<UserPayloadMessage>(); }
TEST(Fuzz, RoomCheckAnswer) { Fuzz<RoomCheckAckMessage>(); }

}  // namespace
}  // namespace wire
