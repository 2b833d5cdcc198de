#pragma once
#include "data/enums/growing.h"

namespace data {
GROWING_ENUM(PotionType, Revive, Frenzy, Xp, Boss)
}  // namespace data
