/*
 * Writes a record as compact JSON by walking its plan: for each member it copies the ready-made
 * prefix, then calls that member's writer with the same JsonWriter. Appending starts with Reserve,
 * which makes room before at_ moves on; Grow may move the buffer, so it sets at_ and end_ anew.
 * Whatever lies past at_ is filler, which Take cuts off at the end.
 */
#include "wire/json_writer.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstring>
#include <utility>

namespace wire {

namespace {

// Most texts are the short names of members, for which the library's way is long. Both halves may
// overlap.
void Copy(char* to, const char* from, size_t size) {
  if (size < 4 || size > 16) {
    std::memcpy(to, from, size);
  } else if (size < 8) {
    // Size 6 copies bytes 0 to 3, then 2 to 5.
    std::memcpy(to, from, 4);
    std::memcpy(to + size - 4, from + size - 4, 4);
  } else {
    std::memcpy(to, from, 8);
    std::memcpy(to + size - 8, from + size - 8, 8);
  }
}

}  // namespace

inline void JsonWriter::Reserve(size_t size) {
  if (size_t(end_ - at_) < size) Grow(size);
}

void JsonWriter::Grow(size_t size) {
  size_t used = at_ - text_.data();
  // Leaves at least used + size bytes free, so repeated appends seldom grow; the next line also
  // claims any spare capacity.
  text_.resize(2 * used + size);
  text_.resize(text_.capacity());
  at_ = text_.data() + used;
  end_ = text_.data() + text_.size();
}

void JsonWriter::Raw(std::string_view text) {
  Reserve(text.size());
  Copy(at_, text.data(), text.size());
  at_ += text.size();
}

void JsonWriter::Raw(char text) {
  Reserve(1);
  *at_++ = text;
}

void JsonWriter::Number(int64_t value) {
  Reserve(24);
  if (value >= 0 && value < 10) {
    *at_++ = char('0' + value);
  } else {
    at_ = std::to_chars(at_, at_ + 24, value).ptr;
  }
}

// The shortest digits that read back as the same value; plain for 0.0001 up to 15 digits before
// the point, else with an exponent: 1E-5, 1.5E+20.
void JsonWriter::Number(float value) {
  if (value == 0 || !std::isfinite(value)) return Raw('0');  // JSON has no infinity
  if (std::abs(value) < 1e6f && value == std::trunc(value)) return Number(int64_t(value));
  char text[32];  // "-d.ddde-XX"
  char* end = std::to_chars(text, text + sizeof text, value, std::chars_format::scientific).ptr;
  char* mark = std::find(text, end, 'e');
  int exponent = 0;
  // from_chars takes no plus sign, so that is skipped; a minus stays.
  std::from_chars(mark + (mark[1] == '+' ? 2 : 1), end, exponent);

  bool negative = text[0] == '-';
  std::string digits(text + negative, mark);
  if (digits.size() > 1) digits.erase(1, 1);
  if (negative) Raw('-');
  int count = int(digits.size());
  if (exponent < -4 || exponent > 14) {
    Raw(digits[0]);
    if (count > 1) Raw("." + digits.substr(1));
    Raw(exponent < 0 ? "E-" : "E+");
    Number(int64_t(std::abs(exponent)));
  } else if (exponent < 0) {
    // 1.5e-04 has the digits 15 and exponent -4: three zeros give 0.00015.
    Raw("0." + std::string(-exponent - 1, '0') + digits);
  } else if (count <= exponent + 1) {
    // 1.5e+06 gets five zeros: 1500000.
    Raw(digits + std::string(exponent + 1 - count, '0'));
  } else {
    // 1.25e+01 gets its point at index 2: 12.5.
    Raw(digits.insert(exponent + 1, 1, '.'));
  }
}

void JsonWriter::String(std::string_view value) {
  // Room for the case that every character needs six, so that the loop need not look.
  Reserve(6 * value.size() + 2);
  *at_++ = '"';
  for (char c : value) {
    // The cast keeps UTF-8 bytes from 0x80 up from counting as negative where char is signed; they
    // pass unchanged.
    if (c != '"' && c != '\\' && uint8_t(c) >= 0x20) {
      *at_++ = c;
      continue;
    }
    constexpr std::string_view kValues = "\"\\\b\t\n\f\r", kNames = "\"\\btnfr";
    *at_++ = '\\';
    size_t index = kValues.find(c);
    if (index != kValues.npos) {
      *at_++ = kNames[index];
    } else {
      constexpr std::string_view kHex = "0123456789abcdef";
      std::memcpy(at_, "u00", 3);
      at_[3] = kHex[c >> 4];
      at_[4] = kHex[c & 15];
      at_ += 5;
    }
  }
  *at_++ = '"';
}

void JsonWriter::Members(const void* record, const RecordPlan& plan) {
  if (plan.absent) return PresentMembers(record, plan);
  for (size_t i = 0; i < plan.count; ++i) {
    Raw(plan.Prefix(i));
    plan.writers[i](*this, record);
  }
  Raw('}');
}

void JsonWriter::PresentMembers(const void* record, const RecordPlan& plan) {
  char before = '{';
  for (size_t i = 0; i < plan.count; ++i) {
    if (plan.absent[i](record)) continue;
    Raw(std::exchange(before, ','));
    // Drops the prefix's own brace or comma, because the first member present need not be the
    // first in the plan.
    Raw(plan.Prefix(i).substr(1));
    plan.writers[i](*this, record);
  }
  Raw(before == '{' ? "{}" : "}");
}

// Call this last: at_ and end_ are not reset after the text moves out.
std::string JsonWriter::Take() {
  text_.resize(at_ - text_.data());
  return std::move(text_);
}

std::string WriteRecord(const void* record, const RecordPlan& plan) {
  JsonWriter out;
  out.Members(record, plan);
  return out.Take();
}

}  // namespace wire
