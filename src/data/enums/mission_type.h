#pragma once
#include "engine/fields/fields.h"

namespace data {
// Where a set of missions comes from.
ENUM(MissionType, None, Adventure, PromotionEvent, LiveOpsEvent)
}  // namespace data
