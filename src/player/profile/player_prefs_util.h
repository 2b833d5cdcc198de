#pragma once

namespace GameLogic {
class Player;
}

// Keeps a backup of the player's main values in the preferences of the device. Only tests use this yet.
namespace GameLogic::PlayerPrefsUtil {
void SaveCriticalPlayerValues(const Player&, bool encrypted = true);
// Restores what SaveCriticalPlayerValues() has saved. Values that are missing or cannot be read stay as they
// are.
void PopulatePlayerWithCriticalValues(Player&, bool encrypted = true);
// Deletes all preferences of the device, also settings such as the language.
void DeleteAll();
}  // namespace GameLogic::PlayerPrefsUtil
