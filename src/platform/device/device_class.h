#pragma once
#include "engine/fields/fields.h"

namespace platform {
// How strong a device is among phones.
ENUM(DeviceClassification, Unknown, LowEnd, MidRange, HighEnd)

// By the year in which such a phone was among the best; less than 0: nobody can tell.
DeviceClassification classOfYear(int year);
// This one's, judged by its memory.
DeviceClassification deviceClass();
}  // namespace platform
