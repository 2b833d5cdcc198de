#include "data/balance/boosts.h"

#include "engine/content/check.h"
#include "engine/content/resources.h"

namespace App::ConfigBoosts {
namespace {
const bool registeredAtStart = registerTableToCheck<SharedData>(SharedData::table);
}

const SharedData& SHARED_DATA(BoostType type) {
  static const auto boosts = resources().table<SharedData>(SharedData::table);
  return boosts.at(static_cast<size_t>(type) - 1);
}
}  // namespace App::ConfigBoosts
