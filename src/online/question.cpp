#include "online/question.h"

namespace online {
std::vector<Endpoint>& allQuestions() {
  static std::vector<Endpoint> all;
  return all;
}
}  // namespace online
