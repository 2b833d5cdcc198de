#pragma once
#include "engine/fields/fields.h"

namespace data {
ENUM(AudioCategoryType, UNSPECIFIED, Music, Ambience, SfxUi, SfxGameplay)
}  // namespace data
