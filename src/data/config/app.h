#pragma once
#include <string_view>

#include "engine/fields/fields.h"

// What this version of the game is, and the switches of its developers.
namespace App {
ENUM(DeviceQualityType, Auto, Low, Med, High)

namespace ConfigApp {
std::string_view BundleVersion();  // in new items

// Whether the player reads Chinese. The first answer that the chosen language allows holds until the program
// ends.
bool IsChina();

// The console and the cheat sheets flip these.
inline bool CHEAT_SKIP_TUTORIALS = false;          // they count as done
inline bool CHEAT_IGNORE_ALL_DAMAGE = false;       // nobody is hurt
inline bool CHEAT_ENABLE_INVINCIBILITY = false;    // the player's monsters take no damage
inline bool CHEAT_DISABLE_HP_REGEN = false;        // nobody recovers
inline bool CHEAT_NO_SKILL_COOLDOWNS = false;      // skills are ready after 0.01 s
inline bool CHEAT_BOSS_ALWAYS_SUMMONABLE = false;  // without defeating his defenders first
inline bool CHEAT_SPEED_BUTTON_VISIBLE = false;
inline bool CHEAT_CONSOLE_ENABLED = false;  // --cheats: without it none of the makers' tools can be reached
inline bool CHEAT_POPUP_ENABLED = false;
inline auto CHEAT_SIMULATE_DEVICE_QUALITY = DeviceQualityType::Auto;  // another one takes the device's place
}  // namespace ConfigApp

namespace ConfigDevice {
DeviceQualityType DeviceQuality();  // how much is drawn
}  // namespace ConfigDevice
}  // namespace App
