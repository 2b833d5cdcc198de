#include "engine/formats/cryptography.h"

#include <algorithm>
#include <memory>
#include <openssl/evp.h>
#include <openssl/hmac.h>
#include <openssl/pem.h>
#include <openssl/rand.h>
#include <openssl/x509.h>
#include <stdexcept>

#include "engine/formats/bytes.h"

namespace {
uint8_t* bytesOf(std::string& text) { return reinterpret_cast<uint8_t*>(text.data()); }
const uint8_t* bytesOf(std::string_view text) { return reinterpret_cast<const uint8_t*>(text.data()); }

template <auto free>
struct Free {
  void operator()(auto* object) const { free(object); }
};

void expect(bool good, const char* what) {
  if (!good) throw std::runtime_error(what);
}

std::string digest(const EVP_MD* kind, std::string_view bytes) {
  std::string result(EVP_MD_get_size(kind), '\0');
  expect(EVP_Digest(bytes.data(), bytes.size(), bytesOf(result), nullptr, kind, nullptr),
         "OpenSSL cannot compute a hash");
  return result;
}

// Encrypts or decrypts one message.
class Cipher {
 public:
  enum Way { Decrypt, Encrypt };
  Cipher(const EVP_CIPHER* kind, std::string_view key, std::string_view start, Way way) {
    expect(key.size() == static_cast<size_t>(EVP_CIPHER_get_key_length(kind)) &&
               start.size() == static_cast<size_t>(EVP_CIPHER_get_iv_length(kind)),
           "the key has a wrong length");
    expect(EVP_CipherInit_ex(m_context.get(), kind, nullptr, bytesOf(key), bytesOf(start), way),
           "OpenSSL cannot start to encrypt or decrypt");
  }
  // Encrypts or decrypts `in` into `out`. Returns false if that fails, for example because the key is wrong.
  bool run(std::string_view in, std::string& out) {
    out.resize(in.size() + EVP_MAX_BLOCK_LENGTH);
    int size = 0, last = 0;
    if (!EVP_CipherUpdate(m_context.get(), bytesOf(out), &size, bytesOf(in), static_cast<int>(in.size())))
      return false;
    if (!EVP_CipherFinal_ex(m_context.get(), bytesOf(out) + size, &last)) return false;
    out.resize(size + last);
    return true;
  }
  void getOrSetTag(int command, std::string& tag) {
    expect(EVP_CIPHER_CTX_ctrl(m_context.get(), command, static_cast<int>(tag.size()), tag.data()),
           "OpenSSL cannot sign or check encrypted bytes");
  }

 private:
  std::unique_ptr<EVP_CIPHER_CTX, Free<EVP_CIPHER_CTX_free>> m_context{EVP_CIPHER_CTX_new()};
};

constexpr size_t nonceSize = 12, tagSize = 16;
}  // namespace

std::string randomBytes(size_t count) {
  std::string bytes(count, '\0');
  expect(RAND_bytes(bytesOf(bytes), static_cast<int>(count)) == 1, "OpenSSL cannot make random bytes");
  return bytes;
}

std::string newGuid() {
  std::string bytes = randomBytes(16);
  bytes[6] = static_cast<char>((bytes[6] & 0x0F) | 0x40);  // marks the GUID as random (version 4)
  bytes[8] = static_cast<char>((bytes[8] & 0x3F) | 0x80);
  std::string text = toHex(bytes);
  for (const size_t dash : {8, 13, 18, 23}) text.insert(dash, 1, '-');
  return text;
}

std::string rawSha1(std::string_view bytes) { return digest(EVP_sha1(), bytes); }
std::string rawSha256(std::string_view bytes) { return digest(EVP_sha256(), bytes); }

std::string rawHmacSha1(std::string_view key, std::string_view bytes) {
  std::string result(20, '\0');
  expect(HMAC(EVP_sha1(), key.data(), static_cast<int>(key.size()), bytesOf(bytes), bytes.size(),
              bytesOf(result), nullptr),
         "OpenSSL cannot compute a hash");
  return result;
}

std::string AesEncryptor::Encrypt(std::string_view bytes) const {
  std::string result;
  expect(Cipher(EVP_aes_128_cbc(), Key, Iv, Cipher::Encrypt).run(bytes, result),
         "OpenSSL cannot encrypt the bytes");
  return result;
}
std::string AesEncryptor::Decrypt(std::string_view bytes) const {
  std::string result;
  expect(Cipher(EVP_aes_128_cbc(), Key, Iv, Cipher::Decrypt).run(bytes, result),
         "the bytes are damaged, or encrypted with another key");
  return result;
}
std::string AesEncryptor::encryptText(std::string_view text) const { return toBase64(Encrypt(text)); }
std::string AesEncryptor::decryptText(std::string_view encrypted) const {
  return Decrypt(fromBase64(encrypted));
}

std::string encryptAndSign(std::string_view bytes, std::string_view key) {
  const std::string nonce = randomBytes(nonceSize);
  Cipher cipher(EVP_aes_256_gcm(), key, nonce, Cipher::Encrypt);
  std::string encrypted, tag(tagSize, '\0');
  expect(cipher.run(bytes, encrypted), "OpenSSL cannot encrypt the bytes");
  cipher.getOrSetTag(EVP_CTRL_GCM_GET_TAG, tag);
  return nonce + encrypted + tag;
}

std::string decryptAndVerify(std::string_view sealed, std::string_view key) {
  const char* damaged = "the bytes are damaged, or sealed with another key";
  expect(sealed.size() >= nonceSize + tagSize, damaged);
  Cipher cipher(EVP_aes_256_gcm(), key, sealed.substr(0, nonceSize), Cipher::Decrypt);
  std::string result, tag(sealed.substr(sealed.size() - tagSize));
  cipher.getOrSetTag(EVP_CTRL_GCM_SET_TAG, tag);
  expect(cipher.run(sealed.substr(nonceSize, sealed.size() - nonceSize - tagSize), result), damaged);
  return result;
}

std::string certificateBytes(std::string_view certificate) {
  using Certificate = std::unique_ptr<X509, Free<X509_free>>;
  const std::unique_ptr<BIO, Free<BIO_free>> in(
      BIO_new_mem_buf(certificate.data(), static_cast<int>(certificate.size())));
  const bool isText = certificate.find("-----BEGIN") != certificate.npos;
  const Certificate read(isText ? PEM_read_bio_X509(in.get(), nullptr, nullptr, nullptr)
                                : d2i_X509_bio(in.get(), nullptr));
  expect(read != nullptr, "this is no certificate");
  std::string bytes(std::max(0, i2d_X509(read.get(), nullptr)), '\0');
  auto* to = bytesOf(bytes);
  expect(i2d_X509(read.get(), &to) > 0, "the certificate cannot be written");
  return bytes;
}
