#pragma once

namespace GameLogic {
class Player;

// Saves the player's main values on the device. Only tests use it yet.
bool SaveCriticalPlayerValues(const Player&, bool encrypted = true);
// Restores what SaveCriticalPlayerValues() has saved, or returns false and changes nothing.
bool PopulatePlayerWithCriticalValues(Player&, bool encrypted = true);
void deleteProfileCopy();
}  // namespace GameLogic
