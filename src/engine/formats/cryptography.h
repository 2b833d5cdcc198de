#pragma once
#include <string>
#include <string_view>

// All on bytes, which are kept in strings.
std::string randomBytes(size_t count);  // not to be guessed
std::string newGuid();                  // "0f8fad5b-d9cb-469f-a165-70867728950e"

std::string sha1(std::string_view bytes);
std::string sha256(std::string_view bytes);
std::string hmacSha1(std::string_view key, std::string_view bytes);

// Encrypted so that any change is noticed: unseal() throws. The key has 32 bytes.
std::string seal(std::string_view bytes, std::string_view key);
std::string unseal(std::string_view sealed, std::string_view key);

// The bytes of a certificate, from PEM text or from themselves. What is no certificate throws.
std::string certificateBytes(std::string_view certificate);
