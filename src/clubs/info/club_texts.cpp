/*
 * Measures and checks the texts of a club and finds the names of languages. Lengths are counted in
 * UTF-16 units although the text is UTF-8, by looking at the first byte of each sign.
 */
#include "clubs/info/club_texts.h"

#include "account/config_manager.h"
#include "engine/characters.h"

namespace game {
namespace {

constexpr size_t kLongestName = 20;

// The first byte of a sign that takes two units; it has four.
bool IsPair(char byte) { return static_cast<unsigned char>(byte) >= 0xF0; }
// True for the bytes that follow the first one of a sign.
bool IsInside(char byte) { return (static_cast<unsigned char>(byte) & 0xC0) == 0x80; }

}  // namespace

size_t CountUnits(std::string_view text) {
  size_t units = 0;
  // "a", "é" and an emoji make 1 + 1 + 2 = 4 units, from 7 bytes.
  for (char byte : text) units += IsInside(byte) ? 0 : IsPair(byte) ? 2 : 1;
  return units;
}

std::string WithoutPairs(std::string_view text) {
  std::string left;
  bool isInPair = false;
  for (char byte : text) {
    // Set at the first byte and kept for those that follow, so a sign is dropped or kept whole.
    if (!IsInside(byte)) isInPair = IsPair(byte);
    if (!isInPair) left += byte;
  }
  return left;
}

std::string LanguageName(const std::string& code) {
  std::string upper = engine::characters::Upper(code);
  const wire::Text* name = The<ConfigManager>().GetLanguageMap().Get(upper);
  // A code that the map doesn't know is shown itself, in upper case.
  return name ? std::string(*name) : upper;
}

const char* FindNameFault(std::string_view name) {
  if (name.empty()) return "NAME_EMPTY";
  return CountUnits(name) > kLongestName ? "CHAR_LIMIT_EXECEDDED_CLUB_NAME" : nullptr;
}

}  // namespace game
