#pragma once

struct Clock;

// How often the game computes the fight. This does not change how often it draws.
namespace App::DeviceQuality {
bool BatterySaveMode();  // whether the player has chosen to save battery; stored on this device
void setBatterySaveMode(bool, Clock&);
// Lets the fight be computed less often on weak devices, or to save battery.
void RefreshDeviceFramerate(Clock&);
}  // namespace App::DeviceQuality
