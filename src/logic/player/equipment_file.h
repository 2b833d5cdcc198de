#pragma once

namespace GameLogic {
class Player;

// Equipment and runestones. The server does not keep them: they stay in this installation, for each account
// by itself. Whoever changes them saves them.
void SaveEquipment(const Player&);
void LoadEquipment(Player&);  // without a file, or with a damaged one, the player keeps what he has
}  // namespace GameLogic
