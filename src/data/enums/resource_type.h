#pragma once
#include "data/enums/growing.h"

namespace data {
// Saved as a number: add new members at the end.
GROWING_ENUM(ResourceType, Energy, Coin, Diamond, Xp, PrestigeCurrency, Crown, Dust, DailyDiamond, Perk)
}  // namespace data
