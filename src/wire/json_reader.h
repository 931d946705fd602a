#pragma once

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
  bool TakeExactly(std::string_view text) {
    if (size_t(end_ - at_) < text.size() || !Same(at_, text)) return false;
    at_ += text.size();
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
  // An int32_t or int64_t.
  template <class Integer>
  Integer ReadInteger();
  // The same as the quoted name of a member.
  template <class Integer>
  Integer ReadIntegerName();
  void SkipValue();

  [[noreturn]] void Fail(std::string_view expected) const;
  [[noreturn]] void Fail(char expected) const;

 private:
  // Compares the first and the last bytes as one number each. Names are so short that this covers
  // them, and a call of memcmp for every member would cost more than the rest.
  static bool Same(const char* at, std::string_view text) {
    if (text.size() < 4 || text.size() > 16) return text == std::string_view(at, text.size());
    return text.size() < 8 ? SameEnds<uint32_t>(at, text) : SameEnds<uint64_t>(at, text);
  }
  template <class Word>
  static bool SameEnds(const char* at, std::string_view text) {
    auto differ = [&](size_t from) {
      Word a, b;
      std::memcpy(&a, at + from, sizeof a);
      std::memcpy(&b, text.data() + from, sizeof b);
      return a ^ b;
    };
    return (differ(0) | differ(text.size() - sizeof(Word))) == 0;
  }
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
