#pragma once

namespace GameLogic {
class BuffSystem;

// Starts or prolongs the buffs of perks that work under a condition, such as an enemy nearby or low health.
// Each buff ends one second after the last call in which its condition was true.
void refreshAuras(BuffSystem&);
// Gives the active monster as many speed buffs as it can have, if one of its perks or a special rule of the
// run (a DungeonModifier) says so. Call this regularly, so that buffs that end are replaced. See
// BuffSystem::grantSpurtBuff().
void refreshSpeedBuffs(BuffSystem&);
}  // namespace GameLogic
