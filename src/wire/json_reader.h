#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "wire/date_time.h"
#include "wire/record_plan.h"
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

  bool TakeNull();
  void Expect(char expected);
  // In front of each element of an object or array: takes the closing bracket, or the comma that
  // every element but the first needs.
  bool TakeEnd(char bracket, bool first);

  // Reads an object into the members of a record that still has its zero values.
  void ReadMembers(void* record, const RecordPlan& plan);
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
  // Takes the text when it stands right here: no blanks are skipped before it.
  bool TakeExactly(std::string_view text);
  // The next character that is no blank; 0 at the end.
  char Peek();
  char PeekPastBlanks();
  void ExpectWord(std::string_view word);
  // A member's name as it stands between the quotes, with the colon behind it.
  std::string_view ReadRawName();
  // The characters between the quotes, escapes as they stand.
  std::string_view ReadRawString(bool* escaped = nullptr);
  std::string_view ReadNumber();
  void SkipScalar(char first);

  const char* begin_;
  const char* at_;
  const char* end_;
  std::string repaired_;
};

// Reads the text into a record that still has its zero values, without exceptions.
bool ReadRecord(std::string_view text, void* record, const RecordPlan& plan, std::string* error);

}  // namespace wire
