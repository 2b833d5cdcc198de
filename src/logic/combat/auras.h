#pragma once

namespace GameLogic {
class BuffSystem;

// Starts or prolongs the buffs of perks that work under a condition, such as an enemy nearby or low health.
// Each buff ends one second after the last call in which its condition was true.
void refreshAuras(BuffSystem&);
// If a perk or a rule of the run says so, gives the active monster as many speed buffs of
// BuffSystem::grantSpurtBuff() as it can have, and replaces those that end.
void refreshSpeedBuffs(BuffSystem&);
}  // namespace GameLogic
