#pragma once

namespace GameLogic {
class Player;
// Returns the active monster's factor for coins, without effects of skills: those last only for seconds.
double coinFactorWithoutSkillEffects(const Player&);
// Returns the factor for coins that go to the player's story profile, even if he wins them during a hunt.
double coinFactorForStoryRewards(const Player&);
}  // namespace GameLogic
