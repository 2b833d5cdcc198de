#pragma once

namespace GameLogic {
class BuffSystem;

// Starts the buffs of perks whose condition holds, such as low health.
void refreshAuras(BuffSystem&);
// Gives the active monster all speed buffs if a perk or rule grants them.
void grantMaxSpeedBuffs(BuffSystem&);
}  // namespace GameLogic
