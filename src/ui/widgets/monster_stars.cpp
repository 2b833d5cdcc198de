#include "ui/widgets/monster_stars.h"

#include <algorithm>

#include "data/enums/audio_group_type.h"
#include "engine/scene/scene.h"
#include "player/characters/monster_instance_data.h"
#include "player/monsters/monster_utils.h"
#include "ui/widgets/words.h"
#include "view/audio/audio_system.h"

namespace PlayerView {
DEFINE_COMPONENT(EVOTier)
DEFINE_COMPONENT(MonsterEvoTierContainer)
DEFINE_COMPONENT(MonsterLvlContainer)
DEFINE_COMPONENT(MonsterEvoLvlStats)

namespace {
constexpr int armsOfStar = 5;
constexpr int armsAtStart = 4;
// A new arm of a star appears at this scale and shrinks to 1. A complete star grows to this scale and fades
// out.
constexpr float large = 3;

void show(SceneObject& part, float scale, float alpha = 1) {
  part.setActive(true);
  part.setLocalScale(Vector3{1, 1, 1} * scale);
  part.rect->alpha = alpha;
}
}  // namespace

void MonsterVisualUtils::PopulateEvoTierPips(std::span<const Ref<EVOTier>> stars, int step,
                                             bool endAnimations) {
  // The first star begins with 4 of its 5 arms filled. Step 1, summoning the monster, fills the last one.
  int offset = armsAtStart;
  for (auto& star : stars) {
    star->FillPips(std::clamp(step + offset, 0, armsOfStar));
    if (endAnimations) star->SetDefault();
    // The next star begins to fill when this one is full.
    offset -= armsOfStar;
  }
}

// ---- EVOTier

void EVOTier::enabled() { on(animator()->entered, &EVOTier::OnAnimatorStateEntered); }

// Plays a sound when an animation of the star begins, except for the state PipDefault.
void EVOTier::OnAnimatorStateEntered(const StateChange& entered) {
  if (entered.state != "PipDefault") playSound(data::AudioGroupType::SfxGrpUi_Pips);
}

void EVOTier::FillPips(int filled) {
  m_completeStar->setActive(false);
  for (auto& pip : Pips->children()) show(*pip, int(pip->siblingIndex()) < filled ? 1 : 0);
}

void EVOTier::SetCompleteStarForwardRotation(int arm) {
  show(*m_completeStar, 1);
  m_completeStar->setLocalRotation(Quaternion::euler({0, 0, -360.f / armsOfStar * float(arm)}));
}

void EVOTier::SetDefault() {
  animator()->setTrigger("PipDefault");
  m_completeStar->setActive(false);
}

// Fades in one arm of the star. `arm` counts from 0.
Tween EVOTier::AnimatePipOn(int arm) {
  SceneObject& pip = *Pips->children()[size_t(arm)];
  show(pip, large, 0);
  PlayPipEnhanceBump();
  return Sequence()
      .then(scaleTo(pip, 1, PIP_ANIMATION_DURATION))
      .with(fadeTo(pip, 1, PIP_ANIMATION_DURATION))
      .start(object());
}

Tween EVOTier::AnimateCompleteStar() {
  constexpr double flight = 0.75;
  show(*m_completeStar, 1);
  PlayPipEvoBump();
  return Sequence()
      .then(scaleTo(*m_completeStar, large, flight, Easing::Function::SMOOTHSTEP))
      .with(fadeTo(*m_completeStar, 0, flight))
      .start(object());
}

// ---- MonsterEvoTierContainer

const std::vector<Ref<EVOTier>>& MonsterEvoTierContainer::stars() {
  if (m_pipList.empty()) m_pipList = object().findAllWithin<EVOTier>(true);
  return m_pipList;
}

void MonsterEvoTierContainer::SetLevel(int step) {
  m_animation.stop();
  m_level = step;
  MonsterVisualUtils::PopulateEvoTierPips(stars(), step);
}

void MonsterEvoTierContainer::SetEvoTierHoldersToDefault() {
  for (auto& star : stars()) star->SetDefault();
}

RoutineHandle MonsterEvoTierContainer::AnimateToLevel(int step, bool reachesNewTier, double delay) {
  start(m_animation, Animate(step, reachesNewTier, delay));
  return m_animation;
}

Routine<> MonsterEvoTierContainer::Animate(int step, bool reachesNewTier, double delay) {
  if (delay > 0) co_await unscaledSeconds(delay);
  const size_t arms = stars().size() * armsOfStar;
  while (m_level < step && size_t(m_level + armsAtStart) < arms) {
    const int arm = m_level++ + armsAtStart;
    const Ref<EVOTier> star = m_pipList[size_t(arm / armsOfStar)];
    const size_t next = size_t(arm + 1) / armsOfStar;
    if (!reachesNewTier && m_level == step && next < m_pipList.size()) {
      m_pipList[next]->SetCompleteStarForwardRotation((arm + 1) % armsOfStar);
      m_pipList[next]->PlayPipEnhanceBump();
    }
    co_await star->AnimatePipOn(arm % armsOfStar);
    co_await unscaledSeconds(EVOTier::PIP_ANIMATION_DURATION);
    if (reachesNewTier && arm % armsOfStar == armsOfStar - 1) star->AnimateCompleteStar();
  }
}

// ---- A monster's level, alone and with the stars of its evolution

void MonsterLvlContainer::Initialise(const GameLogic::MonsterInstanceData& monster) {
  const bool isLast = GameLogic::MonsterUtils::IsLevelCapped(monster.Level, 0, true);
  say(*m_lvlBannerNormalText, isLast ? "MONSTER_MAX_LVL" : "MONSTER_LVL", monster.Level + 1);
}

void MonsterEvoLvlStats::Initialise(const GameLogic::MonsterInstanceData& monster) {
  m_lvlContainer->Initialise(monster);
  m_evoTierContainer->SetLevel(monster.EvoEnhancement());
}
}  // namespace PlayerView
