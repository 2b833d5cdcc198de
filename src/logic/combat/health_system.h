#pragma once
#include "engine/scene/component.h"
#include "logic/characters/character_instance.h"
#include "logic/characters/fighter.h"

namespace GameLogic {
class ActiveDungeon;
struct DealtDamage;
struct Spawnpoint;

// Lets the squad recover between fights, while its monster runs to a distant enemy. The monster recovers
// until it is hit again. Dead members are revived. Nobody recovers during a boss fight.
class HealthSystem : public Component {
 public:
  // Starts the recovery of a monster of the squad, unless the recovery runs already or no hit points are
  // missing. Other characters do not recover.
  void HealCharacter(const CharacterInstance&);
  // Returns how much of each healing counts. In a boss fight this falls from 1 after 90 seconds to 0 after
  // 180 seconds; otherwise it is 1. Without this, a boss and a squad that heal as fast as they are hurt would
  // fight for ever.
  double healingFactor() const;

 private:
  void enabled() override;
  void fixedStep() override;
  void onStarted(Ref<ActiveDungeon>);
  void onEnded(Ref<ActiveDungeon>);
  void onSwitched(Fighter);
  void onDealtDamage(const DealtDamage&);
  void healBetweenFights();

  struct Recovery {
    Fighter character;
    double nextTick = 0;  // the value of Clock::fixedTime at which the character next gets hit points
    bool paused = false;
  };
  std::vector<Recovery> m_squad;
  double m_bossFightSeconds = 0;  // seconds that the current boss fight has lasted
};
}  // namespace GameLogic
