#pragma once

namespace GameLogic {
class Player;

// A copy at home of what matters most in a profile, in case that the server is out of reach for good. Nobody
// reads it as long as the server answers.
bool SaveCriticalPlayerValues(const Player&, bool encrypted = true);  // no: the log says why
// No: there is none, or it is damaged, and nothing changes.
bool PopulatePlayerWithCriticalValues(Player&, bool encrypted = true);
void DeleteCriticalPlayerValues();
}  // namespace GameLogic
