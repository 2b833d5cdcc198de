#pragma once
#include <vector>

#include "engine/scene/component.h"
#include "fight/characters/character_instance.h"
#include "player/characters/fighter.h"

namespace GameLogic {
class ActiveDungeon;
struct DealtDamage;
struct Spawnpoint;

// Outside boss fights, heals the squad, and revives dead members while the next enemy is far away.
class HealthSystem : public Component {
 public:
  // Resumes the recovery of a monster of the squad after a hit has paused it. Does nothing at full health.
  void HealCharacter(const CharacterInstance& squadMember);

 private:
  void enabled() override;
  void fixedStep() override;
  void prepareRecovery(Ref<ActiveDungeon>);
  void endRecovery(Ref<ActiveDungeon>);
  void includeInRecovery(Fighter);
  void pauseRecoveryWhenHit(const DealtDamage&);
  void recoverIfEnemyIsFar(Fighter monster, Fighter oldTarget);

  struct Recovery {
    Fighter character;
    double nextTick = 0;  // the value of Clock::fixedTime at which the character next gets hit points
    bool paused = false;
  };
  std::vector<Recovery> m_squad;
};
}  // namespace GameLogic
