#pragma once
#include <deque>

#include "engine/scene/component.h"
#include "logic/characters/character_instance.h"
#include "logic/characters/fighter.h"

namespace GameLogic {
class ActiveDungeon;
struct Spawnpoint;

// Characters that jump to a far place in an instant, and arrive whole.
class BlinkSystem : public Component {
 public:
  void blinkCharacter(CharacterInstance&, Vector3 target, double waitBefore = 0);
  // The monster that fights jumps there as soon as it is free.
  void blinkCharacterQueued(Vector3 target) { m_queue.push_back(target); }

 private:
  void enabled() override;
  void fixedStep() override;
  void onHorde(const Spawnpoint&, bool isBoss);
  void onStarted(Ref<ActiveDungeon>) { m_queue.clear(); }

  std::deque<Vector3> m_queue;
};

bool canBlink(const CharacterInstance&, Vector3 target);  // it is free, and the place is far away
}  // namespace GameLogic
