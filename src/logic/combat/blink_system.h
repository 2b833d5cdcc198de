#pragma once
#include <deque>

#include "engine/scene/component.h"
#include "logic/characters/character_instance.h"
#include "logic/characters/fighter.h"

namespace GameLogic {
class ActiveDungeon;
struct Spawnpoint;

// Teleports characters to distant places, which also heals them.
class BlinkSystem : public Component {
 public:
  void blinkCharacter(CharacterInstance&, Vector3 target, double waitBefore = 0);
  // Teleports the active monster to this place as soon as canBlink() allows it.
  void blinkCharacterQueued(Vector3 target) { m_queue.push_back(target); }

 private:
  void enabled() override;
  void fixedStep() override;
  void onHordeSpawned(const Spawnpoint&, bool isBoss);
  void onStarted(Ref<ActiveDungeon>) { m_queue.clear(); }

  std::deque<Vector3> m_queue;
};

// Whether the character is free to teleport, and the target far enough away.
bool canBlink(const CharacterInstance&, Vector3 target);
}  // namespace GameLogic
