/*
 * Holds the RSA key pair of the server and opens what clients have encrypted with its public half.
 * The constructor loads the private key or makes a new one, and keeps both halves as PEM text.
 * Decrypt first opens the session key with RSA, and with that the payload with AES-GCM.
 */
#include "server/server_key.h"

#include <openssl/evp.h>
#include <openssl/pem.h>
#include <openssl/rsa.h>

#include <filesystem>
#include <memory>
#include <stdexcept>

#include "engine/crypto.h"
#include "engine/files.h"
#include "server/record_file.h"

namespace server {
namespace {

namespace crypto = engine::crypto;

constexpr unsigned kBits = 2048;
constexpr size_t kNonce = 12;

using Key = std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)>;
using Memory = std::unique_ptr<BIO, decltype(&BIO_free)>;

std::string TextOf(BIO* memory) {
  char* text = nullptr;
  long size = BIO_get_mem_data(memory, &text);
  return {text, static_cast<size_t>(size)};
}

Key Load(const std::string& file) {
  std::error_code error;
  if (!std::filesystem::exists(file, error)) return {nullptr, EVP_PKEY_free};
  std::string text = engine::files::Read(file).value_or("");
  // The BIO reads straight from text without a copy, so text has to outlive it.
  Memory memory(BIO_new_mem_buf(text.data(), static_cast<int>(text.size())), BIO_free);
  Key key(PEM_read_bio_PrivateKey(memory.get(), nullptr, nullptr, nullptr), EVP_PKEY_free);
  // Once the damaged file is set aside, the null key makes the constructor create another in its
  // place.
  if (!key) PutAside(file, "it holds no key");
  return key;
}

}  // namespace

ServerKey::ServerKey(const std::string& file) {
  Key key = Load(file);
  bool isNew = !key;
  if (isNew) key.reset(EVP_RSA_gen(kBits));
  Memory secret(BIO_new(BIO_s_mem()), BIO_free);
  Memory open(BIO_new(BIO_s_mem()), BIO_free);
  if (!key ||
      !PEM_write_bio_PrivateKey(secret.get(), key.get(), nullptr, nullptr, 0, nullptr, nullptr) ||
      !PEM_write_bio_PUBKEY(open.get(), key.get())) {
    throw std::runtime_error("can't make a key");
  }
  private_ = TextOf(secret.get());
  public_ = TextOf(open.get());
  // A key that can't be kept stops the start; otherwise the next start would make a different one,
  // and clients would hold a public key that no longer fits.
  if (isNew && !engine::files::Write(file, private_))
    throw std::runtime_error("can't write " + file);
}

std::optional<std::string> ServerKey::Decrypt(std::string_view payload,
                                              std::string_view sessionKey) const {
  auto sealedKey = crypto::FromBase64(sessionKey);
  auto sealed = crypto::FromBase64(payload);
  // A payload begins with its nonce; a shorter one would make substr throw below.
  if (!sealedKey || !sealed || sealed->size() < kNonce) return {};
  // The key travels as text.
  auto keyText = crypto::DecryptRsa(*sealedKey, private_);
  auto key = keyText ? crypto::FromBase64(*keyText) : std::nullopt;
  // AES-256 takes a key of exactly 32 bytes.
  if (!key || key->size() != 32) return {};
  std::string_view text = *sealed;
  return crypto::DecryptAesGcm(text.substr(kNonce), *key, text.substr(0, kNonce));
}

}  // namespace server
