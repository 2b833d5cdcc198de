#pragma once
#include "engine/fields/fields.h"

namespace platform {
// How strong a device is, compared with other phones.
ENUM(AndroidDeviceClassification, Unknown, LowEnd, MidRange, HighEnd)

// Returns the class of a phone that is as strong as the best phones of the given year; Unknown if the year is
// below 0.
AndroidDeviceClassification classOfYear(int year);
// Returns the class of this device, judged by its memory.
AndroidDeviceClassification deviceClass();
}  // namespace platform
