/*
 * Reads truth values, strings, pairs and colours from text, and splits text into words. Pairs and
 * the alpha of a colour go through the number template of the header, and results are built in
 * locals so that a failure leaves the caller's value alone.
 */
#include "engine/values.h"

#include <algorithm>

#include "engine/theme.h"

namespace engine {
namespace {

bool ReadHex(std::string_view text, Color& value) {
  if (text.size() != 6 && text.size() != 8) return false;
  uint32_t bits = 0;
  // Parsing stops at the first character that is no hex digit, so "12G456" is caught by comparing
  // the end.
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), bits, 16);
  if (error != std::errc() || end != text.data() + text.size()) return false;
  // Six digits get a full alpha: FF8000 becomes FF8000FF, read as 1, about 0.5, 0 and 1.
  if (text.size() == 6) bits = bits << 8 | 0xFF;
  auto part = [bits](int shift) { return static_cast<float>(bits >> shift & 0xFF) / 255; };
  value = {part(24), part(16), part(8), part(0)};
  return true;
}

}  // namespace

bool ReadValue(std::string_view text, bool& value) {
  if (text != "true" && text != "false") return false;
  value = text == "true";
  return true;
}

bool ReadValue(std::string_view text, std::string& value) {
  value = text;
  return true;
}

bool ReadValue(std::string_view text, Vec2& value) {
  // Without a space, npos makes substr take the whole text. Two spaces in a row fail, as the
  // second number would begin with a blank.
  size_t space = text.find(' ');
  Vec2 read;
  if (!ReadValue(text.substr(0, space), read.x)) return false;
  read.y = read.x;
  if (space != text.npos && !ReadValue(text.substr(space + 1), read.y)) return false;
  value = read;
  return true;
}

bool ReadValue(std::string_view text, Color& value) {
  if (text.starts_with('#')) return ReadHex(text.substr(1), value);
  size_t space = text.find(' ');
  Color read;
  if (!theme::FindColor(text.substr(0, space), read)) return false;
  if (space != text.npos && !ReadValue(text.substr(space + 1), read.a)) return false;
  value = read;
  return true;
}

std::vector<std::string_view> Words(std::string_view text) {
  constexpr std::string_view kBlanks = " \n\t\r";
  std::vector<std::string_view> words;
  while (true) {
    size_t start = text.find_first_not_of(kBlanks);
    if (start == text.npos) return words;
    // The last word has no blank behind it, so npos is cut to the size. The words are views into
    // the caller's text and last no longer than it.
    size_t end = std::min(text.find_first_of(kBlanks, start), text.size());
    words.push_back(text.substr(start, end - start));
    text.remove_prefix(end);
  }
}

}  // namespace engine
