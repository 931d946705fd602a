#pragma once

#include <cstddef>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// Ciphers, digests and Base64. Texts hold bytes. What encrypts throws std::runtime_error when a key
// is unusable; what decrypts answers nothing when the text is not what the key made.
namespace crypto {

// From the system's secure source.
std::string RandomBytes(size_t count);

// Lower-case hexadecimal digits.
std::string Sha256(std::string_view text);
std::string Md5(std::string_view text);

// Standard alphabet, padded with "=", in one line. Reading accepts exactly that.
std::string ToBase64(std::string_view bytes);
std::optional<std::string> FromBase64(std::string_view text);

// AES-256 in GCM mode: a key of 32 bytes and a nonce of 12, the tag of 16 bytes after the text.
std::string EncryptAesGcm(std::string_view text, std::string_view key, std::string_view nonce);
std::optional<std::string> DecryptAesGcm(std::string_view sealed, std::string_view key,
                                         std::string_view nonce);

// RSA with PKCS#1 v1.5 padding and keys as PEM text.
std::string EncryptRsa(std::string_view text, const std::string& publicKey);
std::optional<std::string> DecryptRsa(std::string_view sealed, const std::string& privateKey);

// DES in CBC mode with PKCS#7 padding: key and initialisation vector of 8 bytes. Only for files
// that must stay readable; it protects little.
std::string EncryptDes(std::string_view text, std::string_view key, std::string_view vector);
std::optional<std::string> DecryptDes(std::string_view sealed, std::string_view key,
                                      std::string_view vector);

}  // namespace crypto

}  // namespace engine
