#pragma once

namespace GameLogic {
class CharacterInstance;
}

namespace PlayerView {
// Plays the shout of a soldier or machine that has found a target or attacks. Whether it shouts is random,
// and less likely while others shout. Only a boss always tries to, and its shout is deeper and louder. At
// most two soldiers and two machines shout at once.
void playAggro(const GameLogic::CharacterInstance&);
}  // namespace PlayerView
