#pragma once
#include "engine/fields/fields.h"

namespace data {
// The part of the game that missions belong to; so far always `Adventure`.
ENUM(MissionType, None, Adventure, PromotionEvent, LiveOpsEvent)
}  // namespace data
