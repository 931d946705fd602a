/*
 * Counts, cuts, compares and cleans UTF-8 texts by the characters that a reader sees. Count,
 * First, Next and Previous rest on Bounds, which asks Pango where a cursor may stand. NameKey and
 * PlainDigits pass their text through Sound first, because they walk it up to the closing zero and
 * need valid UTF-8 on the way.
 */
#include "engine/characters.h"

#include <pango/pango.h>

#include <algorithm>
#include <vector>

namespace engine::characters {
namespace {

// The same with a blank for each byte that is zero or no UTF-8: Pango would write past its marks.
std::string Plain(std::string_view text) {
  std::string plain(text);
  const char* end = plain.data() + plain.size();
  for (const char* at = plain.data(); !g_utf8_validate(at, end - at, &at);) {
    // One byte for one byte, so the length stays and positions found in the copy hold in the
    // caller's text.
    plain[static_cast<size_t>(at - plain.data())] = ' ';
  }
  return plain;
}

// Where characters start, and the end of the text. Accents can be stacked on a letter without end;
// what is longer than any true character counts as several.
std::vector<size_t> Bounds(std::string_view outside) {
  constexpr size_t kLongest = 64;
  std::string text = Plain(outside);
  int length = static_cast<int>(text.size());
  glong points = g_utf8_strlen(text.data(), length);
  // Pango wants one mark for each code point and one more for the end.
  std::vector<PangoLogAttr> marks(points + 1);
  pango_get_log_attrs(text.data(), length, -1, pango_language_get_default(), marks.data(),
                      static_cast<int>(marks.size()));
  std::vector<size_t> bounds;
  const char* at = text.data();
  for (glong i = 0; i <= points; ++i) {
    size_t place = at - text.data();
    // An "a" with 100 accents of 2 bytes each is 201 bytes long. Its bounds are 0, 65, 129, 193
    // and 201, so it counts as four characters, and no cut falls inside a code point.
    bool isTooLong = !bounds.empty() && place - bounds.back() >= kLongest;
    if (marks[i].is_cursor_position || isTooLong || i == points) bounds.push_back(place);
    if (i < points) at = g_utf8_next_char(at);
  }
  return bounds;
}

}  // namespace

size_t Count(std::string_view text) { return text.empty() ? 0 : Bounds(text).size() - 1; }

std::string_view First(std::string_view text, size_t count) {
  // No character is shorter than a byte.
  if (text.size() <= count) return text;
  std::vector<size_t> bounds = Bounds(text);
  return text.substr(0, bounds[std::min(count, bounds.size() - 1)]);
}

size_t Next(std::string_view text, size_t position) {
  if (position >= text.size()) return text.size();
  std::vector<size_t> bounds = Bounds(text);
  // There is always a bound to find, since the last one is the text's size and the position is
  // below it. From inside a character this leads to its end: with bounds 0, 3 and 4, position 1
  // gives 3.
  return *std::ranges::upper_bound(bounds, position);
}

size_t Previous(std::string_view text, size_t position) {
  if (position == 0 || text.empty()) return 0;
  std::vector<size_t> bounds = Bounds(text);
  // With bounds 0, 3 and 4, position 3 gives 0, and so does position 1 inside the first character.
  return *(std::ranges::lower_bound(bounds, std::min(position, text.size())) - 1);
}

namespace {

// A text that the library made for us.
std::string Take(char* made) {
  std::string text = made ? made : "";
  g_free(made);
  return text;
}

// Small letters without accents.
std::string NameKey(std::string_view name) {
  std::string sound = Sound(name);
  // Taking letters apart turns "É" into "E" and the accent U+0301. Case folding makes the "E"
  // small, and the loop drops the accent, which leaves "e".
  std::string apart = Take(g_utf8_normalize(sound.data(), gssize(sound.size()), G_NORMALIZE_ALL));
  std::string small = Take(g_utf8_casefold(apart.data(), gssize(apart.size()))), key;
  for (const char* at = small.data(); *at; at = g_utf8_next_char(at)) {
    gunichar sign = g_utf8_get_char(at);
    bool isAccent = sign >= 0x300 && sign < 0x370;
    if (!isAccent) key.append(at, size_t(g_utf8_next_char(at) - at));
  }
  return key;
}

}  // namespace

std::string Upper(std::string_view text) {
  return Take(g_utf8_strup(text.data(), gssize(text.size())));
}

std::string Lower(std::string_view text) {
  return Take(g_utf8_strdown(text.data(), gssize(text.size())));
}

std::string Title(std::string_view text) {
  std::string title;
  while (!text.empty()) {
    // The word keeps its blank: "anna lee" is cut into "anna " and "lee". Without a blank, find
    // gives npos and the minimum takes the rest.
    size_t end = std::min(text.find(' '), text.size() - 1) + 1;
    std::string_view first = First(text.substr(0, end), 1);
    title += Upper(first) + Lower(text.substr(first.size(), end - first.size()));
    text.remove_prefix(end);
  }
  return title;
}

int Compare(std::string_view first, std::string_view second) {
  int order = NameKey(first).compare(NameKey(second));
  // Names with equal keys are ordered by their bytes, so "Zoe" comes before "Zoë" and only
  // identical texts give 0.
  return order ? order : first.compare(second);
}

bool IsWritten(std::string_view text, Signs signs) {
  const char* end = text.data() + text.size();
  if (!g_utf8_validate(text.data(), static_cast<gssize>(text.size()), nullptr)) return false;
  bool afterLetter = false;
  for (const char* at = text.data(); at < end; at = g_utf8_next_char(at)) {
    gunichar sign = g_utf8_get_char(at);
    bool letter = g_unichar_isalpha(sign) || (afterLetter && g_unichar_ismark(sign));
    bool digit = signs == Signs::kLettersAndDigits && g_unichar_isdigit(sign);
    if (!letter && !digit) return false;
    // A mark after a letter counts as a letter itself, so several can follow each other. At the
    // start or after a digit a mark is refused.
    afterLetter = letter;
  }
  return !text.empty();
}

std::string PlainDigits(std::string_view text) {
  std::string sound = Sound(text), plain;
  for (const char* at = sound.data(); *at; at = g_utf8_next_char(at)) {
    int digit = g_unichar_digit_value(g_utf8_get_char(at));
    digit < 0 ? plain.append(at, size_t(g_utf8_next_char(at) - at)) : plain += char('0' + digit);
  }
  return plain;
}

// U+2068 and U+2069 enclose the name. They add 6 bytes, which a later comparison or length would
// include.
std::string Isolated(std::string_view text) { return "\u2068" + std::string(text) + "\u2069"; }

std::string Sound(std::string_view text) {
  std::string sound;
  while (!text.empty()) {
    const char* end = nullptr;
    g_utf8_validate(text.data(), static_cast<gssize>(text.size()), &end);
    size_t good = end - text.data();
    sound.append(text.substr(0, good));
    // Skips the one byte at which validation stopped, a zero byte included, and goes on behind it.
    // Unlike in Plain the text gets shorter, so positions don't carry over.
    text.remove_prefix(std::min(good + 1, text.size()));
  }
  return sound;
}

}  // namespace engine::characters
