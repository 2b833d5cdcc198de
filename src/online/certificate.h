#pragma once
#include <string>
#include <string_view>

namespace online {
// Trusts a single certificate, whoever has signed others.
struct QuillfenCertificateHandler {
  std::string pinned;  // as PEM text

  bool ValidateCertificate(std::string_view certificateData) const;  // what a server presents
};
}  // namespace online
