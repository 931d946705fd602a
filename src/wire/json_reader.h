#pragma once

#include <charconv>
#include <cstdint>
#include <cstring>
#include <string>
#include <string_view>

#include "wire/date_time.h"
#include "wire/types.h"

namespace wire {

// Why a text could not be read; FromJson turns it into its result.
struct JsonError {
  std::string message;
};

// Walks once over a JSON text and takes one expected token after the other. Anything else throws
// a JsonError. A general parser would be slower here and would not check what is skipped.
class JsonReader {
 public:
  // Longest text that is read, and deepest nesting inside skipped values.
  static constexpr size_t kMaxSize = 8 << 20;
  static constexpr int kMaxDepth = 64;

  explicit JsonReader(std::string_view text);
  JsonReader(const JsonReader&) = delete;
  JsonReader& operator=(const JsonReader&) = delete;

  // Takes the text when it stands right here: no blanks are skipped before it.
  bool TakeExactly(const char* text, size_t size) {
    if (size_t(end_ - at_) < size || std::memcmp(at_, text, size) != 0) return false;
    at_ += size;
    return true;
  }
  bool TakeNull() {
    if (Peek() != 'n') return false;
    ExpectWord("null");
    return true;
  }
  void Expect(char expected) {
    if (Peek() != expected) Fail(expected);
    ++at_;
  }
  // In front of each element of an object or array: takes the closing bracket, or the comma that
  // every element but the first needs.
  bool TakeEnd(char bracket, bool first) {
    if (Peek() == bracket) {
      ++at_;
      return true;
    }
    if (!first) Expect(',');
    return false;
  }

  // A member's name as it stands between the quotes, with the colon behind it.
  std::string_view ReadRawName();
  void ReadString(Text& value);
  bool ReadBool();
  float ReadFloat();
  DateTime ReadDateTime();
  template <class Integer>
  Integer ReadInteger() {
    Peek();
    Integer value = 0;
    auto [stop, problem] = std::from_chars(at_, end_, value);
    if (problem == std::errc::result_out_of_range) Fail("an integer in range");
    if (problem != std::errc()) Fail("an integer");
    at_ = stop;
    return value;
  }
  // A number written as the quoted name of a member.
  template <class Integer>
  Integer ReadIntegerName() {
    std::string_view name = ReadRawName();
    Integer value = 0;
    auto [stop, problem] = std::from_chars(name.data(), name.data() + name.size(), value);
    if (problem != std::errc() || stop != name.data() + name.size()) Fail("an integer as key");
    return value;
  }
  void SkipValue();

  [[noreturn]] void Fail(std::string_view expected) const;
  [[noreturn]] void Fail(char expected) const;

 private:
  // The next character that is no blank; 0 at the end.
  char Peek() {
    if (at_ != end_ && *at_ > ' ') return *at_;
    return PeekPastBlanks();
  }
  char PeekPastBlanks();
  void ExpectWord(std::string_view word);
  // The characters between the quotes, escapes as they stand.
  std::string_view ReadRawString(bool* escaped = nullptr);
  std::string_view ReadNumber();
  void SkipScalar(char first);

  const char* begin_;
  const char* at_;
  const char* end_;
  std::string repaired_;
};

}  // namespace wire
