#include "foundation/local_cipher.h"

#include <algorithm>

#include "engine/crypto.h"
#include "engine/files.h"
#include "foundation/device.h"

namespace game {

using namespace engine;

namespace {

constexpr size_t kLetters = 4;

bool IsLetter(char c) { return c >= 'a' && c <= 'z'; }

std::string DrawLetters() {
  std::string letters = crypto::RandomBytes(kLetters);
  for (char& c : letters) c = static_cast<char>('a' + static_cast<unsigned char>(c) % 26);
  return letters;
}

}  // namespace

LocalCipher::LocalCipher(std::string_view owner)
    : file_(files::DataFolder() + "/keys/" + std::string(owner)),
      letters_(files::Read(file_).value_or("")) {
  if (letters_.size() != kLetters || !std::ranges::all_of(letters_, IsLetter)) {
    letters_ = DrawLetters();
    KeepLetters();
  }
  key_ = letters_ + Device::GetDeviceIdPrefix();
}

bool LocalCipher::KeepLetters() const {
  return files::Read(file_) == letters_ || files::Write(file_, letters_);
}

std::optional<std::string> LocalCipher::Encrypt(std::string_view text) const {
  if (!KeepLetters()) return std::nullopt;
  if (text.empty()) return "";
  return crypto::ToBase64(crypto::EncryptDes(text, key_, key_));
}

std::optional<std::string> LocalCipher::Decrypt(std::string_view sealed) const {
  if (sealed.empty()) return "";
  std::optional<std::string> bytes = crypto::FromBase64(sealed);
  return bytes ? crypto::DecryptDes(*bytes, key_, key_) : std::nullopt;
}

}  // namespace game
