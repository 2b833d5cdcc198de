#pragma once
#include <optional>

#include "engine/scene/component.h"
#include "fight/characters/character_instance.h"
#include "player/characters/fighter.h"

namespace GameLogic {
class ActiveDungeon;
struct DealtDamage;
struct Spawnpoint;

// Outside boss fights, heals the squad, and revives dead members while the next enemy is far away. In boss
// fights, sees to it that they take neither too long nor only a moment.
class HealthSystem : public Component {
 public:
  // Resumes the recovery of a monster of the squad after a hit has paused it. Does nothing at full health.
  void HealCharacter(const CharacterInstance& squadMember);
  // Returns the factor for all damage. It grows in a long boss fight, which might otherwise never end. Both
  // sides hit harder, so that the same one wins.
  double damageFactor() const;
  // Returns how long the squad has been fighting the boss since the first hit on it, in seconds.
  double secondsSinceFirstBlow() const;
  // Returns how many hit points the next hit must leave the character. Call it once for each hit, because a
  // skill's hit lets a boss lose its next quarter early: otherwise, the boss loses at most a quarter of its
  // health in each third of BossShortestFight. After that time, and for all other characters, the result is
  // 0.
  double leastHealthAfterNextHit(const CharacterInstance&, bool isSkill);

 private:
  void enabled() override;
  void fixedStep() override;
  void prepareRecovery(Ref<ActiveDungeon>);
  void endRecovery(Ref<ActiveDungeon>);
  void includeInRecovery(Fighter);
  void pauseRecoveryWhenHit(const DealtDamage&);
  void noteFirstBlow(const DealtDamage&);
  void recoverWhileEnemyIsFar();

  struct Recovery {
    Fighter character;
    double nextTick = 0;  // the value of Clock::fixedTime at which the character next gets hit points
    bool paused = false;
  };
  std::vector<Recovery> m_squad;
  double m_bossFightSeconds = 0;      // seconds that the current boss fight has lasted
  std::optional<double> m_firstBlow;  // the value of m_bossFightSeconds at which the boss was first hit
  int m_brokenQuarters = 0;  // quarters of the boss's health, after the first one, that blows can take by now
};
}  // namespace GameLogic
