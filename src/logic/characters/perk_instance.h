#pragma once
#include <vector>

#include "data/enums/growing.h"

namespace GameLogic {
// One bonus of an item, runestone, boss, pet or other helper. App::ConfigPerks says what the type changes.
struct PerkInstance {
  data::PerkType Type{};
  float Modifier = 0;
  FIELDS(Type, Modifier)
};
using PerkContainer = std::vector<PerkInstance>;
}  // namespace GameLogic
