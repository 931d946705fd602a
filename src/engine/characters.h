#pragma once

#include <string>
#include <string_view>

namespace engine::characters {

// Texts are UTF-8. A character here is what a reader counts as one: a letter with its accents and
// vowel signs, or a whole emoji. Positions are in bytes.
size_t Count(std::string_view text);
// The first `count` characters.
std::string_view First(std::string_view text, size_t count);
size_t Next(std::string_view text, size_t position);
size_t Previous(std::string_view text, size_t position);
// In capital letters; scripts that have none stay.
std::string Upper(std::string_view text);
std::string Lower(std::string_view text);
// Each word with a capital letter and small ones.
std::string Title(std::string_view text);
// Below 0 when the first stands before the other in a list of names: capitals and accents don't
// matter much.
int Compare(std::string_view first, std::string_view second);
// Whether there is nothing but letters, or letters and digits, of any script. Accents and vowel
// signs belong to their letters.
enum class Signs { kLetters, kLettersAndDigits };
bool IsWritten(std::string_view text, Signs signs);
// With the digits of every script as 0 to 9: "٧५3" becomes "753".
std::string PlainDigits(std::string_view text);
// For a name amid other words: neither changes the order of the other, whatever their scripts.
std::string Isolated(std::string_view text);
// Without bytes that are not UTF-8.
std::string Sound(std::string_view text);

}  // namespace engine::characters
