#pragma once

#include <string>
#include <string_view>

#include "foundation/lang.h"

namespace game {

// What can be told from a text or a phone about its language.
class YrLangHelper {
 public:
  static bool HasArabicCharacters(std::string_view text);
  static bool HasBengaliCharacters(std::string_view text);
  static bool HasHindiCharacters(std::string_view text);
  // The first of Arabic, Bengali and Hindi that the text has letters of, else English.
  static Lang GetFirstLang(std::string_view text);
  // Whether a chat message is one of the ready phrases, which are shown by their tag.
  static bool IsFastChat(std::string_view text);
  // The phone's language in two capital letters; "EN" for one that is not known.
  static std::string GetISOCodeFromSystemLanguage();
};

}  // namespace game
