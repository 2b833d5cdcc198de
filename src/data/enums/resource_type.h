#pragma once
#include "data/enums/growing.h"

namespace data {
// Currencies and points. Add new ones at the end: they are saved as numbers.
GROWING_ENUM(ResourceType, Energy, Coin, Diamond, Xp, PrestigeCurrency, Crown, Dust, DailyDiamond, Perk)
}  // namespace data
