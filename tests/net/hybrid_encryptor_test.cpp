/*
 * Encrypts messages for a key pair made on the spot, then opens them step by step with the private
 * key. This pins down the format that the reader depends on: an RSA-encrypted AES key, and a
 * Base64 text that holds the nonce, the ciphertext and the tag in that order.
 */
#include "net/hybrid_encryptor.h"

#include <gtest/gtest.h>
#include <openssl/evp.h>
#include <openssl/pem.h>
#include <openssl/rsa.h>

#include <memory>

#include "engine/crypto.h"

namespace game {
namespace {

namespace crypto = engine::crypto;

struct KeyPair {
  KeyPair() {
    std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)> pair(EVP_RSA_gen(2048), EVP_PKEY_free);
    publicKey = Pem([&](BIO* to) { PEM_write_bio_PUBKEY(to, pair.get()); });
    privateKey = Pem([&](BIO* to) {
      PEM_write_bio_PrivateKey(to, pair.get(), nullptr, nullptr, 0, nullptr, nullptr);
    });
  }
  template <class Write>
  static std::string Pem(Write write) {
    // The text belongs to the memory BIO, so it is copied into the returned string before the BIO
    // is freed at the end of the function.
    std::unique_ptr<BIO, decltype(&BIO_free)> memory(BIO_new(BIO_s_mem()), BIO_free);
    write(memory.get());
    char* text = nullptr;
    auto size = BIO_get_mem_data(memory.get(), &text);
    return {text, static_cast<size_t>(size)};
  }
  std::string publicKey, privateKey;
};

TEST(HybridEncryptor, CanBeReadByTheServerAlone) {
  KeyPair server;
  HybridEncryptor encryptor(server.publicKey);
  const std::string message = R"({"name":"Ánn 🎲"})";
  std::string key, sealed, otherKey, otherSealed;
  encryptor.Encrypt(message, key, sealed);
  encryptor.Encrypt(message, otherKey, otherSealed);
  // The same message must not give the same key or the same text twice.
  EXPECT_NE(key, otherKey);
  EXPECT_NE(sealed, otherSealed);

  // The key travels as the text of its Base64 form.
  std::string keyText = crypto::DecryptRsa(*crypto::FromBase64(key), server.privateKey).value();
  // 32 key bytes make 44 characters of Base64, padding included.
  EXPECT_EQ(keyText.size(), 44u);
  std::string bytes = *crypto::FromBase64(sealed);
  // 12 bytes of nonce stand in front and 16 bytes of tag behind. The size of the message counts
  // its UTF-8 bytes, not its characters.
  ASSERT_EQ(bytes.size(), 12 + message.size() + 16);
  EXPECT_EQ(
      crypto::DecryptAesGcm(bytes.substr(12), *crypto::FromBase64(keyText), bytes.substr(0, 12)),
      message);
}

TEST(HybridEncryptor, ThrowsWithoutAUsableKey) {
  // The constructor takes the bad text without complaint; the failure shows at the first
  // Encrypt(), and SetPubKey() can still mend it.
  HybridEncryptor encryptor("not a key");
  std::string key = "k", sealed = "s";
  EXPECT_THROW(encryptor.Encrypt("message", key, sealed), std::runtime_error);
  // The sender may go on with what it had.
  EXPECT_EQ(key + sealed, "ks");
  encryptor.SetPubKey(KeyPair().publicKey);
  encryptor.Encrypt("message", key, sealed);
  EXPECT_NE(key, "k");
}

}  // namespace
}  // namespace game
