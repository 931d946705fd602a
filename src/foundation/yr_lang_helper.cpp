/*
 * Tells a text's language from the Unicode ranges of its letters, and the phone's from its
 * language code. The three script tests share one UTF-8 scanner, and GetFirstLang runs them in a
 * fixed order, so a text that mixes scripts gets the first match. The rest are look-ups in
 * constant tables.
 */
#include "foundation/yr_lang_helper.h"

#include <algorithm>
#include <array>
#include <initializer_list>

#include "engine/phone.h"
#include "engine/phone/device_facts.h"
#include "engine/world.h"

namespace game {
namespace {

constexpr auto kFastChat = std::to_array<std::string_view>(
    {"PLAY_FAST", "EAT_YOU", "RUN_SON", "DONT_KILL", "THANKS", "OOPS", "NICE_MOVE", "LOL", "MY_DAY",
     "UR_DAY", "GG", "WELL_PLAYED", "HI", "VOICE_CHAT", "NOT_NOW", "SWITCH_ON_VOICE_CHAT"});

constexpr auto kLanguages = std::to_array<std::string_view>(
    {"AF", "AR", "EU", "BY", "BG", "CA", "ZH", "CS", "DA", "NL", "EN", "ET", "FO", "FI",
     "FR", "DE", "EL", "IW", "HU", "IS", "IN", "IT", "JA", "KO", "LV", "LT", "NO", "PL",
     "PT", "RO", "RU", "SH", "SK", "SL", "ES", "SV", "TH", "TR", "UK", "VI"});

// Languages that phones call by another code than the table does.
constexpr struct {
  std::string_view phone, table;
} kOtherCodes[] = {{"BE", "BY"}, {"HE", "IW"}, {"ID", "IN"}, {"NB", "NO"},
                   {"NN", "NO"}, {"SR", "SH"}, {"HR", "SH"}, {"BS", "SH"}};

struct Range {
  char32_t first, last;
};

// The scripts asked for lie between U+0600 and U+FEFC: two bytes or three in UTF-8.
bool HasCharacters(std::string_view text, std::initializer_list<Range> ranges) {
  // Advances byte by byte. A continuation byte begins with the bits 10, so it fits neither lead
  // pattern and leaves the letter at 0, which lies in no range asked for.
  for (; !text.empty(); text.remove_prefix(1)) {
    auto byte = [&](size_t i) { return static_cast<unsigned char>(text[i]); };
    char32_t letter = 0;
    // The size checks keep a sequence that is cut off at the end from being read past the text.
    if (byte(0) >> 5 == 0b110 && text.size() >= 2) {
      // Five bits of the lead byte and six of the next: D8 A7 gives U+0627.
      letter = (byte(0) & 0x1F) << 6 | (byte(1) & 0x3F);
    } else if (byte(0) >> 4 == 0b1110 && text.size() >= 3) {
      // Four bits, then six and six: E0 A4 85 gives U+0905.
      letter = (byte(0) & 0x0F) << 12 | (byte(1) & 0x3F) << 6 | (byte(2) & 0x3F);
    }
    if (std::ranges::any_of(
            ranges, [&](Range range) { return letter >= range.first && letter <= range.last; })) {
      return true;
    }
  }
  return false;
}

}  // namespace

bool YrLangHelper::HasArabicCharacters(std::string_view text) {
  return HasCharacters(text,
                       {{0x0600, 0x06FF}, {0x0750, 0x077F}, {0xFB50, 0xFC3F}, {0xFE70, 0xFEFC}});
}
bool YrLangHelper::HasBengaliCharacters(std::string_view text) {
  return HasCharacters(text, {{0x0980, 0x09FF}});
}
bool YrLangHelper::HasHindiCharacters(std::string_view text) {
  return HasCharacters(text, {{0x0900, 0x097F}});
}

Lang YrLangHelper::GetFirstLang(std::string_view text) {
  if (HasArabicCharacters(text)) return Lang::Arabic;
  if (HasBengaliCharacters(text)) return Lang::Bengali;
  if (HasHindiCharacters(text)) return Lang::Hindi;
  return Lang::English;
}

bool YrLangHelper::IsFastChat(std::string_view text) {
  return std::ranges::find(kFastChat, text) != kFastChat.end();
}

std::string YrLangHelper::GetISOCodeFromSystemLanguage() {
  std::string code = ThePhone().device->Language();
  // Both tables hold capitals, so the code must be raised before it is compared.
  for (char& c : code) c = c >= 'a' && c <= 'z' ? char(c - 'a' + 'A') : c;
  for (const auto& other : kOtherCodes) {
    // The loop may run on after a hit, because no code on the table side is also a phone code in
    // this list.
    if (code == other.phone) code = other.table;
  }
  return std::ranges::find(kLanguages, code) == kLanguages.end() ? "EN" : code;
}

}  // namespace game
