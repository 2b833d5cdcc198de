#pragma once
#include "engine/scene/component.h"
#include "logic/characters/fighter.h"

namespace GameLogic {
class Room;
struct DealtDamage;
struct Kill;
struct SkillUse;
struct Spawnpoint;

// Writes what happens in a fight into the trace: who comes, every blow, who falls and who takes over.
class FightTrace : public Component {
  void enabled() override;
  void onHorde(const Spawnpoint&, bool isBoss);
  void onDealtDamage(const DealtDamage&);
  void onDodged(Fighter);
  void onDeflected(Fighter);
  void onKilled(const Kill&);
  void onSkill(const SkillUse&);
  void onChargeUp(Fighter, float chargeTime, float castTime);
  void onRageBegins();
  void onRageEnds();
  void onLeaves(Fighter);
  void onSwitched(Fighter);
  void onTargetUpdated(Fighter, Fighter old);
  void onAllEnemiesKilled(Ref<Room>);

  bool m_isSent = false;  // the monster goes where the player wants it
};
}  // namespace GameLogic
