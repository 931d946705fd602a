/*
 * Encrypts a message with a fresh AES key and that key with the server's RSA key. The receiver
 * undoes it in reverse: first the session key, then the message.
 */
#include "net/hybrid_encryptor.h"

#include <stdexcept>

#include "engine/crypto.h"

namespace game {

namespace crypto = engine::crypto;

void HybridEncryptor::Encrypt(std::string_view message, std::string& encryptedSessionKey,
                              std::string& encryptedMessage) const {
  std::string key = GetNewAESKey();
  std::string sealed = EncryptAESGCM(message, key);
  // RSA gets the key as Base64 text, 44 characters for 32 bytes, so the receiver decodes once more
  // after decrypting. If this throws, both outputs are still untouched.
  encryptedSessionKey = EncryptRSAPublic(key, pubKey_);
  encryptedMessage = std::move(sealed);
}

std::string HybridEncryptor::GetNewAESKey() {
  return crypto::ToBase64(crypto::RandomBytes(DEFAULT_KEY_BIT_SIZE / 8));
}

std::string HybridEncryptor::EncryptAESGCM(std::string_view message, std::string_view key) {
  auto bytes = crypto::FromBase64(key);
  if (!bytes) throw std::runtime_error("the session key is not Base64");
  // 96 / 8 = 12 new bytes for each call, put in front of the encrypted text because decryption
  // needs them.
  std::string nonce = crypto::RandomBytes(DEFAULT_NONCE_BIT_SIZE / 8);
  return crypto::ToBase64(nonce + crypto::EncryptAesGcm(message, *bytes, nonce));
}

std::string HybridEncryptor::EncryptRSAPublic(std::string_view message,
                                              const std::string& publicKey) {
  return crypto::ToBase64(crypto::EncryptRsa(message, publicKey));
}

}  // namespace game
