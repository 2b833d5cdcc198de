#pragma once
#include <string_view>

#include "engine/fields/fields.h"

// The version of the game, the quality of the device, and switches for developers.
namespace App {
ENUM(DeviceQualityType, Auto, Low, Med, High)

namespace ConfigApp {
std::string_view BundleVersion();  // version of the game, such as "2.5.0"

// Whether the game was started in Chinese. The player's country does not matter.
bool IsChina();

// Cheats for developers. They are switched in the console, in the cheat menus or with options of the program.
inline bool CHEAT_SKIP_TUTORIALS = false;        // lessons count as completed
inline bool CHEAT_IGNORE_ALL_DAMAGE = false;     // no character takes damage
inline bool CHEAT_ENABLE_INVINCIBILITY = false;  // the player's monsters take no damage
inline bool CHEAT_DISABLE_HP_REGEN = false;      // monsters do not regain health by themselves
// All skills cool down in 0.01 seconds, also those of enemies.
inline bool CHEAT_NO_SKILL_COOLDOWNS = false;
// The player can call a boss before enough defenders are defeated.
inline bool CHEAT_BOSS_ALWAYS_SUMMONABLE = false;
inline bool CHEAT_SPEED_BUTTON_VISIBLE = false;
inline bool CHEAT_CONSOLE_ENABLED = false;  // whether a key opens the developers' console: set by --cheats
inline bool CHEAT_POPUP_ENABLED = false;
// The device quality that the game assumes. Auto: the real quality of this device.
inline auto CHEAT_SIMULATE_DEVICE_QUALITY = DeviceQualityType::Auto;
}  // namespace ConfigApp

namespace ConfigDevice {
DeviceQualityType DeviceQuality();  // decides how many effects are shown, and how often the fight is computed
}  // namespace ConfigDevice
}  // namespace App
