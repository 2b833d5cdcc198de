#pragma once

namespace GameLogic {
class BuffSystem;

// Starts or renews the buffs of perks whose condition holds, such as low health. Each buff lasts 1 s, so call
// this regularly.
void refreshConditionalPerkBuffs(BuffSystem&);
// Gives the active monster as many speed buffs as it can have, if a perk or DungeonModifier says so. Call
// this regularly.
void refreshMaxSpeedPerkBuffs(BuffSystem&);
}  // namespace GameLogic
