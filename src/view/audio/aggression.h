#pragma once

namespace GameLogic {
class CharacterInstance;
}

namespace PlayerView {
// Plays a shout for a soldier or machine that has found a target or attacks. Most of them shout only now and
// then.
void playAggro(const GameLogic::CharacterInstance&);
}  // namespace PlayerView
