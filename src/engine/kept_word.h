#pragma once

#include <array>
#include <string>

namespace engine {

// A word of random letters that an installation draws once and keeps for good, such as a part of a
// key. It stands in two files, because nothing can take the place of a lost one.
class KeptWord {
 public:
  KeptWord(const std::string& file, size_t length);

  const std::string& Text() const { return text_; }
  // Whether the next start will find it. What could not be written is tried again; any thread may
  // do so.
  bool Keep() const;

 private:
  std::array<std::string, 2> files_;
  std::string text_;
};

}  // namespace engine
