#include "online/certificate.h"

#include <gtest/gtest.h>

#include "engine/formats/cryptography.h"

namespace {
const std::string pinned = R"(-----BEGIN CERTIFICATE-----
MIIBczCCARmgAwIBAgIUM+qTxqZdm8PMChtbSCNDYJmwaOEwCgYIKoZIzj0EAwIw
DjEMMAoGA1UEAwwDb25lMCAXDTI2MTIyMzA0MDAwNloYDzIxMjYxMTI5MDQwMDA2
WjAOMQwwCgYDVQQDDANvbmUwWTATBgcqhkjOPQIBBggqhkjOPQMBBwNCAASuV9fK
Exp+vzqmaRmydmt4rzSf5LGGvlrT8XpKJ4KSaEHC2ucR/N/FbjUo0BMKlqcwqzAG
i8u3g/4CH/6fW3LWo1MwUTAdBgNVHQ4EFgQUc0MPDVLa0CHRnx5qb5UIWd4pvhsw
HwYDVR0jBBgwFoAUc0MPDVLa0CHRnx5qb5UIWd4pvhswDwYDVR0TAQH/BAUwAwEB
/zAKBggqhkjOPQQDAgNIADBFAiAzmqXd9B+HtbBaJdYvH36eGiFlpjJwbPBumbNs
Nrr3pAIhAPCLGao9BVnBUjk9ffNKOTOHOqfsXQTXmU7bZxNqKGBj
-----END CERTIFICATE-----
)";
const std::string other = R"(-----BEGIN CERTIFICATE-----
MIIBdzCCAR2gAwIBAgIUA73a9xdwP+Ww41MBFGVv0taABQUwCgYIKoZIzj0EAwIw
EDEOMAwGA1UEAwwFb3RoZXIwIBcNMjYxMjIzMDQwMDA2WhgPMjEyNjExMjkwNDAw
MDZaMBAxDjAMBgNVBAMMBW90aGVyMFkwEwYHKoZIzj0CAQYIKoZIzj0DAQcDQgAE
8z/9kwH5ofJAFmoYJEjG8duFviuy9JBr3HKHZuWdX/dyYE8Dno3S/TJ4HrF245si
qr/2r4YO/mYP2W9NRJ7za6NTMFEwHQYDVR0OBBYEFIixliz+NZo5I2oAsGXFiN7G
AN1QMB8GA1UdIwQYMBaAFIixliz+NZo5I2oAsGXFiN7GAN1QMA8GA1UdEwEB/wQF
MAMBAf8wCgYIKoZIzj0EAwIDSAAwRQIgGygzxo3uDm/nvL4L9I8uNOuguLEtQKoi
vohKWe3/2hUCIQCXQaxuTZB4gpVvHYsNG1oDpXiiN9jPKafiOlBSm8a5eA==
-----END CERTIFICATE-----
)";
}  // namespace

TEST(Certificate, OnlyThePinnedCertificateIsTrusted) {
  const online::QuillfenCertificateHandler handler{pinned};
  const std::string presented = certificateBytes(pinned);
  EXPECT_TRUE(handler.ValidateCertificate(presented));
  EXPECT_FALSE(handler.ValidateCertificate(certificateBytes(other)));
  EXPECT_FALSE(handler.ValidateCertificate(""));
  EXPECT_FALSE(handler.ValidateCertificate(presented.substr(0, 100)));
  EXPECT_FALSE(online::QuillfenCertificateHandler().ValidateCertificate(presented));
}
