#pragma once

namespace GameLogic {
class Player;

// Saves the most important values of the profile to a file on the device, in case the server is lost for
// good. Returns false if that fails, and logs why. Only tests use the functions of this file yet.
bool SaveCriticalPlayerValues(const Player&, bool encrypted = true);
// Reads the file of SaveCriticalPlayerValues() into the player. Returns false, and changes nothing, if the
// file is missing or damaged.
bool PopulatePlayerWithCriticalValues(Player&, bool encrypted = true);
void deleteProfileCopy();
}  // namespace GameLogic
