#pragma once

namespace GameLogic {
class CharacterInstance;
}

namespace PlayerView {
// Lets a soldier or machine shout now and then.
void playAggro(const GameLogic::CharacterInstance&);
}  // namespace PlayerView
