#include "view/extras/status_indicators.h"

#include "core/root/binder.h"
#include "data/enums/skill_type.h"
#include "engine/scene/scene.h"
#include "fight/characters/physics_body.h"
#include "player/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(StatusIndicator)

using data::SkillType;

namespace {
constexpr float ANGULAR_VELOCITY = 40;  // how quickly a mark rotates, in degrees a second

std::shared_ptr<Material> materialOf(SkillType skill) {
  if (skill == SkillType::Shield) return sharedMaterial("Materials/skill_shield_indicator");
  if (skill == SkillType::Midas) return sharedMaterial("Materials/skill_midas_indicator");
  throw std::runtime_error("there is no StatusIndicator for the skill " + std::string(nameOf(skill)));
}
}  // namespace

void StatusIndicator::initialize(GameLogic::Fighter who, data::SkillType skill,
                                 std::shared_ptr<Material> material) {
  FollowCharacter = who;
  SkillType = skill;
  object().setPosition(who->position());
  object().setRotation({});
  for (auto& icon : object().findAllWithin<Model>(true)) icon->material = material;
}

void StatusIndicator::lateUpdate() {
  if (!FollowCharacter) return;
  object().setPosition(FollowCharacter->position());
  const float turned = ANGULAR_VELOCITY * float(clock().delta);
  object().setRotation(object().rotation() * Quaternion::euler({0, turned, 0}));
}

void StatusIndicatorSystem::created() {
  m_pool = std::make_unique<ObjectPool<StatusIndicator>>(
      std::make_unique<ComponentProvider<StatusIndicator>>(
          "Prefabs/StatusIndicator", *App::Binder::PersistentObjectRootTm, Layer::CharacterViews),
      1, ObjectPoolExpansionMethod::SINGLE);
}

void StatusIndicatorSystem::enabled() {
  on(GameLogic::gameplayEvents().GameplayEnded, &StatusIndicatorSystem::onGameplayEnded);
  on(GameLogic::combatEvents().CharacterKilled, &StatusIndicatorSystem::onKilled);
  on(GameLogic::skillEvents().CharacterSkillExecuted, &StatusIndicatorSystem::hideIndicatorAfterSkill);
}

void StatusIndicatorSystem::showStatusIndicator(GameLogic::Fighter who, SkillType skill) {
  const auto material = materialOf(skill);
  auto& indicator = m_pool->getObject();
  indicator.object().setParent(object(), SceneObject::Keep::Local);
  indicator.object().setActive(true);
  indicator.initialize(who, skill, material);
  m_statusIndicators.push_back(indicator);
}

template <class Matches>
void StatusIndicatorSystem::hide(Matches&& matches) {
  std::erase_if(m_statusIndicators, [&](auto& indicator) {
    if (!indicator) return true;
    if (!matches(*indicator)) return false;
    indicator->cleanUpForReuse();
    m_pool->returnObject(*indicator);
    return true;
  });
}

void StatusIndicatorSystem::hideStatusIndicator(GameLogic::Fighter who, SkillType skill) {
  hide([&](auto& one) { return one.FollowCharacter == who && one.SkillType == skill; });
}
void StatusIndicatorSystem::hideStatusIndicators(GameLogic::Fighter who) {
  hide([&](auto& one) { return one.FollowCharacter == who; });
}

void StatusIndicatorSystem::onGameplayEnded(Ref<GameLogic::ActiveDungeon>) {
  for (auto& who : GameLogic::Binder::GameState.PersistentCharacters) hideStatusIndicators(who);
}
void StatusIndicatorSystem::onKilled(const GameLogic::Kill& kill) { hideStatusIndicators(kill.target); }
void StatusIndicatorSystem::hideIndicatorAfterSkill(const GameLogic::SkillExecutionStats& use) {
  hideStatusIndicator(use.character, use.skillType);
}
}  // namespace PlayerView
