#pragma once

namespace GameLogic {
class BuffSystem;

// Perks that work as long as something holds: somebody is near, or somebody is hurt. Each keeps its buffs up
// for one more second.
void refreshAuras(BuffSystem&);
// Where monsters always run at full speed.
void refreshSpeedBuffs(BuffSystem&);
}  // namespace GameLogic
