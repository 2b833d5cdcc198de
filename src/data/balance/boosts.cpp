#include "data/balance/boosts.h"

#include "engine/content/check.h"
#include "engine/content/resources.h"

namespace data {
namespace {
const bool registeredAtStart = registerTableToCheck<BoostData>(BoostData::table);
}

const std::vector<BoostData>& timedBoosts() {
  static const auto boosts = resources().table<BoostData>(BoostData::table);
  return boosts;
}
}  // namespace data
