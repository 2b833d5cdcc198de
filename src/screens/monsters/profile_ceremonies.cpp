#include "screens/monsters/profile_ceremonies.h"

#include "data/enums/audio_source_type.h"
#include "data/enums/menu_type.h"
#include "data/localisation/localisation_utility.h"
#include "engine/content/scenes.h"
#include "engine/motion/tween.h"
#include "engine/screens/canvas.h"
#include "engine/screens/rect.h"
#include "screens/monsters/evolution_scene.h"
#include "screens/monsters/profile.h"
#include "ui/menus/menu_system.h"
#include "ui/openings/ceremonies.h"
#include "ui/stage/screen_transition_effect.h"
#include "ui/widgets/monster_visuals.h"
#include "view/audio/audio_system.h"
#include "view/audio/soundtrack.h"
#include "view/binder.h"
#include "view/profile/character_profile.h"
#include "view/profile/monster_stage.h"

namespace PlayerView {
DEFINE_COMPONENT(MonsterProfileAnimator)

using data::AudioSourceType;

namespace {
const std::string evolutionScene = "MonsterEvoTest";

// Fades from the current picture to the next one. Call it just before another 3D stage is shown.
void startScreenCrossfade() {
  const auto transition = Binder::System<ScreenTransitionEffect>;
  if (!transition) return;
  transition->freezeScreen();
  transition->unfreezeScreen(0.2);
}
}  // namespace

MonsterProfilePanel& MonsterProfileAnimator::profile() const {
  return *object().findHereOrAbove<MonsterProfilePanel>();
}

// ---- Steps that all animations share

void MonsterProfileAnimator::SetDefault() {
  m_sequence.stop();
  finish();
  for (const auto state : {"Default", "LevelLaurelDefault", "SkillHexDefault", "StatsDefault"})
    trigger(state);
  m_evoTierContainer->SetEvoTierHoldersToDefault();
  profile().Stage().SetScreenDefault();
  profile().Stage().SetDefault();
}

void MonsterProfileAnimator::finish() {
  m_currentSequence = MonsterAnimSequence::None;
  HasOngoingAnimation = m_tapToShowRewards = m_tapToContinueGraphic->rect->touchable = false;
}

// Ends the animation and removes its scene: the screen can be closed while an animation plays.
void MonsterProfileAnimator::disabled() {
  finish();
  takeDownEvoScene();
}

void MonsterProfileAnimator::begin(MonsterAnimSequence sequence, RoutineBody storyboard) {
  m_currentSequence = sequence;
  HasOngoingAnimation = true;
  m_tapToContinueGraphic->rect->touchable = true;
  m_tapToShowRewards = false;
  profile().m_arrowsContainer->setActive(false);
  start(m_sequence, std::move(storyboard));
}

void MonsterProfileAnimator::skipToState(std::string_view state, std::string_view stats) {
  Animator& screen = *object().findHere<Animator>();
  screen.resetAllTriggers();
  screen.play(state, 0, 1);
  screen.play("LevelLaurelDefault", 1);
  screen.play(stats, 2, 1);
}

// Moves the food from the button into the monster's mouth. Returns when it has arrived.
Routine<> MonsterProfileAnimator::flyFoodToMouth(std::string state, double seconds) {
  // How high above the screen's lower edge the animation lifts the food, in design pixels (a phone is 1242
  // wide).
  constexpr float flightEnd = 1340;
  MonsterProfile3DHandler& stage = profile().Stage();
  const Vector3 mouth = object().findHereOrAbove<Canvas>()->fromViewport(stage.mouthInViewport());
  Food->rect->aside = {};
  trigger(state);
  // On a narrow phone, the animation alone would end below the monster's mouth. Move the food up to the
  // mouth.
  Sequence()
      .then(slideToOffset(*Food, {0, mouth.y - cornersOf(*Food)[0].y - flightEnd}, seconds))
      .start(object());
  co_await unscaledSeconds(seconds);
  stage.CharacterView()->Animation->SendTrigger(CharacterAnimationTrigger::HIT);
}

// ---- Animation of a new level

void MonsterProfileAnimator::PlayLevelUpSequence() {
  m_newLevelText->text = std::to_string(profile().InspectedData()->Level + 1);
  profile().m_levelUpPanel->refreshIfLevelIsLast();
  begin(MonsterAnimSequence::LevelUp, LevelUp());
}

Routine<> MonsterProfileAnimator::LevelUp() {
  co_await flyFoodToMouth("LevelUp", 0.3);
  trigger("LevelLaurelBump");
  co_await unscaledSeconds(0.08);
  profile().InitialisePanels({.levelUp = true, .resetAnimator = false});
  trigger("StatsBumpLevelUpAndEnhance");
  profile().Stage().PlayCheerAnimation();
  co_await unscaledSeconds(0.08);
  trigger("LevelSkillPointAwarded");
  co_await unscaledSeconds(0.04);
  finish();
  showSkillPoints();
}

// Skips the animation of a level-up: shows the new level at once, with a short pulse of its number.
void MonsterProfileAnimator::SkipLevelUp() {
  m_sequence.stop();
  if (Binder::AudioSystem) Binder::AudioSystem->stopAudioSources(AudioSourceType::SfxUi_MonsterLevelUp);
  skipToState("Default", "StatsBumpLevelUpAndEnhance");
  showNewValues();
  // Another screen may have taken the monster off the stage.
  if (const auto monster = profile().Stage().CharacterView())
    monster->Animation->SendTrigger(CharacterAnimationTrigger::HIT);
  profile().Stage().PlayGulp();
  SceneObject& level = profile().m_levelUpPanel->m_monsterLevelText->object();
  level.setLocalScale({1.5f, 1.5f, 1});
  Sequence().then(scaleTo(level, 1, 0.2, Easing::Function::OUT_BACK)).start(level);
}

void MonsterProfileAnimator::showNewValues() {
  finish();
  profile().InitialisePanels({.levelUp = true, .resetAnimator = false});
  showSkillPoints();
}

// Draws attention to the buttons of the skills: the player may now have skill points to spend.
void MonsterProfileAnimator::showSkillPoints() {
  profile().m_skillsPanel->Initialise(profile().InspectedData());
  trigger("SkillHexTelegraphing");
}

// ---- Animation for a step of evolution, and the rewards for evolving

void MonsterProfileAnimator::PlayEnhancementSequence(std::vector<GameLogic::Reward> rewards) {
  prepareCeremony("ENHANCEMENT_SCREEN_TITLE", std::move(rewards));
  begin(MonsterAnimSequence::Enhance, Enhance());
}

void MonsterProfileAnimator::prepareCeremony(std::string title, std::vector<GameLogic::Reward> rewards) {
  const std::string name = MonsterVisualUtils::GetMonsterNameFromID(profile().InspectedData()->Id());
  m_monsterRewardText->text = data::L(title, name);
  m_rewardDescriptionText->text = data::L("REWARD_EVOLUTION_DESC", name);
  m_rewardList = std::move(rewards);
}

Routine<> MonsterProfileAnimator::Enhance() {
  MonsterProfile3DHandler& stage = profile().Stage();
  playSound(AudioSourceType::SfxUi_EnhanceButton);
  co_await flyFoodToMouth("EnhanceEvo", 0.42);
  playSound(AudioSourceType::SfxUi_EnhanceLightning);
  co_await unscaledSeconds(0.12);
  stage.PlayCheerAnimation();
  stage.PlayLerpToAndEnhanceEvo();
  co_await unscaledSeconds(0.06);
  trigger("StatsBumpLevelUpAndEnhance");
  profile().m_statsPanel->Initialise(*profile().InspectedData(), true);
  // Update the button for evolution: the player may now lack the materials for the next step.
  profile().m_evoPanel->CheckIfCanEnhance();
  const auto arms = m_evoTierContainer->AnimateToLevel(profile().InspectedData()->EvoEnhancement(), false);
  co_await unscaledSeconds(1.1);
  co_await arms;
  m_tapToShowRewards = true;
  if (m_rewardList.empty()) co_await ShowRewards();
}

void MonsterProfileAnimator::SkipEnhancementSequence() {
  skipToState("EnhanceEvoStarBump", "StatsBumpLevelUpAndEnhance");
  profile().InitialisePanels({.levelUp = true, .resetAnimator = false});
  profile().Stage().SkipEnhanceEvo();
  m_tapToShowRewards = true;
  if (m_rewardList.empty()) start(m_sequence, ShowRewards());
}

Routine<> MonsterProfileAnimator::ShowRewards() {
  co_await StartRewardSequence();
  co_await Binder::System<MenuSystem>->waitForMenuToBeClosed(data::MenuType::RewardCeremonyMenu);
  SetDefault();
  showNewValues();
}

// Opens the rewards. Ends as soon as they are open, not when they are closed.
Routine<> MonsterProfileAnimator::StartRewardSequence() {
  m_tapToContinueGraphic->rect->touchable = false;
  if (m_rewardList.empty()) co_return;
  co_await Binder::System<MenuSystem>->untilNoTransition();
  co_await openAbove(menus::Rewards{.rewards = std::exchange(m_rewardList, {}), .granted = true});
}

// ---- Animation of a new tier

void MonsterProfileAnimator::PlayEvoSequence(std::vector<GameLogic::Reward> rewards) {
  prepareCeremony("EVOLUTION_SCREEN_TITLE", std::move(rewards));
  begin(MonsterAnimSequence::Evolve, Evolve());
}

void MonsterProfileAnimator::setUpEvoScene() {
  Scenes& scenes = scenesIn(scene());
  scenes.start(scenes.load(evolutionScene));
  const Ref<SceneObject> street = scenes.findLoaded(evolutionScene);
  street->setActive(false);
  m_timeline = street->findHere<MonsterEvoTimelineController>();
  m_evoScene = Token([street] {
    if (street) street->destroyNow();
  });
}

Routine<> MonsterProfileAnimator::Evolve() {
  playSound(AudioSourceType::SfxUi_EnhanceButton);
  co_await flyFoodToMouth("EnhanceEvo", 0.42);
  playSound(AudioSourceType::SfxUi_EnhanceLightning);
  co_await unscaledSeconds(0.12);
  co_await ExecuteEvoTimelineScene(false);
}

// Plays the evolution in its own 3D scene, and then shows the rewards. `skip`: plays only the end of the
// evolution.
Routine<> MonsterProfileAnimator::ExecuteEvoTimelineScene(bool skip) {
  // Seconds from the scene's start until the last new arm of a star lights up, just before the monster grows.
  constexpr float starIsFull = 2.5f;
  const auto monster = profile().InspectedData();
  if (!m_evoScene) setUpEvoScene();
  Token isLoud = keepWorldLoud();
  startScreenCrossfade();
  Token stage = CharacterProfile3DHandler::of(scene()).Show(CharacterProfile3DHandler::ProfileType::Evo);
  m_timeline->InitialiseEvoTimeline(*monster);
  if (skip) {
    SkipEvoSequence();
  } else {
    trigger("StatsBumpEvo");
    const int arms = monster->EvoEnhancement() - m_evoTierContainer->Level();
    m_evoTierContainer->AnimateToLevel(monster->EvoEnhancement(), true,
                                       starIsFull - arms * 2 * EVOTier::PIP_ANIMATION_DURATION);
    m_timeline->PlayTimeline();
  }
  co_await until([timeline = m_timeline] { return !timeline || !timeline->Playing; });

  co_await StartRewardSequence();
  isLoud.release();
  startScreenCrossfade();
  stage.release();
  takeDownEvoScene();
  for (const auto state : {"Default", "StatsDefault"}) trigger(state);
  profile().InitialisePanels({.levelUp = true, .resetAnimator = false});
  co_await Binder::System<MenuSystem>->waitForMenuToBeClosed(data::MenuType::RewardCeremonyMenu);
  SetDefault();
  showNewValues();
}

// Skips to the moment when the monster has its new size and cheers.
void MonsterProfileAnimator::SkipEvoSequence() {
  skipToState("EnhanceEvoStarBump", "StatsBumpEvo");
  m_evoTierContainer->SetLevel(profile().InspectedData()->EvoEnhancement());
  m_timeline->SkipTimeline();
}

// ---- Taps during an animation

void MonsterProfileAnimator::_TapToContinue() {
  if (Binder::System<MenuSystem>->refusesMenuChanges()) return;
  if (!m_tapToContinueGraphic->rect->touchable) return;
  if (m_tapToShowRewards) return start(m_sequence, ShowRewards());
  if (m_currentSequence == MonsterAnimSequence::LevelUp) return SkipLevelUp();
  if (m_currentSequence == MonsterAnimSequence::Enhance) {
    m_sequence.stop();
    return SkipEnhancementSequence();
  }
  if (!m_timeline || !m_timeline->Playing) return start(m_sequence, ExecuteEvoTimelineScene(true));
  m_timeline->isGrowthOver() ? m_timeline->_TapToContinue() : SkipEvoSequence();
}
}  // namespace PlayerView
