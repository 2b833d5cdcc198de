#include "view/room/room_camera.h"

#include <algorithm>

#include "data/config/camera.h"
#include "data/config/skills.h"
#include "data/enums/menu_type.h"
#include "data/enums/skill_type.h"
#include "data/looks/art_resource_system.h"
#include "data/world/city_scene.h"
#include "engine/content/check.h"
#include "engine/scene/scene.h"
#include "fight/characters/character_instance.h"
#include "fight/dungeon/active_dungeon.h"
#include "player/game_state.h"
#include "player/profile/player.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(RoomCamera)

namespace {
constexpr float cloudSpeed = 0.25f;  // degrees a second by which the clouds turn around the monster
// Camera shakes fade out when game time runs at this speed or slower; 1 is the normal speed.
constexpr float nearlyStopped = 0.0011f;
const Needed<RowOf<data::MoodData>> frenzy(RoomCamera::frenzyMood), superFrenzy(RoomCamera::superFrenzyMood);
}  // namespace

void RoomCamera::enabled() {
  auto& combat = GameLogic::combatEvents();
  on(combat.CharacterDealtDamage, &RoomCamera::onDealtDamage);
  on(combat.CharacterStepped, &RoomCamera::onStepped);
  on(combat.PlayerActiveCharacterSwitched, &RoomCamera::adaptToMonsterSize);
  auto& skills = GameLogic::skillEvents();
  on(skills.CharacterSkillBuildupCompleted, &RoomCamera::shakeIfSlam);
  on(skills.CharacterSkillExecuted, &RoomCamera::onSkillExecuted);
  auto& gameplay = GameLogic::gameplayEvents();
  on(gameplay.GameplayStarted, &RoomCamera::onGameplayStarted);
  on(gameplay.GameplayEnded, &RoomCamera::onGameplayEnded);
  on(gameplay.GameplayStateChanged, &RoomCamera::onGameplayStateChanged);
  on(gameplay.TimescaleChangeStarted, &RoomCamera::endShakeIfTimeStops);
  on(GameLogic::collectionEvents().MonsterEvoUp, &RoomCamera::onEvolved);
  on(GameLogic::collectionEvents().MonsterEvoTierUp, &RoomCamera::onEvolved);
  on(viewEvents().AnimationEvent, &RoomCamera::onAnimationEvent);
  on(viewEvents().MenuChanged, &RoomCamera::onMenuChanged);
}

void RoomCamera::update() {
  Clouds->setRotation(Quaternion::euler({0, float(clock().time) * cloudSpeed, 0}));
}

// ---- Camera shakes

void RoomCamera::shakeCamera(float intensity, float decaySeconds) {
  if (!m_isMenuOpen) VirtualCameraController->ShakeCamera(intensity, decaySeconds);
}

void RoomCamera::onDealtDamage(const GameLogic::DealtDamage& damage) {
  if (!damage.source || !damage.source->IsPlayerCharacter) return;
  if (damage.critted) {
    VirtualCameraController->PlayShakePreset(m_critCameraShake);
  } else if (damage.damageType == data::DamageType::Magic) {
    VirtualCameraController->PlayShakePreset(m_skillDamageCameraShake);
  }
}

void RoomCamera::onAnimationEvent(AnimationEventIdentifier moment) {
  if (moment == AnimationEventIdentifier::MonsterDamageShake)
    VirtualCameraController->PlayShakePreset(m_attackCameraShake);
}

void RoomCamera::onStepped(Character character) {
  if (character && character->IsPrimaryPlayerCharacter())
    VirtualCameraController->PlayShakePreset(Binder::ArtResources->CameraShakes.Footstep);
}

void RoomCamera::shakeIfSlam(const GameLogic::SkillExecutionStats& use) {
  using App::ConfigSkills::Slam;
  if (use.skillType == data::SkillType::Slam && use.character->IsPrimaryPlayerCharacter())
    shakeCamera(Slam.CameraShakeIntensity, Slam.CameraShakeDecay);
}

void RoomCamera::onSkillExecuted(const GameLogic::SkillExecutionStats& use) {
  using App::ConfigSkills::Implosion;
  if (use.skillType == data::SkillType::Implosion)
    shakeCamera(Implosion.CameraShakeIntensity, Implosion.CameraShakeDecay);
  if (use.skillType == data::SkillType::Leap && use.character->IsPrimaryPlayerCharacter() &&
      use.EnemiesAround > 0)
    shakeCamera(App::ConfigCamera::CRIT_SHAKE_INTENSITY, App::ConfigCamera::CRIT_SHAKE_DECAY);
}

void RoomCamera::endShakeIfTimeStops(float timescale) {
  constexpr float fade = 0.3f;
  if (timescale <= nearlyStopped) VirtualCameraController->EndCameraShake(fade);
}

void RoomCamera::onMenuChanged(const MenuPlace&, const MenuPlace& now) {
  m_isMenuOpen = now.menu != data::MenuType::NONE;
}

// ---- Adapting the camera to the run and to the monster's size

void RoomCamera::refreshDefaultOrientation(bool immediate) {
  const auto monster = GameLogic::activeMonster();
  const auto run = GameLogic::activeRun();
  if (!monster || !run) return;
  int level = monster->EvoLevel();
  const auto state = run->CurrentGameplayState;
  if (state == GameLogic::GameplayState::BOSS_START || state == GameLogic::GameplayState::BOSS_FIGHT) {
    for (auto& other : run->ActiveRoom->ActiveCharacters) {
      if (other) level = std::max(level, other->EvoLevel());
    }
  }
  VirtualCameraController->SetEvoCameraTarget(float(level), immediate);
}

void RoomCamera::onGameplayStateChanged(GameLogic::GameplayState, GameLogic::GameplayState) {
  refreshDefaultOrientation(false);
}
void RoomCamera::adaptToMonsterSize(Character) { refreshDefaultOrientation(false); }
void RoomCamera::onEvolved(Ref<GameLogic::MonsterInstanceData>, const std::vector<GameLogic::Reward>&) {
  refreshDefaultOrientation(false);
}

void RoomCamera::onGameplayStarted(Ref<GameLogic::ActiveDungeon> run) {
  MainCamera->setEnabled(true);
  VirtualCameraController->Initialise();
  refreshDefaultOrientation(true);
  if (!run->SeamlessTransition) ApplyMood(GameLogic::player().squad.BerserkActive ? frenzyMood : run->MoodId);
}

void RoomCamera::onGameplayEnded(Ref<GameLogic::ActiveDungeon> run) {
  if (!run->SeamlessTransition) MainCamera->setEnabled(false);
}
}  // namespace PlayerView
