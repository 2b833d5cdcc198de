#pragma once
#include "engine/fields/fields.h"

namespace data {
// The origin of a set of missions.
ENUM(MissionType, None, Adventure, PromotionEvent, LiveOpsEvent)
}  // namespace data
