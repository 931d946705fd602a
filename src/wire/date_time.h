#pragma once

#include <chrono>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace wire {

// A calendar date and time of day as clocks show it, in steps of 100 nanoseconds.
struct DateTime {
  using Ticks = std::chrono::duration<int64_t, std::ratio<1, 10'000'000>>;
  enum class Kind { Unspecified,
                    Utc,
                    Local };

  // Since the start of the year 1, which is also the zero value.
  Ticks time{};
  Kind kind = Kind::Unspecified;
  // How far local time is ahead of UTC; only for Kind::Local.
  std::chrono::minutes offset{};

  static DateTime FromUtc(std::chrono::system_clock::time_point time);
  static DateTime UtcNow() { return FromUtc(std::chrono::system_clock::now()); }
  // The moment; a time of unspecified kind counts as UTC.
  std::chrono::system_clock::time_point ToTimePoint() const;

  // "2024-03-01T12:00:00", with ticks when there are any, then "Z" or an offset by kind.
  std::string ToString() const;
  static std::optional<DateTime> Parse(std::string_view text);

  bool operator==(const DateTime&) const = default;
};

}  // namespace wire
