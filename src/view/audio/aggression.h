#pragma once

namespace GameLogic {
class CharacterInstance;
}

namespace PlayerView {
// Who finds somebody to fight, or strikes, shouts: the rarer, the more of the same already shout. A boss
// always does, and lower than his men.
void playAggro(const GameLogic::CharacterInstance&);
}  // namespace PlayerView
