/*
 * Keeps keys and values in a map that mirrors a text file with a line for each pair. Every access
 * loads the file first if that has not happened yet, and a change writes the whole file anew.
 * Nothing here locks, so calls must not overlap.
 */
#include "engine/preferences.h"

#include <charconv>
#include <sstream>

#include "engine/files.h"

namespace engine {
namespace {

// A line is a key and a value with a tab between them; neither can hold one, nor a line's end.
std::string Escape(std::string_view text) {
  std::string escaped;
  for (char c : text) {
    if (c == '\\') {
      // Doubled, so that a backslash followed by an n in the text does not come back as a line's
      // end.
      escaped += "\\\\";
    } else if (c == '\n') {
      escaped += "\\n";
    } else if (c == '\t') {
      escaped += "\\t";
    } else {
      escaped += c;
    }
  }
  return escaped;
}

std::string Unescape(std::string_view text) {
  std::string plain;
  for (size_t i = 0; i < text.size(); ++i) {
    // A backslash at the very end stands for itself.
    if (text[i] == '\\' && i + 1 < text.size()) {
      char next = text[++i];
      plain += next == 'n' ? '\n' : next == 't' ? '\t' : next;
    } else {
      plain += text[i];
    }
  }
  return plain;
}

}  // namespace

void Preferences::Load() {
  if (loaded_) return;
  // Set before reading, so that a missing file is not looked for at each access.
  loaded_ = true;
  std::istringstream lines(files::Read(file_).value_or(""));
  for (std::string line; std::getline(lines, line);) {
    size_t tab = line.find('\t');
    // Split before unescaping: the first real tab is the separator, as those in the texts are
    // escaped. Lines without a value are skipped.
    if (tab == line.npos || tab + 1 == line.size()) continue;
    values_[Unescape(line.substr(0, tab))] = Unescape(line.substr(tab + 1));
  }
}

int Preferences::GetInt(const std::string& key, int otherwise) {
  Load();
  auto found = values_.find(key);
  if (found == values_.end() || found->second[0] != 'i') return otherwise;
  const std::string& text = found->second;
  int value = otherwise;
  // Leaves the default in place when there is no number or it does not fit an int.
  std::from_chars(text.data() + 1, text.data() + text.size(), value);
  return value;
}

std::string Preferences::GetString(const std::string& key, const std::string& otherwise) {
  Load();
  auto found = values_.find(key);
  return found == values_.end() || found->second[0] != 's' ? otherwise : found->second.substr(1);
}

void Preferences::SetInt(const std::string& key, int value) {
  Set(key, "i" + std::to_string(value));
}
void Preferences::SetString(const std::string& key, const std::string& value) {
  Set(key, "s" + value);
}

void Preferences::Set(const std::string& key, std::string value) {
  Load();
  // A new key starts out empty, which no value with its kind in front equals, so even an empty
  // string is saved the first time.
  std::string& stored = values_[key];
  if (stored == value) return;
  stored = std::move(value);
  Save();
}

void Preferences::Delete(const std::string& key) {
  Load();
  if (values_.erase(key) > 0) Save();
}

void Preferences::Save() {
  std::string content;
  for (const auto& [key, value] : values_) content += Escape(key) + "\t" + Escape(value) + "\n";
  // What can't be saved still holds for this run.
  files::Write(file_, content);
}

}  // namespace engine
