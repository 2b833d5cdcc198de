#pragma once

namespace GameLogic {
class Player;

// Saves the profile's most important values on the device, in case the server is lost for good. Only tests
// use this and the next functions yet.
bool SaveCriticalPlayerValues(const Player&, bool encrypted = true);
// Reads the file of SaveCriticalPlayerValues() into the player. Returns false, and changes nothing, if the
// file is missing or damaged.
bool PopulatePlayerWithCriticalValues(Player&, bool encrypted = true);
void deleteProfileCopy();
}  // namespace GameLogic
