/*
 * Reads a list of JSON records piece by piece and writes it back when it has changed. Load keeps
 * the text in saved_, and Split returns views into it, so they hold until saved_ changes. Store
 * compares new text with saved_ to spare needless writes.
 */
#include "server/record_file.h"

#include <cstdio>
#include <filesystem>
#include <utility>

#include "engine/files.h"

namespace server {

namespace fs = std::filesystem;

namespace {

// The text of each record, as far as there are whole ones.
std::vector<std::string_view> Split(std::string_view text, bool& isWhole) {
  // The outer object is depth 1 and its list depth 2, so a bracket opened at depth 2 begins a
  // record: {"a":[{"b":[1]}]} yields {"b":[1]}.
  constexpr int kInList = 2;
  std::vector<std::string_view> records;
  int depth = 0;
  size_t start = 0;
  bool isQuoted = false;
  for (size_t at = 0; at < text.size(); ++at) {
    char sign = text[at];
    // Skips the sign after a backslash, so that an escaped quote does not end the string.
    if (isQuoted && sign == '\\') {
      ++at;
    } else if (sign == '"') {
      isQuoted = !isQuoted;
    } else if (isQuoted) {
      continue;
    } else if (sign == '{' || sign == '[') {
      if (depth++ == kInList) start = at;
    } else if (sign == '}' || sign == ']') {
      if (--depth == kInList) records.push_back(text.substr(start, at + 1 - start));
    }
  }
  isWhole = depth == 0 && !isQuoted && text.starts_with('{');
  return records;
}

}  // namespace

void PutAside(const std::string& file, const std::string& reason) {
  std::error_code error;
  std::string aside = file + ".damaged";
  for (int i = 2; fs::exists(aside, error); ++i) aside = file + ".damaged" + std::to_string(i);
  // The file stays until a good one takes its place.
  fs::create_hard_link(file, aside, error);
  // Where no hard link can be made, the file itself moves.
  if (error) fs::rename(file, aside, error);
  std::fprintf(stderr, "server: %s is damaged (%s); it is kept as %s\n", file.c_str(),
               reason.c_str(), aside.c_str());
}

std::vector<std::string_view> RecordFile::Load(std::string& damage) {
  auto text = engine::files::Read(file_);
  std::error_code error;
  if (!text && fs::exists(file_, error)) damage = "it can't be read";
  if (!text) return {};
  saved_ = std::move(*text);
  bool isWhole = false;
  auto records = Split(saved_, isWhole);
  if (!isWhole) damage = "it is not whole";
  return records;
}

bool RecordFile::Store(std::string text) {
  if (text == saved_) return true;
  // After a failure saved_ keeps the old text, so storing the same records again tries once more.
  // Failures in a row are reported once.
  bool wasStuck = std::exchange(isStuck_, !engine::files::Write(file_, text));
  if (!isStuck_) saved_ = std::move(text);
  if (isStuck_ && !wasStuck) std::fprintf(stderr, "server: can't write %s\n", file_.c_str());
  return !isStuck_;
}

}  // namespace server
