#pragma once

namespace GameLogic {
class CharacterInstance;
}

namespace PlayerView {
// Plays the shout of a soldier or machine that has found a target or attacks. The more of its kind already
// shout, the less likely it joins in; a boss always tries to, deeper and louder. At most two of a kind shout
// at once.
void playAggro(const GameLogic::CharacterInstance&);
}  // namespace PlayerView
