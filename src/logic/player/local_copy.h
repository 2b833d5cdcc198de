#pragma once

namespace GameLogic {
class Player;

// A copy at home of what matters most in a profile, in case that the server is out of reach for good. The
// game does not write one yet: nothing calls these.
bool SaveCriticalPlayerValues(const Player&, bool encrypted = true);  // no: the log says why
// No: there is none, or it is damaged, and nothing changes.
bool PopulatePlayerWithCriticalValues(Player&, bool encrypted = true);
void deleteCriticalPlayerValues();
}  // namespace GameLogic
