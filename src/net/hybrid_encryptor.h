#pragma once

#include <string>
#include <string_view>

namespace game {

// Hides the payload of single messages from everyone but the server: a new AES key for each
// message, and that key under the server's public RSA key. Everything comes out as Base64.
class HybridEncryptor {
 public:
  static constexpr int DEFAULT_KEY_BIT_SIZE = 256;
  static constexpr int DEFAULT_MAC_BIT_SIZE = 128;
  static constexpr int DEFAULT_NONCE_BIT_SIZE = 96;

  // The server's key as PEM text.
  explicit HybridEncryptor(std::string pubKey) : pubKey_(std::move(pubKey)) {}
  void SetPubKey(std::string pubKey) { pubKey_ = std::move(pubKey); }

  // Throws std::runtime_error when the public key can't be used.
  void Encrypt(std::string_view message, std::string& encryptedSessionKey,
               std::string& encryptedMessage) const;

  // A key as it travels: as Base64 text.
  static std::string GetNewAESKey();
  // Nonce, encrypted text and tag.
  static std::string EncryptAESGCM(std::string_view message, std::string_view key);
  static std::string EncryptRSAPublic(std::string_view message, const std::string& publicKey);

 private:
  std::string pubKey_;
};

}  // namespace game
