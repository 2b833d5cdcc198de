#pragma once

struct Clock;

// How often the game computes the fight. This does not change how often it draws.
namespace App::DeviceQuality {
bool BatterySaveMode();  // whether to save battery, as stored on this device; no screen sets it yet
void setBatterySaveMode(bool on, Clock& fightClock);
// Sets the clock's `fixedDelta` and `longestFrame`. Weak devices and saving battery make both longer.
void RefreshDeviceFramerate(Clock&);
}  // namespace App::DeviceQuality
