/*
 * Wraps OpenSSL for digests, Base64, random bytes and three ciphers, with strings as byte buffers.
 * The symmetric ciphers share one path: a start function checks the sizes and makes a context, and
 * Run feeds the text through it and closes it. RSA has its own pair, StartRsa and RunRsa, in which
 * a key that failed to load travels on as null and ends as an empty result. Encryption turns such
 * failures into exceptions, while decryption hands the empty result to its caller. Wrong sizes of
 * symmetric keys throw in both directions.
 */
#include "engine/crypto.h"

#include <openssl/bio.h>
#include <openssl/decoder.h>
#include <openssl/evp.h>
#include <openssl/pem.h>
#include <openssl/rand.h>
#include <openssl/rsa.h>

#include <memory>
#include <stdexcept>

namespace engine::crypto {
namespace {

// Takes the freeing function as a template argument, so the pointers below need no stored deleter
// and release their objects on early returns and exceptions too.
template <auto Free>
struct Freed {
  template <class T>
  void operator()(T* thing) const {
    Free(thing);
  }
};
using CipherContext = std::unique_ptr<EVP_CIPHER_CTX, Freed<EVP_CIPHER_CTX_free>>;
using Key = std::unique_ptr<EVP_PKEY, Freed<EVP_PKEY_free>>;
using KeyContext = std::unique_ptr<EVP_PKEY_CTX, Freed<EVP_PKEY_CTX_free>>;
using Source = std::unique_ptr<BIO, Freed<BIO_free>>;

constexpr size_t kTagSize = 16;

const unsigned char* Bytes(std::string_view text) {
  return reinterpret_cast<const unsigned char*>(text.data());
}
unsigned char* Bytes(std::string& text) { return reinterpret_cast<unsigned char*>(text.data()); }

void Require(bool holds, const char* what) {
  if (!holds) throw std::runtime_error(what);
}

// Writes two digits for each byte, the high half first: 0xAF becomes "af". SHA-256 gives 64 digits
// and MD5 gives 32.
std::string Digest(std::string_view text, const EVP_MD* kind) {
  unsigned char digest[EVP_MAX_MD_SIZE];
  unsigned size = 0;
  Require(EVP_Digest(text.data(), text.size(), digest, &size, kind, nullptr), "no such digest");
  std::string digits;
  for (unsigned i = 0; i < size; ++i) {
    digits += "0123456789abcdef"[digest[i] >> 4];
    digits += "0123456789abcdef"[digest[i] & 15];
  }
  return digits;
}

// Runs the whole text through a cipher. None when its end does not fit.
std::optional<std::string> Run(EVP_CIPHER_CTX* context, std::string_view text) {
  // Padding can make the result longer than the text, by at most one block: 8 bytes under DES
  // become 16. The string is cut to its true length at the end.
  std::string result(text.size() + EVP_MAX_BLOCK_LENGTH, '\0');
  int size = 0, rest = 0;
  if (!EVP_CipherUpdate(context, Bytes(result), &size, Bytes(text),
                        static_cast<int>(text.size()))) {
    return std::nullopt;
  }
  // The last step writes the padded block when encrypting. When decrypting it checks the DES
  // padding or the GCM tag, so nothing decrypted is handed out before it succeeds.
  if (!EVP_CipherFinal_ex(context, Bytes(result) + size, &rest)) return std::nullopt;
  result.resize(static_cast<size_t>(size + rest));
  return result;
}

// Does not check the sizes of key and vector; OpenSSL reads as many bytes as the cipher needs, so
// callers check first.
CipherContext Start(const EVP_CIPHER* cipher, std::string_view key, std::string_view vector,
                    bool encrypt) {
  CipherContext context(EVP_CIPHER_CTX_new());
  Require(EVP_CipherInit_ex(context.get(), cipher, nullptr, Bytes(key), Bytes(vector), encrypt),
          "the cipher is not available");
  return context;
}

CipherContext StartAes(std::string_view key, std::string_view nonce, bool encrypt) {
  Require(key.size() == 32 && nonce.size() == 12, "wrong size of an AES key or nonce");
  return Start(EVP_aes_256_gcm(), key, nonce, encrypt);
}

// DES is triple DES with three equal keys. OpenSSL has the single one only in a module that many
// systems don't install.
CipherContext StartDes(std::string_view key, std::string_view vector, bool encrypt) {
  Require(key.size() == 8 && vector.size() == 8, "wrong size of a DES key");
  // Triple DES encrypts, decrypts and encrypts again. With equal keys the first two steps cancel
  // out and one plain DES encryption remains.
  std::string triple;
  for (int i = 0; i < 3; ++i) triple += key;
  return Start(EVP_des_ede3_cbc(), triple, vector, encrypt);
}

// An RSA operation that is ready for a text.
KeyContext StartRsa(const Key& key, int (*start)(EVP_PKEY_CTX*)) {
  // A key that could not be read arrives as null, and another kind of key is refused here as well.
  if (!key || !EVP_PKEY_is_a(key.get(), "RSA")) return nullptr;
  KeyContext context(EVP_PKEY_CTX_new(key.get(), nullptr));
  // The padding can be set only after the operation has been started on the context.
  if (!context || start(context.get()) <= 0 ||
      EVP_PKEY_CTX_set_rsa_padding(context.get(), RSA_PKCS1_PADDING) <= 0) {
    return nullptr;
  }
  return context;
}

std::optional<std::string> RunRsa(const KeyContext& context, std::string_view text,
                                  int (*run)(EVP_PKEY_CTX*, unsigned char*, size_t*,
                                             const unsigned char*, size_t)) {
  // The first call writes nothing and asks how much room is needed. The second sets the true size,
  // which can be smaller: a 2048-bit key asks for 256 bytes, though the decrypted text may have
  // 20.
  size_t size = 0;
  if (!context || run(context.get(), nullptr, &size, Bytes(text), text.size()) <= 0) {
    return std::nullopt;
  }
  std::string result(size, '\0');
  if (run(context.get(), Bytes(result), &size, Bytes(text), text.size()) <= 0) return std::nullopt;
  result.resize(size);
  return result;
}

// The source reads straight from the text without copying it, so the text has to outlive it.
Source Open(const std::string& text) {
  return Source(BIO_new_mem_buf(text.data(), static_cast<int>(text.size())));
}

// In either form that a public key can have as PEM text.
Key ReadPublicKey(const std::string& text) {
  EVP_PKEY* key = nullptr;
  // The decoder keeps the address of the key and fills it in on success. Otherwise the key stays
  // null, which StartRsa turns down.
  std::unique_ptr<OSSL_DECODER_CTX, Freed<OSSL_DECODER_CTX_free>> decoder(
      OSSL_DECODER_CTX_new_for_pkey(&key, "PEM", nullptr, "RSA", EVP_PKEY_PUBLIC_KEY, nullptr,
                                    nullptr));
  if (decoder) OSSL_DECODER_from_bio(decoder.get(), Open(text).get());
  return Key(key);
}

// Answers no password, so that a locked key fails instead of asking on the terminal.
int NoPassword(char*, int, int, void*) { return 0; }

}  // namespace

std::string RandomBytes(size_t count) {
  std::string bytes(count, '\0');
  Require(RAND_bytes(Bytes(bytes), static_cast<int>(count)) == 1, "no secure random numbers");
  return bytes;
}

std::string Sha256(std::string_view text) { return Digest(text, EVP_sha256()); }
std::string Md5(std::string_view text) { return Digest(text, EVP_md5()); }

std::string ToBase64(std::string_view bytes) {
  // Every three bytes, begun or full, make four characters: 4 bytes give (4 + 2) / 3 * 4 = 8.
  std::string text((bytes.size() + 2) / 3 * 4, '\0');
  // The library ends the text with a zero, where the string has one anyway.
  EVP_EncodeBlock(Bytes(text), Bytes(bytes), static_cast<int>(bytes.size()));
  return text;
}

// Accepts just what ToBase64 would write. "TQ==" gives "M"; "TR==" decodes to the same byte but
// encodes back as "TQ==", so it is refused.
std::optional<std::string> FromBase64(std::string_view text) {
  if (text.size() % 4 != 0) return std::nullopt;
  size_t padding = text.ends_with("==") ? 2 : text.ends_with('=') ? 1 : 0;
  std::string bytes(text.size() / 4 * 3, '\0');
  int size = EVP_DecodeBlock(Bytes(bytes), Bytes(text), static_cast<int>(text.size()));
  if (size != static_cast<int>(bytes.size())) return std::nullopt;
  // The library counts padding as zero bytes: "TQ==" decodes to three, of which the last two are
  // dropped here.
  bytes.erase(bytes.size() - padding);
  // The library forgives blanks and stray bits.
  if (ToBase64(bytes) != text) return std::nullopt;
  return bytes;
}

// A nonce must not be used twice with the same key, as GCM then loses its protection. The caller
// has to see to that.
std::string EncryptAesGcm(std::string_view text, std::string_view key, std::string_view nonce) {
  CipherContext context = StartAes(key, nonce, true);
  std::string sealed = Run(context.get(), text).value();
  // The tag covers the whole text, so it can be fetched only after Run has finished.
  std::string tag(kTagSize, '\0');
  Require(EVP_CIPHER_CTX_ctrl(context.get(), EVP_CTRL_GCM_GET_TAG, kTagSize, tag.data()),
          "no AES tag");
  return sealed + tag;
}

std::optional<std::string> DecryptAesGcm(std::string_view sealed, std::string_view key,
                                         std::string_view nonce) {
  if (sealed.size() < kTagSize) return std::nullopt;
  CipherContext context = StartAes(key, nonce, false);
  // Copied because the call below wants a pointer to writable bytes.
  std::string tag(sealed.substr(sealed.size() - kTagSize));
  // The tag must be set before Run, whose last step compares it.
  Require(EVP_CIPHER_CTX_ctrl(context.get(), EVP_CTRL_GCM_SET_TAG, kTagSize, tag.data()),
          "no AES tag");
  return Run(context.get(), sealed.substr(0, sealed.size() - kTagSize));
}

std::string EncryptRsa(std::string_view text, const std::string& publicKey) {
  Key key = ReadPublicKey(publicKey);
  // Padding takes 11 bytes, so a 2048-bit key holds at most 245 bytes of text; a longer one ends
  // in the exception below.
  auto sealed = RunRsa(StartRsa(key, EVP_PKEY_encrypt_init), text, EVP_PKEY_encrypt);
  Require(sealed.has_value(), "the public key can't be used");
  return *sealed;
}

std::optional<std::string> DecryptRsa(std::string_view sealed, const std::string& privateKey) {
  Key key(PEM_read_bio_PrivateKey(Open(privateKey).get(), nullptr, NoPassword, nullptr));
  return RunRsa(StartRsa(key, EVP_PKEY_decrypt_init), sealed, EVP_PKEY_decrypt);
}

std::string EncryptDes(std::string_view text, std::string_view key, std::string_view vector) {
  // The context is a temporary that lives until the end of the statement, and so through Run.
  return Run(StartDes(key, vector, true).get(), text).value();
}

std::optional<std::string> DecryptDes(std::string_view sealed, std::string_view key,
                                      std::string_view vector) {
  return Run(StartDes(key, vector, false).get(), sealed);
}

}  // namespace engine::crypto
