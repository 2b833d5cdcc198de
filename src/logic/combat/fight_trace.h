#pragma once
#include "engine/scene/component.h"

namespace GameLogic {
class CharacterInstance;
struct DealtDamage;
struct Kill;
struct Spawnpoint;

// Writes what happens in a fight into the trace: who comes, every blow, who falls and who takes over.
class FightTrace : public Component {
  void enabled() override;
  void onHorde(const Spawnpoint&, bool isBoss);
  void onDealtDamage(const DealtDamage&);
  void onKilled(const Kill&);
  void onLeaves(Ref<CharacterInstance>);
  void onSwitched(Ref<CharacterInstance>);
};
}  // namespace GameLogic
