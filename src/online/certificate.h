#pragma once
#include <string>
#include <string_view>

namespace online {
// Accepts a server only if it presents exactly the pinned certificate. Nothing in the game uses this yet.
struct QuillfenCertificateHandler {
  std::string pinned;  // the only certificate that is accepted, in PEM or DER format

  // Whether the server's certificate is the pinned one.
  bool ValidateCertificate(std::string_view certificateData) const;
};
}  // namespace online
