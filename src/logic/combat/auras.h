#pragma once

namespace GameLogic {
class BuffSystem;

// Starts the buffs of perks whose condition holds, such as low health. Each ends 1 s after its condition.
void refreshAuras(BuffSystem&);
// Fills up the active monster's speed buffs if a perk or DungeonModifier says so. Call this regularly.
void refreshSpeedBuffs(BuffSystem&);
}  // namespace GameLogic
