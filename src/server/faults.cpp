#include "server/faults.h"

#include <charconv>
#include <limits>
#include <stdexcept>

namespace server {
Faults::Faults(const std::map<std::string, std::string>& byName) {
  for (auto& [name, how] : byName) {
    const size_t colon = how.find(':');
    const auto kind = enumValue(namesOf(Kind{}), how.substr(0, colon));
    int left = std::numeric_limits<int>::max();
    if (colon != how.npos) {
      const char* end = how.data() + how.size();
      if (std::from_chars(how.data() + colon + 1, end, left).ptr != end) left = 0;
    }
    if (!kind || *kind == 0 || left < 1) {
      throw std::runtime_error(
          "a request can be met with refuse, fail, logout, outdated, drop, delay or "
          "garble, and refuse:2 does so twice, not with '" +
          how + "'");
    }
    m_faults.push_back({name.starts_with('/') ? name : "/" + name, static_cast<Kind>(*kind), left});
  }
}

Faults::Kind Faults::next(std::string_view path) {
  for (auto& fault : m_faults) {
    if (fault.left == 0 || !path.ends_with(fault.name)) continue;
    --fault.left;
    return fault.kind;
  }
  return Kind::None;
}
}  // namespace server
