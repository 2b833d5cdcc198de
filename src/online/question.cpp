#include "online/question.h"

namespace online {
std::vector<Endpoint>& allQuestions() {
  static std::vector<Endpoint> all;
  return all;
}

std::string Question::ToString() const {
  return "[Request: " + std::string(endpoint.method) + " " + std::string(endpoint.path) + "]";
}
}  // namespace online
