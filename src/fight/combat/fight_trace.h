#pragma once
#include "engine/scene/component.h"
#include "player/characters/fighter.h"

namespace GameLogic {
class Room;
struct DealtDamage;
struct Kill;
struct SkillExecutionStats;
struct Spawnpoint;

// Writes the events of a fight into the trace, such as hits, deaths, skills and switches of monsters.
class FightTrace : public Component {
  void enabled() override;
  void fixedStep() override;
  void onHordeSpawned(const Spawnpoint&, bool isBoss);
  void onDealtDamage(const DealtDamage&);
  void onDodged(Fighter);
  void onDeflected(Fighter);
  void onKilled(const Kill&);
  void onSkill(const SkillExecutionStats&);
  void onChargeUp(Fighter, float chargeTime, float castTime);
  void onSkillBroken(Fighter boss);
  void onRageBegins();
  void onRageEnds();
  void onLeaves(Fighter);
  void onMonsterSwitched(Fighter);
  void traceManualTargetPos(Fighter, Fighter oldTarget);
  void onBossCanBeCalled(Ref<Room>);
  void onRoomCompleted(Ref<Room>);

  double m_bossFightSeconds = 0;  // how long the squad has fought the current boss
  bool m_isSent = false;  // whether the monster was sent to a place, by the player or the AI
};
}  // namespace GameLogic
