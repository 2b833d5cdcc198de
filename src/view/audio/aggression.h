#pragma once

namespace GameLogic {
class CharacterInstance;
}

namespace PlayerView {
// Plays the shout of a soldier or machine that has found a target or attacks. Plays nothing while two others
// of its kind are shouting. Otherwise chance decides, except for a boss: it always shouts, and its voice is
// deeper and louder.
void playAggro(const GameLogic::CharacterInstance&);
}  // namespace PlayerView
