#pragma once

namespace GameLogic {
class BuffSystem;

// Starts or prolongs the buffs of perks that work under a condition, such as an enemy nearby or low health.
// Each buff ends one second after the last call in which its condition was true.
void refreshAuras(BuffSystem&);
// If a perk or a rule of the run grants speed buffs, gives the active monster the highest possible number of
// them. Call this regularly, so that buffs that end are replaced. See BuffSystem::grantSpurtBuff().
void refreshSpeedBuffs(BuffSystem&);
}  // namespace GameLogic
