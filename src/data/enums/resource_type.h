#pragma once
#include "engine/fields/fields.h"

namespace data {
ENUM(ResourceType, Energy, Coin, Diamond, Xp, PrestigeCurrency, Crown, Dust, DailyDiamond, Perk)
}  // namespace data
