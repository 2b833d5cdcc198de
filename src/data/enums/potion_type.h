#pragma once
#include "data/enums/growing.h"

namespace data {
// The types of potions. They are saved as numbers: add new ones at the end.
GROWING_ENUM(PotionType, Revive, Frenzy, Xp, Boss)
}  // namespace data
