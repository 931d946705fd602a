/*
 * Derives one key per owner from the kept letters and the device prefix, and uses it in both
 * directions.
 */
#include "foundation/local_cipher.h"

#include "engine/crypto.h"
#include "engine/files.h"
#include "foundation/device.h"

namespace game {

using namespace engine;

// key_ reads letters_, so letters_ must stay declared before it in the class.
LocalCipher::LocalCipher(std::string_view owner)
    : letters_(files::DataFolder() + "/keys/" + std::string(owner), 4),
      key_(letters_.Text() + Device::GetDeviceIdPrefix()) {}

std::optional<std::string> LocalCipher::Encrypt(std::string_view text) const {
  // Asked before the check for empty text, so even that gives none when keeping fails.
  if (!letters_.Keep()) return std::nullopt;
  if (text.empty()) return "";
  return crypto::ToBase64(crypto::EncryptDes(text, key_, key_));
}

std::optional<std::string> LocalCipher::Decrypt(std::string_view sealed) const {
  if (sealed.empty()) return "";
  std::optional<std::string> bytes = crypto::FromBase64(sealed);
  return bytes ? crypto::DecryptDes(*bytes, key_, key_) : std::nullopt;
}

}  // namespace game
