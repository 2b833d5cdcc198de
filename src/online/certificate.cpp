#include "online/certificate.h"

#include "engine/formats/cryptography.h"

namespace online {
bool QuillfenCertificateHandler::ValidateCertificate(std::string_view certificateData) const {
  try {
    return certificateBytes(certificateData) == certificateBytes(pinned);
  } catch (const std::runtime_error&) {
    return false;
  }
}
}  // namespace online
