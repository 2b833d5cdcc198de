#pragma once
#include "engine/scene/component.h"
#include "logic/characters/character_instance.h"
#include "logic/characters/fighter.h"

namespace GameLogic {
class ActiveDungeon;
struct DealtDamage;
struct Spawnpoint;

// The squad recovers between fights: from the moment at which its monster sets out for somebody far away
// until it is hit again. Then the fallen get up, too. During a boss fight nobody recovers.
class HealthSystem : public Component {
 public:
  void HealCharacter(const CharacterInstance&);  // it recovers from now on
  // A boss and a squad that heal as fast as they are hurt would fight for ever, so healing wears off.
  double healingFactor() const;

 private:
  void enabled() override;
  void fixedStep() override;
  void onStarted(Ref<ActiveDungeon>);
  void onEnded(Ref<ActiveDungeon>);
  void onSwitched(Fighter);
  void onDealtDamage(const DealtDamage&);
  void recover();

  struct Recovery {
    Fighter character;
    double nextTick = 0;  // in fixed time
    bool paused = false;
  };
  std::vector<Recovery> m_squad;
  double m_withBoss = 0;  // seconds of his fight
};
}  // namespace GameLogic
