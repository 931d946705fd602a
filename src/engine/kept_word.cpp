/*
 * Draws a word once and keeps it in a file and its copy. The constructor takes the first of them
 * that holds a fitting word, draws one if neither does, and lets Keep mend the files.
 */
#include "engine/kept_word.h"

#include <algorithm>

#include "engine/crypto.h"
#include "engine/files.h"

namespace engine {
namespace {

bool IsLetterOrDigit(char c) { return (c >= 'a' && c <= 'z') || (c >= '0' && c <= '9'); }

std::string Draw(size_t length) {
  std::string word = crypto::RandomBytes(length);
  // Unsigned, as a negative remainder would fall before 'a'; byte 200 gives 18, an 's'.
  for (char& c : word) c = static_cast<char>('a' + static_cast<unsigned char>(c) % 26);
  return word;
}

}  // namespace

KeptWord::KeptWord(const std::string& file, size_t length) : files_{file, file + ".copy"} {
  for (const std::string& kept : files_) {
    text_ = files::Read(kept).value_or("");
    if (text_.size() == length && std::ranges::all_of(text_, IsLetterOrDigit)) break;
    text_.clear();
  }
  if (text_.empty()) text_ = Draw(length);
  Keep();
}

// Counts instead of stopping at the first success, so that the second file is mended too.
bool KeptWord::Keep() const {
  auto holds = [&](const std::string& file) {
    return files::Read(file) == text_ || files::Write(file, text_);
  };
  return std::ranges::count_if(files_, holds) > 0;
}

}  // namespace engine
