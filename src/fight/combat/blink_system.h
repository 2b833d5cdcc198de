#pragma once
#include <deque>

#include "engine/scene/component.h"
#include "fight/characters/character_instance.h"
#include "player/characters/fighter.h"

namespace GameLogic {
class ActiveDungeon;
struct Spawnpoint;

// Lets characters blink: they teleport to a distant place.
class BlinkSystem : public Component {
 public:
  void blinkCharacter(CharacterInstance&, Vector3 target, double waitBefore = 0);
  // Teleports the active monster to `target` as soon as possible, for example after its attack. If another
  // teleport comes first, it cancels this one.
  void blinkCharacterQueued(Vector3 target) { m_queue.push_back(target); }

 private:
  void enabled() override;
  void fixedStep() override;
  void tryBlinkToHorde(const Spawnpoint&, bool isBoss);
  void onStarted(Ref<ActiveDungeon>) { m_queue.clear(); }

  std::deque<Vector3> m_queue;
};

// Whether the character can teleport to the target: it is not busy, and the target is far enough away.
bool canBlink(const CharacterInstance&, Vector3 target);
}  // namespace GameLogic
