#pragma once
#include <string>
#include <string_view>

// In this file, a std::string can hold any bytes, not only text.
std::string randomBytes(size_t count);  // unpredictable, so that they can be used as keys
std::string newGuid();                  // a new random id, such as "0f8fad5b-d9cb-469f-a165-70867728950e"

std::string rawSha1(std::string_view bytes);
std::string rawSha256(std::string_view bytes);
std::string rawHmacSha1(std::string_view key, std::string_view bytes);

// Encrypts with AES-128 in CBC mode. Prefer encryptAndSign(), which notices changed data. Only tests use
// AesEncryptor.
struct AesEncryptor {
  std::string Key, Iv;  // 16 bytes each; the same for sender and receiver

  std::string Encrypt(std::string_view bytes) const;
  // Returns the decrypted bytes. Throws for most bytes that were not encrypted with this key, but not for
  // all.
  std::string Decrypt(std::string_view bytes) const;
  std::string encryptText(std::string_view text) const;  // returns the encrypted text as Base64
  std::string decryptText(std::string_view encrypted) const;
};

// Encrypts with a key of 32 bytes. decryptAndVerify() throws if the result was changed or the key is wrong.
std::string encryptAndSign(std::string_view bytes, std::string_view key);
std::string decryptAndVerify(std::string_view sealed, std::string_view key);

// Returns the DER bytes of a certificate in PEM or DER form. Throws if it is none. Not used by the game yet.
std::string certificateBytes(std::string_view certificate);
