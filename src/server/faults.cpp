#include "server/faults.h"

#include <algorithm>
#include <charconv>
#include <limits>
#include <stdexcept>

namespace server {
Faults::Faults(const std::map<std::string, std::string>& byName, const std::vector<std::string_view>& paths) {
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
          "a fault must be refuse, fail, logout, outdated, drop, delay, "
          "garble or train, or refuse:2 for the first two requests, but not '" +
          how + "'");
    }
    const std::string end = name == "*" ? "" : name.starts_with('/') ? name : "/" + name;
    const bool isDownload = end.ends_with(".json");
    if (!isDownload && std::ranges::none_of(paths, [&](auto path) { return path.ends_with(end); }))
      throw std::runtime_error("no request ends with '" + end + "', so it cannot have a fault");
    m_faults.push_back({end, static_cast<Kind>(*kind), left});
  }
  std::ranges::stable_partition(m_faults, [](const Fault& fault) { return !fault.name.empty(); });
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
