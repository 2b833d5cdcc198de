#include "data/economy/missions.h"

#include <algorithm>

namespace data {
namespace {
char upper(char c) { return c >= 'a' && c <= 'z' ? static_cast<char>(c - 'a' + 'A') : c; }
}  // namespace

bool MissionGoal::parse(std::string_view text) {
  std::string member;
  bool begins = true;
  for (const char c : text) {
    if (c != '_') member += begins ? upper(c) : c;
    begins = c == '_';
  }
  const auto value = enumValue(namesOf(MissionKind{}), member);
  if (!value) return false;
  name = text;
  kind = static_cast<MissionKind>(*value);
  return true;
}

TextKey MissionGoal::description() const {
  std::string key = name;
  std::ranges::transform(key, key.begin(), upper);
  return "MISSION_" + key + "_DESC";
}
}  // namespace data
