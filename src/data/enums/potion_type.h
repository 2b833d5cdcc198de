#pragma once
#include "data/enums/growing.h"

namespace data {
// Saved as a number: new members go to the end.
GROWING_ENUM(PotionType, Revive, Frenzy, Xp, Boss)
}  // namespace data
