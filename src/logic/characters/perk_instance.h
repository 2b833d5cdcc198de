#pragma once
#include <vector>

#include "data/enums/growing.h"

namespace GameLogic {
// One bonus, as items, bosses, helpers and runestones give them. App::ConfigPerks says what it changes.
struct PerkInstance {
  data::PerkType Type{};
  float Modifier = 0;
  FIELDS(Type, Modifier)
};
using PerkContainer = std::vector<PerkInstance>;
}  // namespace GameLogic
