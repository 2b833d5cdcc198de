#include "fight/combat/fight_trace.h"

#include "data/skills/skill_data.h"
#include "engine/loop/trace.h"
#include "fight/characters/character_instance.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/dungeon/boss_fight.h"
#include "fight/events/combat_events.h"
#include "fight/events/flow_events.h"
#include "fight/events/skill_events.h"
#include "fight/skills/skill.h"
#include "player/binder.h"
#include "player/characters/character.h"
#include "player/events/gameplay_events.h"
#include "player/profile/district_utils.h"
#include "player/profile/player.h"

namespace GameLogic {
namespace {
std::string_view idOf(Fighter character) {
  return character ? std::string_view(character->Character->Id) : "nobody";
}

// Traces the values that a frenzy changes, at its start and at its end, to show whether the end restores
// them.
void traceFrenzy(std::string_view moment) {
  const auto monster = activeMonster();
  trace(moment, {{"perks", int(player().squad.Perks.size())},
                 {"callsBosses", player().settings.AutoSummonBosses},
                 {"strikesPerSecond", monster ? monster->AttacksPerSecond() : 0}});
}
}  // namespace

void FightTrace::enabled() {
  on(combatEvents().CharacterHordeSpawned, &FightTrace::onHordeSpawned);
  on(combatEvents().CharacterDealtDamage, &FightTrace::onDealtDamage);
  on(combatEvents().CharacterDodged, &FightTrace::onDodged);
  on(combatEvents().CharacterDeflected, &FightTrace::onDeflected);
  on(combatEvents().CharacterKilled, &FightTrace::onKilled);
  on(skillEvents().CharacterSkillActivated, &FightTrace::onSkill);
  on(skillEvents().CharacterSkillChargeUpStarted, &FightTrace::onChargeUp);
  on(skillEvents().SkillBreakActivated, &FightTrace::onSkillBroken);
  on(gameplayEvents().BerserkStart, &FightTrace::onRageBegins);
  on(gameplayEvents().BerserkEnd, &FightTrace::onRageEnds);
  on(flowEvents().MonsterTransitionOutStarted, &FightTrace::onLeaves);
  on(combatEvents().PlayerActiveCharacterSwitched, &FightTrace::onMonsterSwitched);
  on(combatEvents().CharacterTargetUpdated, &FightTrace::traceManualTargetPos);
  on(gameplayEvents().AllEnemiesKilled, &FightTrace::onBossCanBeCalled);
  on(gameplayEvents().RoomCompleted, &FightTrace::onRoomCompleted);
}

void FightTrace::onHordeSpawned(const Spawnpoint& point, bool isBoss) {
  const Room& room = *activeRoom();
  trace(isBoss ? "BossArrived" : "GroupArrived", {{"who", idOf(room.ActiveCharacters.back())},
                                                  {"floor", activeRun()->Floor},
                                                  {"z", double(point.WorldPt.z)},
                                                  {"alive", room.numberOfCharactersAlive()}});
}

void FightTrace::onDealtDamage(const DealtDamage& blow) {
  trace("Hit", {{"by", idOf(blow.source)},
                {"who", idOf(blow.target)},
                {"how", nameOf(blow.damageType)},
                {"damage", blow.amount},
                {"critical", blow.critted},
                {"left", blow.target->CurrentHp}});
}

void FightTrace::onDodged(Fighter who) { trace("Dodged", {{"who", idOf(who)}}); }
void FightTrace::onDeflected(Fighter who) { trace("Deflected", {{"who", idOf(who)}}); }

void FightTrace::onKilled(const Kill& kill) {
  trace("Kill", {{"who", idOf(kill.target)}, {"by", idOf(kill.killer)}, {"boss", kill.target->IsBoss}});
  if (kill.target->IsBoss && !kill.target->IsBossClone) trace("BossFalls", {{"who", idOf(kill.target)}});
}

void FightTrace::onSkill(const SkillExecutionStats& use) {
  if (use.skill)
    trace("SkillUsed", {{"who", idOf(use.character)}, {"skill", std::string_view(use.skill->Data.m_id)}});
}

void FightTrace::onChargeUp(Fighter boss, float chargeTime, float) {
  const auto skill = boss->ChargedSkill;
  trace("SkillCharged", {{"who", idOf(boss)},
                         {"skill", skill ? std::string_view(skill->Data.m_id) : ""},
                         {"seconds", chargeTime}});
}

void FightTrace::onSkillBroken(Fighter boss) { trace("SkillInterrupted", {{"who", idOf(boss)}}); }

void FightTrace::onRageBegins() { traceFrenzy("RageBegins"); }
void FightTrace::onRageEnds() { traceFrenzy("RageEnds"); }

void FightTrace::onLeaves(Fighter leaving) {
  trace("MonsterLeaves", {{"who", idOf(leaving)}, {"life", leaving->CurrentHp}});
}

void FightTrace::onMonsterSwitched(Fighter entered) {
  trace("MonsterEntered", {{"who", idOf(entered)}, {"life", entered->CurrentHp}});
}

void FightTrace::traceManualTargetPos(Fighter character, Fighter) {
  if (!character->IsPrimaryPlayerCharacter() || character->ManualTargetPos.has_value() == m_isSent) return;
  m_isSent = !m_isSent;
  const Vector3 at = character->position(), to = character->ManualTargetPos.value_or(at);
  trace(m_isSent ? "MonsterSent" : "MonsterFree",
        {{"x", double(at.x)}, {"z", double(at.z)}, {"toX", double(to.x)}, {"toZ", double(to.z)}});
}

// Traces that the player has defeated enough defenders to call the boss.
void FightTrace::onBossCanBeCalled(Ref<Room>) { trace("BossWaits", {{"floor", activeRun()->Floor}}); }

void FightTrace::fixedStep() {
  if (!isBossFight())
    m_bossFightSeconds = 0;
  else if (isFighting())
    m_bossFightSeconds += clock().delta;
}

// Traces how a boss fight has ended: how many seconds it has taken without the boss's entrance, and which
// share of its health the squad has left.
void FightTrace::onRoomCompleted(Ref<Room> room) {
  if (!room->MainBossSummoned) return;
  const ActiveDungeon& run = *activeRun();
  trace("BossFought", {{"who", DistrictUtils::getBossIdForDistrict(player(), run.Floor)},
                       {"district", run.Floor + 1},
                       {"isWon", room->EndCondition != RoomEndCondition::FAIL &&
                                     room->EndCondition != RoomEndCondition::BOSS_FORFEIT},
                       {"inFrenzy", player().squad.BerserkActive},
                       {"inHunt", player().IsInBossHunt()},
                       {"seconds", m_bossFightSeconds},
                       {"health", healthLeftToSquad()}});
}
}  // namespace GameLogic
