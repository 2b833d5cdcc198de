#include "ai/bosses.h"

#include <stdexcept>

#include "ai/casting.h"
#include "data/config/perks.h"
#include "data/enums/ai_behaviour_type.h"
#include "data/enums/skill_type.h"
#include "data/localisation/localisation_utility.h"
#include "engine/system/type_name.h"
#include "fight/characters/perks.h"
#include "fight/characters/physics_body.h"
#include "fight/combat/character_spawning_system.h"
#include "fight/commands/character_control.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/dungeon/queries.h"
#include "fight/dungeon/room.h"
#include "player/binder.h"
#include "player/characters/character.h"

namespace AiView {
using namespace GameLogic;
using data::AiBehaviourType, data::PerkType, data::SkillType;

namespace {
std::unique_ptr<AiBehaviour> attackOf(Fighter boss) {
  switch (boss->Character->CoreAiBehaviour) {
    case AiBehaviourType::MonsterPuffer: return std::make_unique<StationarySkillUseAiBehaviour>(boss);
    case AiBehaviourType::MonsterRangedToMelee:
      return std::make_unique<PursuitAndRangedMeleeAttackAiBehaviour>(boss);
    case AiBehaviourType::MonsterRanged: return std::make_unique<PursuitAndRangedAttackAiBehaviour>(boss);
    default: return std::make_unique<PursuitAndMeleeAttackAiBehaviour>(boss);
  }
}

template <class E>
E parse(const std::vector<FreeText>& parameters, size_t index) {
  if (index >= parameters.size() || parameters[index].empty()) return {};
  const auto value = enumValue(namesOf(E{}), parameters[index]);
  if (!value)
    throw std::runtime_error("there is no " + typeName<E>() + " '" + parameters[index] +
                             "', which m_bossAiParameters of a boss names");
  return static_cast<E>(*value);
}

// Whether the boss has its target in range and uses no skill. Only then does the timer for its next skill
// run.
bool canSkillTimerRun(const CharacterInstance& boss) {
  const auto target = boss.TargetCharacter;
  return !boss.IsExecutingSkill && target && characterWithinAttackDistance(boss, *target);
}
}  // namespace

BossCasterAiBehaviour::Parameters BossCasterAiBehaviour::ParseParameters(const std::vector<FreeText>& texts) {
  Parameters parameters{.SkillType = parse<SkillType>(texts, 0)};
  for (size_t i = 1; i < texts.size(); ++i) {
    if (!texts[i].empty()) parameters.PerkTypes.push_back(parse<PerkType>(texts, i));
  }
  return parameters;
}

BossCasterAiBehaviour::BossCasterAiBehaviour(Fighter boss)
    : AiBehaviour(boss),
      m_attackBehaviour(attackOf(boss)),
      m_parameters(ParseParameters(boss->Character->BossAiParameters)) {
  for (const PerkType perk : m_parameters.PerkTypes)
    boss->BossPerks.push_back({perk, App::ConfigPerks::GetBestModifier(perk)});
}

void BossCasterAiBehaviour::preUpdate(float dt) {
  if (canSkillTimerRun(*Character)) m_skillTimer.tick(dt);
  m_attackBehaviour->preUpdate(dt);
}

void BossCasterAiBehaviour::update(float dt) {
  m_targetingBehaviour.update(dt);
  const bool splits = m_parameters.SkillType == SkillType::BossSplitter;
  const bool mustNotSplit =
      splits && activeRoom()->numberOfBossesAlive() >= App::ConfigSkills::BossSplitterMaxNumAliveClones;
  if (!m_skillTimer.Idle() || mustNotSplit || m_parameters.SkillType == SkillType::NONE)
    return m_attackBehaviour->update(dt);
  m_skillTimer.set(getSkillCooldown(*Character, m_parameters.SkillType));
  if (splits) GameLogic::Binder::CharacterSpawningSystem->spawnBossClone(*Character);
  chargeAnySkill(*Character, m_skillRoutine);
}

std::string BossCasterAiBehaviour::GetDescription(const std::vector<FreeText>& texts) {
  const auto skill = ParseParameters(texts).SkillType;
  if (skill == SkillType::BossSplitter) return data::L("BOSS_AI_SPLITTER");
  if (skill == SkillType::BossDefender) return data::L("BOSS_AI_DEFENDER");
  if (skill == SkillType::NONE) return "Error! Invalid caster";
  constexpr std::string_view place = "$SkillType$";
  std::string text = data::L("BOSS_AI_CASTER");
  return text.replace(text.find(place), place.size(), data::L(App::ConfigSkills::SHARED_DATA(skill).Name));
}

BossSummonerAiBehaviour::Parameters BossSummonerAiBehaviour::ParseParameters(
    const std::vector<FreeText>& texts) {
  return {.SkillType = parse<SkillType>(texts, 0)};
}

BossSummonerAiBehaviour::BossSummonerAiBehaviour(Fighter boss)
    : AiBehaviour(boss),
      m_attackBehaviour(attackOf(boss)),
      m_skillData(App::ConfigSkills::BOSS_SUMMONER_SKILL(
          ParseParameters(boss->Character->BossAiParameters).SkillType)) {}

void BossSummonerAiBehaviour::preUpdate(float dt) {
  if (canSkillTimerRun(*Character)) m_timer.tick(dt);
  m_attackBehaviour->preUpdate(dt);
}

bool BossSummonerAiBehaviour::isSummonDue() const {
  using enum App::ConfigSkills::SummonTrigger;
  if (activeRoom()->numberOfFriendlyCharactersAlive(*Character) >=
      App::ConfigSkills::BossSummonerSummonCountLimit)
    return false;
  if (m_skillData.AiTriggerType == Health)
    return m_skillExecutionCount == 0 && Character->CurrentHpNormalized() <= m_skillData.AiTriggerModifier;
  return m_skillData.AiTriggerType == TimeInterval && m_timer.Idle();
}

// Sends the boss 10 m farther away from its target, if it can walk there.
void BossSummonerAiBehaviour::moveAwayFromTarget() {
  constexpr float farAway = 10;
  const auto target = Character->TargetCharacter;
  if (!target) return;
  const Vector3 away = groundDirection(target->position(), Character->position());
  const Vector3 spot = calculateNearestEmptySpot(Character->PhysicsBody->scene(),
                                                 Character->position() + away * farAway, away, 6);
  if (canReach(*Character, spot)) goTo(*Character, spot);
}

void BossSummonerAiBehaviour::update(float dt) {
  if (isOnItsWay(*Character)) return m_escapeMovement.update(dt);
  m_targetingBehaviour.update(dt);
  if (!isSummonDue()) return m_attackBehaviour->update(dt);
  ++m_skillExecutionCount;
  m_timer.set(m_skillData.AiTriggerModifier);
  GameLogic::Binder::CharacterSpawningSystem->callDefenders(*Character, m_skillData.SummonCount);
  if (m_skillData.EscapeAfterCasting) moveAwayFromTarget();
  chargeAnySkill(*Character, m_skillRoutine);
}

std::string BossSummonerAiBehaviour::GetDescription(const std::vector<FreeText>& texts) {
  if (ParseParameters(texts).SkillType == SkillType::NONE) return "Error! Invalid summoner";
  return data::L("BOSS_AI_SUMMONER");
}

std::string GetBossAiDescription(AiBehaviourType type, const std::vector<FreeText>& parameters) {
  if (type == AiBehaviourType::BossCaster) return BossCasterAiBehaviour::GetDescription(parameters);
  if (type == AiBehaviourType::BossSummoner) return BossSummonerAiBehaviour::GetDescription(parameters);
  return {};
}
}  // namespace AiView
