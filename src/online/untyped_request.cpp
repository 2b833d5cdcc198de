#include "online/untyped_request.h"

namespace online {
std::vector<Endpoint>& allEndpoints() {
  static std::vector<Endpoint> all;
  return all;
}

std::string UntypedRequest::ToString() const {
  return "[Request: " + std::string(endpoint.method) + " " + std::string(endpoint.path) + "]";
}
}  // namespace online
