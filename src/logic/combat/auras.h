#pragma once

namespace GameLogic {
class BuffSystem;

// Starts the buffs of perks whose condition holds, such as low health. Each ends 1 s after its condition has
// ended.
void refreshConditionalPerkBuffs(BuffSystem&);
// Gives the active monster as many speed buffs as it can have, if a perk or DungeonModifier says so. Call
// this regularly.
void refreshMaxSpeedPerkBuffs(BuffSystem&);
}  // namespace GameLogic
