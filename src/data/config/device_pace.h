#pragma once

struct Clock;

// How often the game computes the fight. This does not change how often it draws.
namespace App::DeviceQuality {
bool BatterySaveMode();  // whether the player has chosen to save battery; stored on this device
void setBatterySaveMode(bool, Clock&);
// Sets `fixedDelta`, the length of the clock's fixed steps, and `longestFrame`. Both are longer on weak
// devices, and while the player saves battery.
void RefreshDeviceFramerate(Clock&);
}  // namespace App::DeviceQuality
