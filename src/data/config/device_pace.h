#pragma once

struct Clock;

// How often the game computes the fight. This does not change how often it draws.
namespace App::DeviceQuality {
bool BatterySaveMode();  // whether the player has chosen to save battery; stored on this device
void setBatterySaveMode(bool, Clock&);
// Sets the length of the fixed steps: longer on weak devices, and while the battery is saved.
void RefreshDeviceFramerate(Clock&);
}  // namespace App::DeviceQuality
