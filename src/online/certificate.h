#pragma once
#include <string>
#include <string_view>

namespace online {
// Accepts a server only if it presents exactly this certificate, whoever has signed another one.
struct QuillfenCertificateHandler {
  std::string pinned;  // as PEM text

  bool ValidateCertificate(std::string_view certificateData) const;  // the server's certificate
};
}  // namespace online
