/*
 * Checks that the string table is complete in each listed language, that a translation keeps the
 * placeholders of the English text, and that the rows are in strict order of their tags.
 */
#include <algorithm>
#include <cctype>
#include <vector>

#include "tests/wire/documents/document.h"

namespace wire {
namespace {

// Pairs a name for messages with a pointer to the member, so one loop can reach the same column in
// each row.
constexpr struct {
  const char* name;
  Text LocaleTag::*text;
} kLanguages[] = {
    {"English", &LocaleTag::english},       {"Urdu", &LocaleTag::urdu},
    {"Arabic", &LocaleTag::arabic},         {"Dutch", &LocaleTag::dutch},
    {"Spanish", &LocaleTag::spanish},       {"Portuguese", &LocaleTag::portguese},
    {"Indonesian", &LocaleTag::indonesian}, {"Bengali", &LocaleTag::bengali},
};

// What the game replaces in a text: numbers and words in capitals, such as TIME_LEFT, VAL or X.
std::vector<std::string> Placeholders(const std::string& text) {
  std::vector<std::string> found;
  std::string word;
  auto isPart = [](char c) { return std::isalnum(static_cast<unsigned char>(c)) || c == '_'; };
  // The added space ends the last word, which would otherwise be lost.
  for (char c : text + " ") {
    if (isPart(c)) {
      word += c;
      continue;
    }
    // An empty word counts as capitals too, but falls out below for its length. So TIME_LEFT, X
    // and 5 are kept, while OK is too short and 2nd has small letters.
    bool capitals = std::none_of(word.begin(), word.end(), [](char l) { return std::islower(l); });
    bool number = std::any_of(word.begin(), word.end(), [](char l) { return std::isdigit(l); });
    if (capitals && (word.size() > 2 || word == "X" || number)) found.push_back(word);
    word.clear();
  }
  // Translations may change the order of the words, so the lists are sorted. Repeats stay, and so
  // they must match in number too.
  std::sort(found.begin(), found.end());
  return found;
}

TEST(StringTable, HasEveryTextInEveryLanguageWithTheSamePlaceholders) {
  for (const LocaleTag& row : ReadDocument<LocaleConfig>("locale").localeTags) {
    for (const auto& [name, text] : kLanguages) {
      EXPECT_FALSE((row.*text).empty()) << row.key << " has no text in " << name;
      // Arabic says "2 days" in one word.
      if (text == &LocaleTag::arabic && row.key.ends_with("S_2")) continue;
      EXPECT_EQ(Placeholders(row.*text), Placeholders(row.english)) << row.key << " in " << name;
    }
  }
}

TEST(StringTable, IsSortedByTagWithoutRepeats) {
  std::vector<std::string> tags;
  for (const LocaleTag& row : ReadDocument<LocaleConfig>("locale").localeTags) {
    if (!tags.empty()) {
      // Strictly less, so two rows with the same tag fail as well as rows out of order.
      EXPECT_LT(tags.back(), row.key);
    }
    tags.push_back(row.key);
  }
}

}  // namespace
}  // namespace wire
