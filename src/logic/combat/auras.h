#pragma once

namespace GameLogic {
class BuffSystem;

// Starts the buffs of perks whose condition holds, such as low health.
void refreshAuras(BuffSystem&);
// Keeps the active monster at top speed if the perk MaxSpeed or the rule HeroMaxSpeed is active.
void grantMaxSpeedBuffs(BuffSystem&);
}  // namespace GameLogic
