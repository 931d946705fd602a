/*
 * Hashes and ciphers are compared with known results, then taken through round trips with fresh
 * keys and fed with damaged input. Unreadable data gives nullopt, while encrypting with an
 * unusable key throws. The RSA test makes its own key pair and writes the public half in two PEM
 * forms, both of which must work.
 */
#include "engine/crypto.h"

#include <gtest/gtest.h>
#include <openssl/evp.h>
#include <openssl/pem.h>
#include <openssl/rsa.h>

namespace engine::crypto {
namespace {

std::string Hex(std::string_view text) {
  std::string digits;
  for (char c : text) {
    // Where char is signed, the byte 0xce is -50 and shifting it would give the index -4; the cast
    // makes it 12, the digit c. The line below needs no cast, since the mask leaves 0 to 15.
    digits += "0123456789abcdef"[static_cast<unsigned char>(c) >> 4];
    digits += "0123456789abcdef"[c & 15];
  }
  return digits;
}

TEST(Crypto, GivesTheKnownResults) {
  EXPECT_EQ(Sha256("abc"), "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
  EXPECT_EQ(Md5("abc"), "900150983cd24fb0d6963f7d28e17f72");

  std::string key(32, '\0'), nonce(12, '\0');
  // 16 bytes become 32, because the tag of 16 bytes is part of the result.
  EXPECT_EQ(Hex(EncryptAesGcm(std::string(16, '\0'), key, nonce)),
            "cea7403d4d606b6e074ec5d3baf39d18d0d1c8a799996bf0265b98b5d48ab919");

  std::string des("\x13\x34\x57\x79\x9B\xBC\xDF\xF1");
  std::string zero(8, '\0');
  // 8 bytes become 16: text that fills its blocks exactly still gets a whole block of padding.
  EXPECT_EQ(Hex(EncryptDes("\x01\x23\x45\x67\x89\xab\xcd\xef", des, zero)),
            "85e813540f0ab40577a2a9308f18d27b");
}

TEST(Crypto, ReadsBackOnlyWhatItWrote) {
  std::string key = RandomBytes(32), nonce = RandomBytes(12);
  for (const std::string& text : {std::string(), std::string("a"), std::string(100'000, 'x')}) {
    std::string sealed = EncryptAesGcm(text, key, nonce);
    EXPECT_EQ(sealed.size(), text.size() + 16);
    EXPECT_EQ(DecryptAesGcm(sealed, key, nonce), text);
    // For the empty text this flips a bit of the tag, for the longest one a bit of byte 50008,
    // within the encrypted text. Both must be noticed.
    sealed[sealed.size() / 2] ^= 1;
    EXPECT_EQ(DecryptAesGcm(sealed, key, nonce), std::nullopt);

    EXPECT_EQ(DecryptDes(EncryptDes(text, "8 bytes.", "8 bytes."), "8 bytes.", "8 bytes."), text);
  }
  EXPECT_EQ(DecryptAesGcm("short", key, nonce), std::nullopt);
  EXPECT_EQ(DecryptDes("not whole blocks", "8 bytes.", "8 bytes."), std::nullopt);
  EXPECT_THROW(EncryptAesGcm("text", "short key", nonce), std::runtime_error);
}

TEST(Crypto, Base64IsStrict) {
  for (auto [bytes, text] : std::initializer_list<std::pair<std::string, std::string>>{
           {"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"foo", "Zm9v"}, {"\xff\xfe\xfb", "//77"}}) {
    EXPECT_EQ(ToBase64(bytes), text);
    EXPECT_EQ(FromBase64(text), bytes);
  }
  // Zh== differs from Zg== only in bits that a lax reader ignores, so both would give "f". The
  // text with spaces has 8 characters, so its length alone does not betray it.
  for (const char* bad :
       {"Zg", "Zg=", "Zh==", "Z===", "====", "Zm9v\n", " Zm9v   ", "Zm9-", "Z=g="}) {
    EXPECT_EQ(FromBase64(bad), std::nullopt) << bad;
  }
}

std::string Pem(auto write) {
  BIO* target = BIO_new(BIO_s_mem());
  write(target);
  char* text = nullptr;
  auto size = static_cast<size_t>(BIO_get_mem_data(target, &text));
  // The text still belongs to the BIO, so it is copied before the BIO is freed.
  std::string pem(text, size);
  BIO_free(target);
  return pem;
}

TEST(Crypto, RsaTakesEitherFormOfAPublicKey) {
  EVP_PKEY* pair = EVP_RSA_gen(2048);
  std::string secret = Pem(
      [&](BIO* to) { PEM_write_bio_PrivateKey(to, pair, nullptr, nullptr, 0, nullptr, nullptr); });
  std::string plain = Pem([&](BIO* to) { PEM_write_bio_PUBKEY(to, pair); });
  std::string older = Pem([&](BIO* to) {
    unsigned char* bytes = nullptr;
    // Given a null pointer, i2d_PublicKey allocates the buffer itself, and the caller has to free
    // it.
    int size = i2d_PublicKey(pair, &bytes);
    PEM_write_bio(to, "RSA PUBLIC KEY", "", bytes, size);
    OPENSSL_free(bytes);
  });
  EVP_PKEY_free(pair);

  for (const std::string& key : {plain, older}) {
    std::string sealed = EncryptRsa("a session key", key);
    // The result is as long as the key, 2048 bits or 256 bytes, however short the text. Random
    // padding makes two results for one text differ.
    EXPECT_EQ(sealed.size(), 256u);
    EXPECT_NE(sealed, EncryptRsa("a session key", key));
    EXPECT_EQ(DecryptRsa(sealed, secret), "a session key");
  }
  EXPECT_THROW(EncryptRsa("text", "-----BEGIN PUBLIC KEY-----\nAAAA\n-----END PUBLIC KEY-----\n"),
               std::runtime_error);
  EXPECT_THROW(EncryptRsa("text", ""), std::runtime_error);
}

}  // namespace
}  // namespace engine::crypto
