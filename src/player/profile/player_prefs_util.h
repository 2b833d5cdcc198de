#pragma once

namespace GameLogic {
class Player;
}

namespace GameLogic::PlayerPrefsUtil {
// Saves a backup of the player's main values on the device. Only tests use this yet.
bool SaveCriticalPlayerValues(const Player&, bool encrypted = true);
// Restores what SaveCriticalPlayerValues() has saved. If it cannot, returns false and changes nothing.
bool PopulatePlayerWithCriticalValues(Player&, bool encrypted = true);
void deleteProfileCopy();
}  // namespace GameLogic::PlayerPrefsUtil
