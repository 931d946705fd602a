/*
 * Checks what a player typed, each function for one kind of input, and gives the tag of the first
 * fault found or an empty text.
 */
#include "social/typed_text.h"

#include <algorithm>
#include <charconv>
#include <cstdint>
#include <string>

#include "engine/characters.h"

namespace game {

using characters::IsWritten;
using characters::Signs;

std::string_view FindCodeError(std::string_view text) {
  int32_t number = 0;
  const char* end = text.data() + text.size();
  auto [at, error] = std::from_chars(text.data(), end, number);
  // The number must reach to the end: "12a" stops at the a and fails, as do an empty text and a
  // number above 2147483647.
  return error == std::errc() && at == end ? "" : "CODE_ONLY_NUM";
}

std::string_view FindNameError(std::string_view text) {
  std::string letters(text);
  // Spaces don't count, so "Ann Lee" is checked as "AnnLee" and a name of blanks is empty.
  std::erase(letters, ' ');
  if (letters.empty()) return "CODE_EMPTY_ERR";
  return IsWritten(letters, Signs::kLetters) ? "" : "CODE_ONLY_ALPHA";
}

std::string_view FindReferralError(std::string_view text, std::string_view ownCode) {
  constexpr size_t kLength = 8;
  if (characters::Count(text) != kLength || text == ownCode) return "INVALID_INVITE_CODE";
  return IsWritten(text, Signs::kLettersAndDigits) ? "" : "CODE_ONLY_ALPHA_NUM";
}

}  // namespace game
