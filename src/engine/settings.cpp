/*
 * Looks up a setting by name, and the first place that has it wins: values set while running, the
 * environment, the file in the data folder, then the one beside the program. The files are read
 * once, when a lookup first gets that far, so later edits to them go unseen.
 */
#include "engine/settings.h"

#include <SDL.h>

#include <cstdlib>
#include <map>
#include <sstream>

#include "engine/files.h"

namespace engine::settings {
namespace {

using Values = std::map<std::string, std::string>;

std::string_view Trim(std::string_view text) {
  constexpr std::string_view kBlanks = " \t\r";
  size_t start = text.find_first_not_of(kBlanks);
  if (start == text.npos) return {};
  return text.substr(start, text.find_last_not_of(kBlanks) - start + 1);
}

// "name = value" lines; a line that begins with "#" is a remark.
Values ReadFile(const std::string& path) {
  Values values;
  std::istringstream lines(files::Read(path).value_or(""));
  for (std::string line; std::getline(lines, line);) {
    // Only the first "=" splits, so "a = b=c" gives "b=c". A name that comes twice keeps its last
    // value.
    size_t equals = line.find('=');
    if (equals == line.npos || Trim(line).starts_with('#')) continue;
    std::string_view text = line;
    values[std::string(Trim(text.substr(0, equals)))] = Trim(text.substr(equals + 1));
  }
  return values;
}

std::string ProgramFolder() {
  char* base = SDL_GetBasePath();
  // Without a base path the bare file name is left, which is looked for in the working folder.
  std::string folder = base ? base : "";
  SDL_free(base);
  return folder;
}

Values ReadFiles() {
  Values values = ReadFile(files::DataFolder() + "/pawnhall.conf");
  // A merge keeps the names that are already there, so the data folder wins.
  values.merge(ReadFile(ProgramFolder() + "pawnhall.conf"));
  return values;
}

Values& Given() {
  static Values values;
  return values;
}

std::string VariableOf(const std::string& name) {
  std::string variable = "PAWNHALL_";
  // Only a to z change: "log_size" becomes PAWNHALL_LOG_SIZE.
  for (char c : name) variable += static_cast<char>(c >= 'a' && c <= 'z' ? c - 'a' + 'A' : c);
  return variable;
}

}  // namespace

std::string Get(const std::string& name, const std::string& otherwise) {
  if (auto given = Given().find(name); given != Given().end()) return given->second;
  // A variable that is set but empty counts as a value.
  if (const char* value = std::getenv(VariableOf(name).c_str())) return value;
  static const Values stored = ReadFiles();
  auto found = stored.find(name);
  return found == stored.end() ? otherwise : found->second;
}

void Set(const std::string& name, const std::string& value) { Given()[name] = value; }

}  // namespace engine::settings
