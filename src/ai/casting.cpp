#include "ai/casting.h"

#include "data/characters/prefabs.h"
#include "data/characters/skill_break.h"
#include "engine/formats/utf8.h"
#include "fight/characters/enemy_instance_data.h"
#include "fight/characters/physics_body.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/events/skill_events.h"
#include "fight/skills/skill_processor.h"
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
  for (size_t i = 0; i < character.Skills.size(); ++i) {
    const Skill& skill = *character.Skills[i];
    if (!skill.IsOnCooldown() && isHealthLowEnoughFor(character, i))
      return fulfillsPrecondition(skill) ? std::optional(i) : std::nullopt;
  }
  return {};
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
  }
  Charging(const Charging&) = delete;
  ~Charging() {
    if (boss) boss->ChargedSkill = {};
  }
};
}  // namespace

Routine<> PerformSkillAfterDelay(Fighter character, size_t skill, float chargeTime, float castTime) {
  // Wait, so that the player has time to interrupt the skill. Skills without a cast time are used at once.
  if (chargeTime > 0 && castTime > 0) {
    const Charging charging(*character, skill);
    skillEvents().CharacterSkillChargeUpStarted(character, chargeTime, castTime);
    const Clock& clock = character->PhysicsBody->clock();
    for (double left = chargeTime; left > 0; left -= isFighting() ? clock.delta : 0) co_await nextFrame();
  }
  if (!character || !canUseSkills(*character) || skill >= character->Skills.size()) co_return;
  const Skill& charged = *character->Skills[skill];
  if (!charged.IsOnCooldown() && fulfillsPrecondition(charged)) useSkill(*character, skill);
}

bool chargeAnySkill(CharacterInstance& character, RoutineHandle& slot) {
  const auto skill = slot.running() ? std::nullopt : chooseSkill(character);
  if (!skill) return false;
  const auto& times = chargeAndCastTimes(character);
  const float castTime = *skill < times.CastTimes.size() ? times.CastTimes[*skill] : 0;
  character.PhysicsBody->start(slot, PerformSkillAfterDelay(character, *skill, times.ChargeTime, castTime));
  return true;
}
}  // namespace AiView
