#include "server/record_file.h"

#include "engine/files.h"

namespace server {
namespace {

// The text of each record. None when the end of the file is missing.
std::vector<std::string_view> Split(std::string_view text, bool& isWhole) {
  constexpr int kInList = 2;
  std::vector<std::string_view> records;
  int depth = 0;
  size_t start = 0;
  bool isQuoted = false;
  for (size_t at = 0; at < text.size(); ++at) {
    char sign = text[at];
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
  isWhole = depth == 0 && !isQuoted && !text.empty();
  return records;
}

}  // namespace

std::vector<std::string_view> RecordFile::Load() {
  auto text = engine::files::Read(file_);
  if (!text) return {};
  saved_ = std::move(*text);
  bool isWhole = false;
  auto records = Split(saved_, isWhole);
  if (!isWhole) throw std::runtime_error(file_ + ": its end is missing");
  return records;
}

void RecordFile::Store(std::string text) {
  if (text != saved_ && engine::files::Write(file_, text)) saved_ = std::move(text);
}

}  // namespace server
