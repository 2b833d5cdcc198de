#pragma once
#include "data/enums/growing.h"

namespace data {
// The types of potions. Requests to the server identify a type by its position in this list: add new types at
// the end.
GROWING_ENUM(PotionType, Revive, Frenzy, Xp, Boss)
}  // namespace data
