#pragma once

namespace GameLogic {
class BuffSystem;

// Starts or prolongs the buffs of perks with a condition, such as low health. The buffs last only a second.
void refreshAuras(BuffSystem&);
// Fills up the active monster's speed buffs if a perk or DungeonModifier says so. Call this regularly.
void refreshSpeedBuffs(BuffSystem&);
}  // namespace GameLogic
