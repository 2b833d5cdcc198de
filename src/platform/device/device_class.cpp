#include "platform/device/device_class.h"

#include <unistd.h>

#include "engine/system/log.h"

namespace platform {
namespace {
// Returns the year for classOfYear(), from 2011 for little memory to 2014 for much; -1 if the size is
// unknown.
int yearOfMemory(double gigabytes) {
  if (gigabytes <= 0) return -1;
  // The limits are a little lower than the real sizes, because the system hides a part of the memory.
  if (gigabytes < 0.9) return 2011;
  if (gigabytes < 1.8) return 2012;
  return gigabytes < 2.7 ? 2013 : 2014;
}
}  // namespace

AndroidDeviceClassification classOfYear(int year) {
  using enum AndroidDeviceClassification;
  if (year < 0) return Unknown;
  if (year < 2013) return LowEnd;
  return year == 2013 ? MidRange : HighEnd;
}

AndroidDeviceClassification deviceClass() {
  static const auto measured = [] {
    const double gigabytes = double(sysconf(_SC_PHYS_PAGES)) * double(sysconf(_SC_PAGESIZE)) / (1 << 30);
    const int year = yearOfMemory(gigabytes);
    logInfo("AndroidDeviceClassification: " + std::to_string(year) + ", " +
            std::string(nameOf(classOfYear(year))));
    return classOfYear(year);
  }();
  return measured;
}
}  // namespace platform
