#pragma once
#include <string>
#include <string_view>

// All on bytes, which are kept in strings.
std::string randomBytes(size_t count);  // not to be guessed
std::string newGuid();                  // "0f8fad5b-d9cb-469f-a165-70867728950e"

std::string sha1(std::string_view bytes);
std::string sha256(std::string_view bytes);
std::string hmacSha1(std::string_view key, std::string_view bytes);

// Bytes and texts for programs that read no more than AES-128 in blocks that build on each other, with
// padding. Damage can go unnoticed: what must stay secret is sealed.
struct AesEncryptor {
  std::string Key, Iv;  // 16 bytes each, that both sides have been given

  std::string Encrypt(std::string_view bytes) const;
  std::string Decrypt(std::string_view bytes) const;     // throws on most that was not encrypted so
  std::string encryptText(std::string_view text) const;  // as Base64
  std::string decryptText(std::string_view encrypted) const;
};

// Encrypted so that any change is noticed: unseal() throws. The key has 32 bytes.
std::string seal(std::string_view bytes, std::string_view key);
std::string unseal(std::string_view sealed, std::string_view key);

// The bytes of a certificate, from PEM text or from themselves. What is no certificate throws.
std::string certificateBytes(std::string_view certificate);
