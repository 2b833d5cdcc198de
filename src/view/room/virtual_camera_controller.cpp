#include "view/room/virtual_camera_controller.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <utility>

#include "data/config/ui.h"
#include "data/enums/menu_type.h"
#include "engine/scene/scene.h"
#include "engine/space/space.h"
#include "fight/characters/physics_body.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/dungeon/boss_fight.h"
#include "fight/dungeon/room.h"
#include "fight/events/flow_events.h"
#include "fight/squad/squad.h"
#include "fight/squad/switch_character.h"
#include "player/events/collection_events.h"
#include "player/game_state.h"
#include "player/profile/boss_hunt_event_utils.h"
#include "player/profile/player.h"
#include "view/binder.h"
#include "view/characters/character_view.h"
#include "view/room/room_view.h"

namespace PlayerView {
DEFINE_COMPONENT(VirtualCameraController)

namespace {
// Priorities of the main camera: `retirement` during a prestige, `afterTransition` after a monster has
// entered the street. The camera with the highest priority is shown.
constexpr int retirement = 999, afterTransition = 2000;
// The camera must see this point above the monster's feet. Low things that hide only the feet do not matter.
constexpr Vector3 aboveItsFeet{0, 1, 0};
}  // namespace

void VirtualCameraController::created() {
  m_allCameras = {m_mainVirtualCamera, m_transitionIn, m_transitionOut};
  m_allCameras.insert(m_allCameras.end(), m_alternativeVirtualCameras.begin(),
                      m_alternativeVirtualCameras.end());
  std::erase(m_allCameras, Ref<VirtualCamera>());
  m_allShaking = object().findAllWithin<VirtualCamera>();
  m_allCameraEvoHandler = object().findAllWithin<CameraEvoHandler>();
}

void VirtualCameraController::enabled() {
  auto& combat = GameLogic::combatEvents();
  on(combat.PlayerActiveCharacterSwitched, &VirtualCameraController::onActiveCharacterChanged);
  on(combat.PlayerActiveCharacterChanged, &VirtualCameraController::onActiveCharacterChanged);
  on(combat.CharacterRevived, &VirtualCameraController::onRevived);
  on(combat.CharacterKilled, &VirtualCameraController::onKilled);
  auto& flow = GameLogic::flowEvents();
  on(flow.MonsterTransitionOutStarted, &VirtualCameraController::onMonsterEntersOrLeaves);
  on(flow.MonsterTransitionInStarted, &VirtualCameraController::onMonsterEntersOrLeaves);
  on(flow.MonsterTransitionInEnded, &VirtualCameraController::onTransitionInEnded);
  auto& gameplay = GameLogic::gameplayEvents();
  on(gameplay.RoomCompleted, &VirtualCameraController::onRoomCompleted);
  on(gameplay.GameplayStateChanged, &VirtualCameraController::onGameplayStateChanged);
  on(viewEvents().MenuChanged, &VirtualCameraController::onMenuChanged);
  on(viewEvents().BossCameraMove, &VirtualCameraController::onBossCameraMove);
}

void VirtualCameraController::Initialise() {
  m_activeMonster = GameLogic::activeMonster();
  stopRoutines();
  for (auto& camera : m_allCameras) camera->follow = camera->lookAt = m_monsterFollowNode;
  for (auto& camera : m_alternativeVirtualCameras) camera->priority = 0;
  returnToStreet();
}

void VirtualCameraController::returnToStreet() {
  // After a boss fight, cut: a blend would lead the camera through the squad or over roofs.
  if (m_activeVirtualCamera == m_bossFightCamera || isDeathCameraActive()) m_viewrigBrain->cutToLiveCamera();
  m_isInBossFight = false;
  SetActiveCamera(m_mainVirtualCamera);
}

void VirtualCameraController::SetActiveCamera(Ref<VirtualCamera> camera, int priority) {
  if (m_activeVirtualCamera) m_activeVirtualCamera->priority = 0;
  if (m_activeVirtualCamera == m_bossFightCamera) {
    for (auto& handler : m_allCameraEvoHandler) {
      if (handler->SliderMenu() > 0) handler->TransitionSliderMenu(false, 0, Easing::Function::LINEAR);
    }
  }
  m_activeVirtualCamera = camera;
  camera->priority = priority;
  m_isOccluded = false;
  m_lastCameraChange = clock().unscaledTime;
}

void VirtualCameraController::lateUpdate() {
  moveFollowPoint();
  if (!m_isInBossFight && m_occlusionCheckEnabled) switchCameraIfOccluded();
  updateShakes();
}

// ---- Following the monster, and reacting to the run and to menus

// Moves the point that the cameras follow: it is ahead of the monster, so that the player sees where it goes.
void VirtualCameraController::moveFollowPoint() {
  if (!m_activeMonster || !m_activeMonster->PhysicsBody) return;
  const SceneObject& body = m_activeMonster->PhysicsBody->object();
  const float share = std::min(1.f, float(clock().delta) * m_followLookAheadSmoothing);
  m_lookAhead = lerp(m_lookAhead, body.forward() * m_followLookAtProjection, share);
  m_monsterFollowNode->setPosition(body.position() + m_lookAhead);
}

void VirtualCameraController::SetEvoCameraTarget(float evo, bool immediate) {
  for (auto& handler : m_allCameraEvoHandler)
    immediate ? handler->UpdateCamera(evo) : handler->TransitionToEvo(evo);
  m_followLookAtProjection = m_followLookAheadProjectionEvoCurve.at(evo);
  m_activeShakeIntensityMultiplier = m_shakeIntensityMultiplier.at(evo);
}

void VirtualCameraController::onActiveCharacterChanged(Character character) {
  const bool isFirst = !m_activeMonster;
  m_activeMonster = character;
  m_lastCameraChange = m_lastOcclusionCheck = -1e9;
  if (isFirst) m_mainVirtualCamera->jumpInNextMove();
  if (!m_isInBossFight) return;
  UpdateBossFightCameraTargets();
  if (!GameLogic::player().squad.BerserkActive) FrameActiveCharacter(m_switchCharacterCameraRotationSpeed);
}

void VirtualCameraController::onRevived(Character character) {
  if (character->IsPrimaryPlayerCharacter()) m_activeMonster = character;
}

void VirtualCameraController::onMonsterEntersOrLeaves(Character character) {
  // Do not switch cameras any more when a house hides the monster. ClearSight makes the house transparent.
  m_occlusionCheckEnabled = false;
  if (character && character->IsMonster) SetEvoCameraTarget(float(character->EvoLevel()), false);
}

void VirtualCameraController::onTransitionInEnded() {
  constexpr float landing = 10, seconds = 0.5f;
  SetActiveCamera(m_mainVirtualCamera, afterTransition);
  ShakeCamera(landing, seconds);
}

void VirtualCameraController::onBossCameraMove() { FrameActiveCharacter(m_skillUseCameraRotationSpeed); }

void VirtualCameraController::onGameplayStateChanged(GameLogic::GameplayState, GameLogic::GameplayState to) {
  if (to == GameLogic::GameplayState::RETIREMENT) SetActiveCamera(m_mainVirtualCamera, retirement);
}

void VirtualCameraController::onMenuChanged(const MenuPlace& before, const MenuPlace& now) {
  // A popup over an open panel does not close it.
  const bool isOpen = isSlidingPanel(now.menu) || (m_isPanelOpen && now.menu != data::MenuType::NONE);
  if (std::exchange(m_isPanelOpen, isOpen) == isOpen) return;
  const auto panel = isOpen ? now.menu : before.menu;
  const bool isShort =
      panel == data::MenuType::Story && !GameLogic::BossHuntEventUtils::GetActiveBossHuntEvent();
  const float seconds = App::ConfigUi::SLIDING_PANEL_ENTRY_DURATION / (isShort ? 2 : 1);
  for (auto& handler : m_allCameraEvoHandler)
    handler->TransitionSliderMenu(isOpen, seconds, Easing::Function::OUT_CUBIC);
}

void VirtualCameraController::onKilled(const GameLogic::Kill& kill) {
  if (m_isInBossFight)
    start(BossFightCharacterKilledCameraMoveRoutine(kill.target));
  else if (kill.target->IsPrimaryPlayerCharacter())
    m_activeMonster = {};
}

void VirtualCameraController::onRoomCompleted(Ref<GameLogic::Room> room) {
  using enum GameLogic::RoomEndCondition;
  if (room->EndCondition != FAIL && room->EndCondition != BOSS_FORFEIT) return;
  m_isInBossFight = false;
  m_turning.kill();
}

// ---- Objects that hide the monster

bool VirtualCameraController::IsOccluded(const VirtualCamera& camera) const {
  if (!m_activeMonster || !m_activeMonster->PhysicsBody) return false;
  const Vector3 from = camera.object().position();
  const Vector3 way = m_activeMonster->position() + aboveItsFeet - from;
  return !spaceOf(scene())
              .sweepBall(from, normalised(way), length(way), m_occlusionRadius, DestructibleLayerMask)
              .empty();
}

void VirtualCameraController::switchCameraIfOccluded() {
  const double now = clock().unscaledTime;
  if (now - m_lastCameraChange < m_minSecondsBetweenCameraChanges) return;
  if (now - m_lastOcclusionCheck < m_occlusionCheckIntervalSec) return;
  m_lastOcclusionCheck = now;
  if (m_activeVirtualCamera != m_mainVirtualCamera && !IsOccluded(*m_mainVirtualCamera))
    return SetActiveCamera(m_mainVirtualCamera);
  if (!IsOccluded(*m_activeVirtualCamera)) {
    m_isOccluded = false;
    return;
  }
  if (!std::exchange(m_isOccluded, true)) m_lastOccluded = now;
  if (now - m_lastOccluded < m_minOccludedSecondsBeforeCameraChange || m_alternativeVirtualCameras.empty())
    return;
  const auto clear = std::ranges::find_if(m_alternativeVirtualCameras,
                                          [this](auto& camera) { return !IsOccluded(*camera); });
  const auto next = clear == m_alternativeVirtualCameras.end() ? m_alternativeVirtualCameras.back() : *clear;
  if (next != m_activeVirtualCamera) SetActiveCamera(next);
}

// ---- Shakes and field of view

void VirtualCameraController::PlayShakePreset(const data::CameraShakePreset& preset) {
  m_shakes.push_back({preset});
}

void VirtualCameraController::ShakeCamera(float intensity, float seconds) {
  PlayShakePreset({.duration = seconds, .amplitude = intensity});
}

void VirtualCameraController::EndCameraShake(float seconds) {
  const float strength = shakeStrength();
  m_shakes.clear();
  if (strength > 0) ShakeCamera(strength, seconds);
}

Token VirtualCameraController::PauseShake() { return m_shakePauses.hold(); }

// Returns the strength of the strongest shake that is going on; 0 if there is none.
float VirtualCameraController::shakeStrength() const {
  float strongest = 0;
  for (auto& [preset, time] : m_shakes)
    strongest = std::max(strongest, preset.curve.at(time / preset.duration) * preset.amplitude);
  return strongest;
}

void VirtualCameraController::updateShakes() {
  const float strength = m_shakePauses.on() ? 0 : shakeStrength() * m_activeShakeIntensityMultiplier;
  for (auto& camera : m_allShaking) camera->shake = strength;
  for (auto& shaking : m_shakes) shaking.time += float(clock().delta);
  std::erase_if(m_shakes, [](auto& shaking) { return shaking.time >= shaking.preset.duration; });
}

void VirtualCameraController::SetFov(float fov, double seconds) {
  m_fov.kill();
  const auto propagate = [this](float value) {
    for (auto& camera : m_allCameras) camera->fieldOfView = value;
  };
  if (seconds <= 0) return propagate(fov);
  m_fov = Sequence()
              .then(tweenTo(
                  fov, seconds, [this] { return m_mainVirtualCamera->fieldOfView; }, propagate))
              .start(object());
}
}  // namespace PlayerView
