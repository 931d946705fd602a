/*
 * Reads JSON in one pass with a cursor, `at_`, that only moves forward, and without building a
 * tree. ReadRecord makes a reader and calls ReadMembers, which finds each key in the plan and
 * calls that member's function; that one calls back into the Read methods here at the cursor. Peek
 * skips blanks and stops on the next character, and the other methods build on it. Errors are
 * thrown as JsonError from any depth and become a false result in ReadRecord. The reader keeps
 * pointers into the text, which has to outlive it.
 */
#include "wire/json_reader.h"

#include <simdjson.h>

#include <algorithm>
#include <bit>
#include <cfloat>
#include <charconv>
#include <cstring>

namespace wire {
namespace {

constexpr std::string_view kReplacement = "\xEF\xBF\xBD";  // U+FFFD

// The first byte tells the length, and each further byte carries six bits. U+20AC takes three:
// 0xE2, 0x82, 0xAC.
void AppendUtf8(std::string& out, uint32_t code) {
  if (code < 0x80) {
    out += char(code);
  } else if (code < 0x800) {
    out += {char(0xC0 | code >> 6), char(0x80 | (code & 63))};
  } else if (code < 0x10000) {
    out += {char(0xE0 | code >> 12), char(0x80 | (code >> 6 & 63)), char(0x80 | (code & 63))};
  } else {
    out += {char(0xF0 | code >> 18), char(0x80 | (code >> 12 & 63)), char(0x80 | (code >> 6 & 63)),
            char(0x80 | (code & 63))};
  }
}

// The same text with U+FFFD for every byte that belongs to no character. Names that someone cut in
// the middle of a character must not cost the whole message.
std::string RepairUtf8(std::string_view text) {
  std::string repaired;
  while (!text.empty()) {
    // Tries one to four bytes until they form a character. If none fit, only one byte is replaced,
    // so the text after it survives: in 0xC3 'B' the first byte becomes U+FFFD and the B stays.
    size_t size = 1;
    while (size <= 4 && size <= text.size() && !simdjson::validate_utf8(text.data(), size)) ++size;
    bool valid = size <= 4 && size <= text.size();
    repaired += valid ? text.substr(0, size) : kReplacement;
    text.remove_prefix(valid ? size : 1);
  }
  return repaired;
}

// Eight characters at once: the high bit of each byte that is a quote, a backslash or a control
// character. Bytes above the first such one may be marked by mistake.
uint64_t MarkSpecial(uint64_t chars) {
  constexpr uint64_t ones = 0x0101010101010101, highs = ones * 0x80;
  // Subtracting one sets the high bit of a zero byte by borrowing, and the borrow can spill into
  // the bytes above. That is why only the lowest mark counts. `~x` keeps out bytes that had the
  // high bit before, such as those of UTF-8 characters.
  auto zeros = [](uint64_t x) { return (x - ones) & ~x; };
  return (zeros(chars ^ ones * '"') | zeros(chars ^ ones * '\\') |
          ((chars - ones * 0x20) & ~chars)) &
         highs;
}

// Four hexadecimal digits, or -1.
int ParseHex4(std::string_view text) {
  int value = 0;
  if (text.size() < 4) return -1;
  auto [stop, problem] = std::from_chars(text.data(), text.data() + 4, value, 16);
  // from_chars takes a minus sign and stops early at a character that is no digit; both have to be
  // refused here.
  return problem == std::errc() && stop == text.data() + 4 && text[0] != '-' ? value : -1;
}

// Takes the code after "\u", and the second half of a surrogate pair with it.
uint32_t TakeUnicodeEscape(std::string_view& text) {
  int code = ParseHex4(text);
  if (code < 0) return UINT32_MAX;
  text.remove_prefix(4);
  if (code < 0xD800 || code > 0xDFFF) return code;
  // Characters above U+FFFF come as two escapes: D83D and DE00 give 0x10000 + (0x3D << 10) + 0x200
  // = 0x1F600. A half without its partner becomes U+FFFD, and what follows it is left to be
  // decoded by itself.
  int low = code < 0xDC00 && text.starts_with("\\u") ? ParseHex4(text.substr(2)) : -1;
  if (low < 0xDC00 || low > 0xDFFF) return 0xFFFD;
  text.remove_prefix(6);
  return 0x10000 + ((code - 0xD800) << 10) + (low - 0xDC00);
}

// Decodes what stands between the quotes; false for an escape that JSON does not know.
bool Unescape(std::string_view text, std::string& out) {
  // The two texts run in parallel: the character at an index of the first stands for the one at
  // that index of the second.
  constexpr std::string_view kNames = "\"\\/bfnrt", kValues = "\"\\/\b\f\n\r\t";
  out.clear();
  while (true) {
    size_t plain = text.find('\\');
    out += text.substr(0, plain);
    if (plain == text.npos) return true;
    // There is a character after the backslash, as ReadRawString does not end a string between the
    // two.
    char name = text[plain + 1];
    text.remove_prefix(plain + 2);
    if (name == 'u') {
      uint32_t code = TakeUnicodeEscape(text);
      if (code == UINT32_MAX) return false;
      AppendUtf8(out, code);
    } else {
      size_t index = kNames.find(name);
      if (index == kNames.npos) return false;
      out += kValues[index];
    }
  }
}

// Compares the first and the last bytes as one number each. Names are so short that this covers
// them, and a call of memcmp for every member would cost more than the rest.
template <class Word>
bool HasSameEnds(const char* at, std::string_view text) {
  // The two words may overlap. With six characters and a 32-bit word they cover 0 to 3 and 2 to 5.
  // The text must therefore have at least one word and at most two.
  auto differ = [&](size_t from) {
    Word a, b;
    std::memcpy(&a, at + from, sizeof a);
    std::memcpy(&b, text.data() + from, sizeof b);
    return a ^ b;
  };
  return (differ(0) | differ(text.size() - sizeof(Word))) == 0;
}
// Reads text.size() bytes at `at`, so the caller must check first that they are there.
bool StandsAt(const char* at, std::string_view text) {
  if (text.size() < 4 || text.size() > 16) return text == std::string_view(at, text.size());
  return text.size() < 8 ? HasSameEnds<uint32_t>(at, text) : HasSameEnds<uint64_t>(at, text);
}

}  // namespace

inline char JsonReader::Peek() {
  // Where char is signed, bytes from 0x80 up fail this test as well; the slow path returns them
  // unchanged.
  if (at_ != end_ && *at_ > ' ') return *at_;
  return PeekPastBlanks();
}

inline bool JsonReader::TakeExactly(std::string_view text) {
  if (size_t(end_ - at_) < text.size() || !StandsAt(at_, text)) return false;
  at_ += text.size();
  return true;
}

bool JsonReader::TakeNull() {
  if (Peek() != 'n') return false;
  ExpectWord("null");
  return true;
}

void JsonReader::Expect(char expected) {
  // Peek gives 0 at the end of the text, which matches no expected character, so the cursor cannot
  // pass the end.
  if (Peek() != expected) Fail(expected);
  ++at_;
}

bool JsonReader::TakeEnd(char bracket, bool first) {
  if (Peek() == bracket) {
    ++at_;
    return true;
  }
  // A comma must be followed by an element. In [1,] it is taken here, and the bracket then fails
  // as a value.
  if (!first) Expect(',');
  return false;
}

JsonReader::JsonReader(std::string_view text) {
  if (text.size() > kMaxSize) throw JsonError{"the text is too long"};
  // The repaired copy lives in the reader, so the view may point into it. Offsets in error
  // messages then count in the copy.
  if (!simdjson::validate_utf8(text.data(), text.size())) text = repaired_ = RepairUtf8(text);
  begin_ = at_ = text.data();
  end_ = begin_ + text.size();
  // Skips a byte order mark. `begin_` stays in front of it, so offsets include it.
  TakeExactly("\xEF\xBB\xBF");
}

void JsonReader::Fail(char expected) const { Fail("'" + std::string(1, expected) + "'"); }

void JsonReader::Fail(std::string_view expected) const {
  std::string found = at_ == end_ ? "the end" : "'" + std::string(1, *at_) + "'";
  throw JsonError{"expected " + std::string(expected) + ", found " + found + " at offset " +
                  std::to_string(at_ - begin_)};
}

char JsonReader::PeekPastBlanks() {
  while (at_ != end_ && (*at_ == ' ' || *at_ == '\t' || *at_ == '\n' || *at_ == '\r')) ++at_;
  return at_ == end_ ? 0 : *at_;
}

void JsonReader::ExpectWord(std::string_view word) {
  if (!TakeExactly(word)) Fail(word);
}

// Returns the text between the quotes as it stands, escapes included, as a view into the input.
// `escaped` may be null and is set only when a backslash occurs.
std::string_view JsonReader::ReadRawString(bool* escaped) {
  Expect('"');
  const char* start = at_;
  while (true) {
    uint64_t chars;
    if (end_ - at_ >= 8) {
      std::memcpy(&chars, at_, 8);
      uint64_t special = MarkSpecial(chars);
      if (special == 0) {
        at_ += 8;
        continue;
      }
      // The first character is the lowest byte on a little-endian machine. A quote in fourth place
      // sets bit 31, and 31 / 8 moves the cursor by 3.
      at_ += std::countr_zero(special) / 8;
    }
    if (at_ == end_) Fail('"');
    if (*at_ == '"') return {start, size_t(at_++ - start)};
    if (uint8_t(*at_) < 0x20) Fail("no control character in a string");
    if (*at_ == '\\') {
      if (escaped) *escaped = true;
      // Steps over the backslash here and the escaped character below, so that an escaped quote
      // does not end the string.
      if (++at_ == end_) Fail("an escape");
    }
    ++at_;
  }
}

std::string_view JsonReader::ReadRawName() {
  std::string_view name = ReadRawString();
  Expect(':');
  return name;
}

void JsonReader::ReadString(Text& value) {
  bool escaped = false;
  std::string_view raw = ReadRawString(&escaped);
  if (raw.empty()) {
    value = "";
  } else if (!escaped) {
    value.assign(raw);
  } else if (!Unescape(raw, value)) {
    Fail("a known escape in the string before");
  }
}

bool JsonReader::ReadBool() {
  bool value = Peek() == 't';
  ExpectWord(value ? "true" : "false");
  return value;
}

template <class Integer>
Integer JsonReader::ReadInteger() {
  Peek();
  // Most numbers have few digits and no sign.
  auto isDigit = [this](const char* at) { return at != end_ && *at >= '0' && *at <= '9'; };
  const char* next = at_;
  Integer value = 0;
  while (next - at_ < 9 && isDigit(next)) value = value * 10 + (*next++ - '0');
  // Nine digits stay below 2147483647, so the loop cannot overflow. A sign, a tenth digit or no
  // digit at all leads to from_chars, which starts again at `at_` and checks the range.
  if (next != at_ && !isDigit(next)) {
    at_ = next;
    return value;
  }
  auto [stop, problem] = std::from_chars(at_, end_, value);
  if (problem == std::errc::result_out_of_range) Fail("an integer in range");
  if (problem != std::errc()) Fail("an integer");
  at_ = stop;
  return value;
}
// The body is only in this file, so these two widths are the ones that link.
template int32_t JsonReader::ReadInteger();
template int64_t JsonReader::ReadInteger();

template <class Integer>
Integer JsonReader::ReadIntegerName() {
  std::string_view name = ReadRawName();
  Integer value = 0;
  auto [stop, problem] = std::from_chars(name.data(), name.data() + name.size(), value);
  // The whole name must be the number: 12a and an empty name are refused.
  if (problem != std::errc() || stop != name.data() + name.size()) Fail("an integer as key");
  return value;
}
template int32_t JsonReader::ReadIntegerName();
template int64_t JsonReader::ReadIntegerName();

std::string_view JsonReader::ReadNumber() {
  Peek();
  const char* start = at_;
  auto digits = [this] {
    // At least one digit is required, which refuses "1." and "1e".
    if (at_ == end_ || *at_ < '0' || *at_ > '9') Fail("a digit");
    while (at_ != end_ && *at_ >= '0' && *at_ <= '9') ++at_;
  };
  auto take = [this](std::string_view any) {
    bool found = at_ != end_ && any.find(*at_) != any.npos;
    at_ += found;
    return found;
  };
  take("-");
  digits();
  if (take(".")) digits();
  if (take("eE")) {
    take("+-");
    digits();
  }
  return {start, size_t(at_ - start)};
}

float JsonReader::ReadFloat() {
  std::string_view text = ReadNumber();
  const char* stop = text.data() + text.size();
  float value = 0;
  if (std::from_chars(text.data(), stop, value).ec == std::errc()) return value;
  // Beyond the range of a float: the nearest finite one.
  double wide = 0;
  // 1e400 fits no double either. The sign of the exponent then tells the cases apart: 1e-400
  // becomes 0, and -1e400 ends as -FLT_MAX after the clamp.
  if (std::from_chars(text.data(), stop, wide).ec != std::errc()) {
    bool tiny = text.find("e-") != text.npos || text.find("E-") != text.npos;
    wide = tiny ? 0 : text[0] == '-' ? -DBL_MAX
                                     : DBL_MAX;
  }
  return float(std::clamp<double>(wide, -FLT_MAX, FLT_MAX));
}

DateTime JsonReader::ReadDateTime() {
  Text text;
  // Expects a quote, so null fails here instead of giving an empty date.
  ReadString(text);
  std::optional<DateTime> value = DateTime::Parse(text);
  if (!value) throw JsonError{"invalid datetime format. value:" + text};
  return *value;
}

void JsonReader::SkipScalar(char first) {
  switch (first) {
    case '"':
      ReadRawString();
      break;
    case 't':
    case 'f':
      ReadBool();
      break;
    case 'n':
      ExpectWord("null");
      break;
    default:
      ReadNumber();
  }
}

void JsonReader::SkipValue() {
  // Keeps the open brackets in an array instead of recursing, so deeply nested unknown values
  // cannot exhaust the stack.
  char closing[kMaxDepth];
  int depth = 0;
  bool first = true;
  do {
    if (depth > 0) {
      char bracket = closing[depth - 1];
      if (TakeEnd(bracket, first)) {
        --depth;
        // The container just closed was an element of the outer one, so a comma or the outer
        // bracket has to follow.
        first = false;
        continue;
      }
      if (bracket == '}') ReadRawName();
    }
    char next = Peek();
    // `first` is true right after an opening bracket, where no comma may stand. In [1,{}] it is
    // true after [, false after 1, true after { and false after }.
    first = next == '{' || next == '[';
    if (!first) {
      SkipScalar(next);
    } else if (depth == kMaxDepth) {
      Fail("less nesting");
    } else {
      closing[depth++] = next == '{' ? '}' : ']';
      ++at_;
    }
  } while (depth > 0);
}

size_t RecordPlan::Find(std::string_view name, size_t next) const {
  // Starts where the last member ended and wraps around, so keys in nearly the usual order are
  // found in few steps. `count` means not found.
  for (size_t i = next; i < count; ++i) {
    if (Name(i) == name) return i;
  }
  for (size_t i = 0; i < next; ++i) {
    if (Name(i) == name) return i;
  }
  return count;
}

void JsonReader::ReadMembers(void* record, const RecordPlan& plan) {
  // A record has no null of its own. Null is possible only where a Box around it takes the word
  // first.
  if (TakeNull()) throw JsonError{"typecode is null, struct not supported"};
  size_t next = 0;
  bool first = true;
  while (true) {
    // The usual case: the next member follows without a blank.
    if (next < plan.count && first == (next == 0) && TakeExactly(plan.Prefix(next))) {
      plan.readers[next++](*this, record);
      first = false;
      continue;
    }
    if (first) Expect('{');
    if (TakeEnd('}', first)) return;
    first = false;
    size_t index = plan.Find(ReadRawName(), next);
    if (index == plan.count) {
      SkipValue();
    } else {
      plan.readers[index](*this, record);
      // Continues behind the member just read, so one key out of order does not cost the quick
      // path for the rest.
      next = index + 1;
    }
  }
}

bool ReadRecord(std::string_view text, void* record, const RecordPlan& plan, std::string* error) {
  try {
    // What follows the record in the text is not looked at. After a failure the record holds the
    // members read so far.
    JsonReader(text).ReadMembers(record, plan);
    return true;
  } catch (const JsonError& problem) {
    if (error) *error = problem.message;
    return false;
  }
}

}  // namespace wire
