#include <gtest/gtest.h>

#include <algorithm>
#include <array>
#include <filesystem>
#include <fstream>
#include <string>

#include "engine/files.h"
#include "engine/resources.h"

namespace game {
namespace {

// Calls whose first text is a tag, even when it is a single word.
constexpr auto kTakeTags = std::to_array<std::string_view>(
    {"GetLocaleString(", "GetLocaleReplace(", "SetLocaleString(", "SetLocaleText(", "SetTag("});

bool IsCapital(char c) { return c >= 'A' && c <= 'Z'; }
bool IsPart(char c) { return IsCapital(c) || (c >= '0' && c <= '9') || c == '_'; }
bool IsTag(std::string_view text) {
  return text.size() > 1 && IsCapital(text[0]) && text.back() != '_' &&
         std::ranges::all_of(text, IsPart);
}

// Words with an underscore between them are nothing but tags in the game's code; other capitals can
// be codes of the protocol.
bool IsTagInCode(std::string_view before, std::string_view text) {
  if (!IsTag(text)) return false;
  return text.find('_') != text.npos || std::ranges::any_of(kTakeTags, [&](std::string_view call) {
           size_t at = before.rfind(call);
           return at != before.npos && before.find('"', at) == before.npos;
         });
}

// In a layout every word in capitals is a tag: text="PLAY", heading="PLAY".
bool IsTagInLayout(std::string_view, std::string_view text) { return IsTag(text); }

// The table has the word as a tag, or as a place for a name or number inside a text.
bool IsKnown(const std::string& table, const std::string& word) {
  for (size_t at = table.find(word); at != table.npos; at = table.find(word, at + 1)) {
    char before = table[at - 1], after = table[at + word.size()];
    bool isTag = before == '"' && after == '"';
    if (isTag ? table.compare(at - 5, 5, "\"k\":\"") == 0 : !IsPart(before) && !IsPart(after)) {
      return true;
    }
  }
  return false;
}

using Rule = bool (*)(std::string_view before, std::string_view text);

// Special events bring some rows along.
constexpr const char* kEvents = "server/bundles";

std::string ReadTables() {
  std::string tables = engine::resources::Read("Config/locale").value();
  for (const auto& file : std::filesystem::recursive_directory_iterator(kEvents)) {
    if (file.path().filename() != "event-locale.json") continue;
    tables += engine::files::Read(file.path()).value();
  }
  return tables;
}

void ExpectRows(const std::string& folder, std::string_view endings, Rule isTag) {
  const std::string table = ReadTables();
  for (const auto& file : std::filesystem::recursive_directory_iterator(folder)) {
    std::string ending = file.path().extension();
    if (ending.empty() || endings.find(ending) == endings.npos) continue;
    std::ifstream lines(file.path());
    int number = 0;
    for (std::string line; std::getline(lines, line);) {
      ++number;
      size_t end = 0;
      for (size_t at = line.find('"'); at != line.npos; at = line.find('"', end + 1)) {
        end = line.find('"', at + 1);
        if (end == line.npos) break;
        std::string text = line.substr(at + 1, end - at - 1);
        if (isTag(line.substr(0, at), text)) {
          EXPECT_TRUE(IsKnown(table, text))
              << file.path().string() << ":" << number << ": " << text << " has no row";
        }
      }
    }
  }
}

TEST(Tags, OfCodeAndLayoutsHaveRows) {
  ExpectRows(engine::resources::Folder() + "screens", ".xml", IsTagInLayout);
  ExpectRows(kEvents, ".xml", IsTagInLayout);
  for (const auto& folder : std::filesystem::directory_iterator("src")) {
    std::string name = folder.path().filename();
    if (name != "engine" && name != "wire" && name != "rules") {
      ExpectRows(folder.path(), ".h .cpp", IsTagInCode);
    }
  }
}

}  // namespace
}  // namespace game
