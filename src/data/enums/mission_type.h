#pragma once
#include "engine/fields/fields.h"

namespace data {
// Which part of the game a set of missions belongs to. So far, all sets are `Adventure`.
ENUM(MissionType, None, Adventure, PromotionEvent, LiveOpsEvent)
}  // namespace data
