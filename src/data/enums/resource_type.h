#pragma once
#include "data/enums/growing.h"

namespace data {
// Currencies and other things that are counted. They are saved as numbers: add new ones at the end.
GROWING_ENUM(ResourceType, Energy, Coin, Diamond, Xp, PrestigeCurrency, Crown, Dust, DailyDiamond, Perk)
}  // namespace data
