#pragma once

namespace GameLogic {
class BuffSystem;

// Starts or prolongs the buffs of perks that need a condition, such as low health. Call this regularly: the
// buffs last only a second.
void refreshAuras(BuffSystem&);
// Gives the active monster as many speed buffs as it can have, if a perk or a DungeonModifier says so. Call
// this regularly, to replace buffs that end.
void refreshSpeedBuffs(BuffSystem&);
}  // namespace GameLogic
