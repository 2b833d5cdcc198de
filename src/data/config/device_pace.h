#pragma once

struct Clock;

// How often the game computes what happens. It always shows 30 pictures a second.
namespace App::DeviceQuality {
bool BatterySaveMode();  // kept on the device
void setBatterySaveMode(bool, Clock&);
// Weak devices, and those that save their battery, take longer steps.
void RefreshDeviceFramerate(Clock&);
}  // namespace App::DeviceQuality
