#pragma once
#include "data/enums/growing.h"

namespace data {
// Saved as a number: add new members at the end.
GROWING_ENUM(PotionType, Revive, Frenzy, Xp, Boss)
}  // namespace data
