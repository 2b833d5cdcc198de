#pragma once
#include "engine/fields/fields.h"

namespace data {
ENUM(PotionType, Revive, Frenzy, Xp, Boss)
}  // namespace data
