#pragma once

namespace GameLogic {
class BuffSystem;

// Starts or prolongs the buffs of perks that work under a condition, such as an enemy nearby or low health.
// Each buff ends one second after the last call in which its condition was true.
void refreshAuras(BuffSystem&);
// Keeps the active monster at full speed, if a perk or a rule of the run says so.
void refreshSpeedBuffs(BuffSystem&);
}  // namespace GameLogic
