#pragma once
#include <vector>

#include "data/enums/growing.h"

namespace GameLogic {
// One bonus, for example of an item, runestone, pet or boss. App::ConfigPerks describes what each `Type`
// does.
struct PerkInstance {
  data::PerkType Type{};
  float Modifier = 0;
  FIELDS(Type, Modifier)
};
using PerkContainer = std::vector<PerkInstance>;
}  // namespace GameLogic
