#pragma once
#include <string>
#include <string_view>

// In this file, a std::string can hold any bytes, not only text.
std::string randomBytes(size_t count);  // unpredictable, so that they can be used as keys
std::string newGuid();                  // a new random id, such as "0f8fad5b-d9cb-469f-a165-70867728950e"

std::string sha1(std::string_view bytes);
std::string sha256(std::string_view bytes);
std::string hmacSha1(std::string_view key, std::string_view bytes);

// Not used by the game yet. Prefer encryptAndSign(), which also detects changes.
struct AesEncryptor {
  std::string Key, Iv;  // 16 bytes each; the same for sender and receiver

  std::string Encrypt(std::string_view bytes) const;
  // Usually throws if the key is wrong, but can also return wrong bytes.
  std::string Decrypt(std::string_view bytes) const;
  std::string encryptText(std::string_view text) const;  // returns the encrypted text as Base64
  std::string decryptText(std::string_view encrypted) const;
};

// The key must have 32 bytes.
std::string encryptAndSign(std::string_view bytes, std::string_view key);
// Throws if the bytes were changed, or encrypted with another key.
std::string decryptAndVerify(std::string_view sealed, std::string_view key);

// Returns the DER form of a PEM or DER certificate; throws if it is none.
std::string certificateBytes(std::string_view certificate);
