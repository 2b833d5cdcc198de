#pragma once

namespace GameLogic {
class CharacterInstance;
}

namespace PlayerView {
// Plays the shout of a character that has found a target or attacks. The more of its kind already shout, the
// less likely it joins in. A boss always shouts, deeper and louder.
void playAggro(const GameLogic::CharacterInstance&);
}  // namespace PlayerView
