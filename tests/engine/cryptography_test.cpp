#include "engine/formats/cryptography.h"

#include <gtest/gtest.h>

#include "engine/formats/bytes.h"

namespace {
const std::string certificate = R"(-----BEGIN CERTIFICATE-----
MIIBdTCCARugAwIBAgIUCiw7OCW0cjaOSP0yeNNBEr37BAkwCgYIKoZIzj0EAwIw
DzENMAsGA1UEAwwEdGVzdDAgFw0yNjEyMjMwMjM0MTZaGA8yMTI2MTEyOTAyMzQx
NlowDzENMAsGA1UEAwwEdGVzdDBZMBMGByqGSM49AgEGCCqGSM49AwEHA0IABNPk
kaheK9o8ykidWuoZWrO3Df/R4lW7Q+rAbWO7epyWPC0K532QUGvdeYtK0hVcEdGo
stYKYDbV6Q2oHadtrHKjUzBRMB0GA1UdDgQWBBRH4v1YfV+y60/xv1Rs8Gr/dDLB
SjAfBgNVHSMEGDAWgBRH4v1YfV+y60/xv1Rs8Gr/dDLBSjAPBgNVHRMBAf8EBTAD
AQH/MAoGCCqGSM49BAMCA0gAMEUCIGJO7Z/v+tUvaf2x+bYiNFqmHBmHRcHUqHCF
VuA8mSd2AiEA1eKJ9wBU1TOSKSBBVHoh2mRFguBQj2cj71wb6oLPcWc=
-----END CERTIFICATE-----
)";
}  // namespace

TEST(Bytes, Base64EncodesAndDecodes) {
  const std::pair<std::string, std::string> cases[] = {
      {"", ""},        {"f", "Zg=="},          {"fo", "Zm8="},
      {"foo", "Zm9v"}, {"foobar", "Zm9vYmFy"}, {"\xfb\xff\xbf", "+/+/"}};
  for (const auto& [bytes, text] : cases) {
    EXPECT_EQ(toBase64(bytes), text);
    EXPECT_EQ(fromBase64(text), bytes);
  }
  EXPECT_EQ(fromBase64(" Zm9v\r\nYg==\n"), "foob");
  for (const char* wrong : {"Zg", "Zg=", "Z===", "====", "Zg==Zg==", "Zm9-", "Zm=v"}) {
    EXPECT_THROW(fromBase64(wrong), std::runtime_error) << wrong;
  }
}

TEST(Bytes, ChecksumsMatchKnownValues) {
  EXPECT_EQ(crc32(""), 0u);
  EXPECT_EQ(crc32("123456789"), 0xCBF43926u);
  EXPECT_EQ(xxHash("", 0), 0x02CC5D05u);
  EXPECT_EQ(xxHash("", 1), 0x0B2CB792u);
  EXPECT_EQ(xxHash("abc", 0), 0x32D153FFu);
}

TEST(Cryptography, DigestsMatchKnownValues) {
  EXPECT_EQ(toHex(rawSha1("abc")), "a9993e364706816aba3e25717850c26c9cd0d89d");
  EXPECT_EQ(toHex(rawSha256("abc")), "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
  EXPECT_EQ(toHex(rawHmacSha1(std::string(20, '\x0b'), "Hi There")),
            "b617318655057264e28bc0b6fb378c8ef146be00");
  EXPECT_EQ(toHex(rawHmacSha1("", "")), "fbdb1d1b18aa6c08324b7d64b71fb76370690e1d");
  EXPECT_EQ(toHex(rawSha1(certificateBytes(certificate))), "7a2c15e28274e412343a9c14e0becfec443c3ec3");
  const size_t first = certificate.find('\n'), last = certificate.find("-----END");
  const std::string binary = fromBase64(certificate.substr(first, last - first));
  EXPECT_EQ(certificateBytes(binary), binary);
  for (const std::string& wrong :
       {std::string(), binary.substr(0, 100), std::string("-----BEGIN CERTIFICATE-----")}) {
    EXPECT_THROW(certificateBytes(wrong), std::runtime_error);
  }
}

TEST(Cryptography, AesDecryptsWhatItHasEncrypted) {
  AesEncryptor aes;
  EXPECT_THROW(aes.Encrypt("x"), std::runtime_error) << "there must be no built-in key";
  for (char i = 0; i < 16; ++i) aes.Key += i, aes.Iv += static_cast<char>(15 - i);
  EXPECT_EQ(toHex(aes.Encrypt("Hello, city")), "302200aff2218b9988d853d5b3fd362e");
  EXPECT_EQ(aes.encryptText("").size(), 24u) << "an empty text must become one encrypted block";
  for (const std::string& text : {std::string("Hello, city"), std::string(48, 'x')}) {
    EXPECT_EQ(aes.Decrypt(aes.Encrypt(text)), text);
    EXPECT_EQ(aes.decryptText(aes.encryptText(text)), text);
  }
  EXPECT_THROW(aes.Decrypt("no whole block"), std::runtime_error);
  EXPECT_THROW(aes.Decrypt(""), std::runtime_error);
  EXPECT_THROW((AesEncryptor{.Key = "short", .Iv = aes.Iv}.Encrypt("x")), std::runtime_error);
}

TEST(Cryptography, DecryptAndVerifyReturnsTheBytesAndRejectsChangedOnes) {
  const std::string key = randomBytes(32), sealed = encryptAndSign("token", key);
  EXPECT_EQ(decryptAndVerify(sealed, key), "token");
  EXPECT_EQ(decryptAndVerify(encryptAndSign("", key), key), "");
  EXPECT_NE(encryptAndSign("token", key), sealed);
  for (size_t i = 0; i < sealed.size(); ++i) {
    std::string changed = sealed;
    changed[i] ^= 1;
    EXPECT_THROW(decryptAndVerify(changed, key), std::runtime_error) << i;
    EXPECT_THROW(decryptAndVerify(sealed.substr(0, i), key), std::runtime_error) << i;
  }
  EXPECT_THROW(decryptAndVerify(sealed, randomBytes(32)), std::runtime_error);
}

TEST(Cryptography, NewGuidsAreRandom) {
  const std::string guid = newGuid();
  EXPECT_EQ(guid.size(), 36u);
  for (const size_t dash : {8, 13, 18, 23}) EXPECT_EQ(guid[dash], '-');
  EXPECT_EQ(guid[14], '4');
  EXPECT_NE(guid, newGuid());
}
