#include "ai/casting.h"

#include <algorithm>

#include "data/characters/prefabs.h"
#include "data/characters/skill_break.h"
#include "engine/formats/utf8.h"
#include "fight/characters/enemy_instance_data.h"
#include "fight/characters/physics_body.h"
#include "fight/combat/boss_fight_rules.h"
#include "fight/combat/skill_break_system.h"
#include "fight/commands/character_control.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/dungeon/queries.h"
#include "fight/events/skill_events.h"
#include "fight/skills/skill_processor.h"
#include "player/binder.h"
#include "player/characters/character.h"
#include "player/tables/database.h"

namespace AiView {
using namespace GameLogic;

namespace {
bool isHealthLowEnoughFor(const CharacterInstance& character, size_t skill) {
  if (!character.EnemyInstanceData) return true;
  const auto& shares = character.EnemyInstanceData->BossSkillTriggerHpPercentage;
  return skill >= shares.size() || character.CurrentHp <= character.MaxLife() * shares[skill];
}

bool canUseSkills(const CharacterInstance& character) {
  return !character.IsDead && !character.Stunned() && !character.Silenced();
}

bool fulfillsPrecondition(const Skill& skill) { return skill.SkillProcessor.WillPassPrecondition(skill); }

const auto& chargeAndCastTimes(const CharacterInstance& character) {
  return database<data::SkillBreakConfig>().GetCharacterTimes(lowerCase(nameOf(character.Prefab())),
                                                              character.Character->MonsterData);
}
}  // namespace

std::optional<size_t> chooseSkill(const CharacterInstance& character) {
  if (!canUseSkills(character)) return {};
  // Take the first skill that is ready. A boss takes the one that it has charged longest ago, so that the
  // player sees all its attacks.
  std::optional<size_t> best;
  for (size_t i = 0; i < character.Skills.size(); ++i) {
    const Skill& skill = *character.Skills[i];
    if (skill.IsOnCooldown() || !isHealthLowEnoughFor(character, i)) continue;
    if (!best || skill.ChargedAt < character.Skills[*best]->ChargedAt) best = i;
  }
  return best && fulfillsPrecondition(*character.Skills[*best]) ? best : std::nullopt;
}

void useSkill(CharacterInstance& character, size_t index) {
  const auto skill = character.Skills.at(index);
  skill->SkillProcessor.ActivateSequence(*skill);
}

bool useAnySkill(CharacterInstance& character) {
  const auto skill = chooseSkill(character);
  if (skill) useSkill(character, *skill);
  return skill.has_value();
}

namespace {
// While an object of this struct exists, the boss charges the skill. Does nothing for other characters.
struct Charging {
  Fighter boss;
  Charging(CharacterInstance& character, size_t skill) {
    if (!character.IsBoss || skill >= character.Skills.size()) return;
    boss = character;
    boss->ChargedSkill = *character.Skills[skill];
    boss->ChargedSkill->ChargedAt = boss->PhysicsBody->clock().time;
  }
  Charging(const Charging&) = delete;
  ~Charging() {
    if (boss) boss->ChargedSkill = {};
  }
};

// Waits until the skill is charged. Check afterwards whether the character can still act.
Routine<> waitForChargeTime(Fighter character, float chargeTime, float castTime) {
  const Clock& clock = character->PhysicsBody->clock();
  for (double left = chargeTime; left > 0;) {
    co_await until(isFighting);
    if (!character || !canUseSkills(*character)) co_return;
    // Raise this event again after each pause of the fight: it shows the player that he can still interrupt
    // the skill.
    skillEvents().CharacterSkillChargeUpStarted(character, float(left), castTime);
    while (left > 0 && isFighting()) {
      if (!character || !canUseSkills(*character)) co_return;
      if (!GameLogic::Binder::SkillBreakSystem->isHeldBack(*character)) left -= clock.delta;
      co_await nextFrame();
    }
  }
}
}  // namespace

Routine<> PerformSkillAfterDelay(Fighter character, size_t skill, float chargeTime, float castTime) {
  // Wait, so that the player has time to interrupt the skill. Skills without a cast time are used at once.
  if (chargeTime > 0 && castTime > 0) {
    const Charging charging(*character, skill);
    co_await waitForChargeTime(character, chargeTime, castTime);
  }
  if (!character || !canUseSkills(*character) || skill >= character->Skills.size()) co_return;
  const Skill& charged = *character->Skills[skill];
  if (!charged.IsOnCooldown() && fulfillsPrecondition(charged)) useSkill(*character, skill);
}

bool standsStillToCharge(CharacterInstance& boss) {
  if (!boss.ChargedSkill) return false;
  const auto target = boss.TargetCharacter;
  CmdSetCharacterVelocityAndFacing(
      boss, {}, target ? groundDirection(boss.position(), target->position()) : boss.Facing);
  return true;
}

namespace {
// Charges and uses the skill, see PerformSkillAfterDelay(). The boss cannot charge another skill until the
// routine ends. It runs on for some seconds if nobody interrupts the boss; otherwise, only the cooldowns of
// the skills decide when the boss charges again.
Routine<> chargeAndRest(Fighter character, size_t skill, float chargeTime, float castTime) {
  constexpr double rest = 4;  // seconds
  const bool rests = character->IsBoss && chargeTime > 0 && castTime > 0;
  co_await PerformSkillAfterDelay(character, skill, chargeTime, castTime);
  if (rests && character && !character->Stunned()) co_await seconds(rest);
}
}  // namespace

bool chargeAnySkill(CharacterInstance& character, RoutineHandle& slot) {
  // A boss fights for so many seconds before it charges its first skill. If it charged at once, a player who
  // taps all skills when the fight begins would always interrupt it by chance.
  constexpr double firstCharge = 3;
  const bool waits = character.IsBoss && GameLogic::Binder::System<BossFightRules>->seconds() < firstCharge;
  const auto skill = waits || slot.running() ? std::nullopt : chooseSkill(character);
  if (!skill) return false;
  const auto& times = chargeAndCastTimes(character);
  const float castTime = *skill < times.CastTimes.size() ? times.CastTimes[*skill] : 0;
  character.PhysicsBody->start(slot, chargeAndRest(character, *skill, times.ChargeTime, castTime));
  standsStillToCharge(character);
  return true;
}
}  // namespace AiView
