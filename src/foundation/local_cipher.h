#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/kept_word.h"

namespace game {

using namespace engine;

// How the game's own files are encrypted: DES and Base64, with a key made of four letters that this
// installation drew for the files' owner, and of the phone's identifier. Make it on the main
// thread; any thread may use it.
class LocalCipher {
 public:
  // The letters are kept in files of that name, apart from what they protect.
  explicit LocalCipher(std::string_view owner);

  // None while the letters can't be kept: what is encrypted now could not be read again.
  std::optional<std::string> Encrypt(std::string_view text) const;
  // None when the text is damaged or comes from another phone. An empty text stays empty.
  std::optional<std::string> Decrypt(std::string_view sealed) const;

 private:
  KeptWord letters_;
  std::string key_;
};

}  // namespace game
