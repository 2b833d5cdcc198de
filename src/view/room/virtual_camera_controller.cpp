#include "view/room/virtual_camera_controller.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <utility>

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
#include "player/profile/player.h"
#include "view/binder.h"
#include "view/characters/character_view.h"
#include "view/room/boss_fight_ending.h"
#include "view/room/boss_fight_framing.h"
#include "view/room/room_view.h"

namespace PlayerView {
DEFINE_COMPONENT(VirtualCameraController)

namespace {
// Priorities of the main camera: `retirement` during a prestige, `afterTransition` after a monster has
// entered the street. The camera with the highest priority is shown.
constexpr int retirement = 999, afterTransition = 2000;
// How directly the monster looks into the camera on average: 0 is sideways, 1 straight.
constexpr float facesCamera = 0.6f;
// If the monster's goal is nearer than this, in metres, the camera's place depends on where the monster
// looks.
constexpr float minDistanceToFollowTarget = 4;
// How quickly the average `m_wayLeads` follows the monster's present direction. A higher value is quicker.
constexpr float wayFollowRate = 0.9f;
// The higher this value, up to 1, the less often the camera moves round the monster to show its face.
constexpr float certain = 0.4f;
// How much the direction in which the monster looks counts for the camera, 0 to 1. Below 1, because it may
// soon change.
constexpr float trustInLook = 0.7f;
// The camera flies round the monster at most once in this many seconds. Otherwise the city would seem to
// spin.
constexpr double betweenFlights = 8;
// Degrees a second, on average, while the camera goes round the monster to its other side.
constexpr float roundSpeed = 130;
// Degrees a second, on average, while the camera only moves to the other half of the street. It moves slowly,
// because this happens in the middle of a fight.
constexpr float asideSpeed = 16;
// How quickly the average `m_looksEast` follows the monster's present direction. A higher value is quicker.
constexpr float lookFollowRate = 0.3f;
// How far to the other side of the street the monster must look on average before the camera moves there: 0
// is along the street, 1 straight at the houses.
constexpr float clearlyAside = 0.3f;
// Seconds in which the camera turns to the monster: usually `calm`, but `onTheWayRound` while the camera
// flies round the monster.
constexpr float calm = 0.5f, onTheWayRound = 0.08f;
// While the camera flies round a large monster, it may leave the street by this share of its distance from
// the monster. With a smaller share, it would look down on the monster's head; with a larger one, it would
// fly between the houses, and their roofs would flash before it.
constexpr float asideOnTheWayRound = 0.6f;
// northSouthDirectionOfEnemies() ignores enemies that are more than this many metres away from the monster.
constexpr float farthestNext = 20;
constexpr float slidingSeconds = 0.15f;
// The camera must see this point above the monster's feet. Low things that hide only the feet do not matter.
constexpr Vector3 aboveItsFeet{0, 1, 0};

// Returns where nearby enemies are on average: 1 is north of `here`, -1 south. Nothing if none is near.
std::optional<float> northSouthDirectionOfEnemies(Vector3 here) {
  const auto room = GameLogic::activeRoom();
  if (!room) return {};
  float north = 0;
  int count = 0;
  for (const GameLogic::Fighter other : room->ActiveCharacters) {
    if (!other || other->IsPlayerCharacter || other->IsDead || !other->PhysicsBody) continue;
    const Vector3 way = other->position() - here;
    if (length(way) > farthestNext) continue;
    north += normalised(way).z;
    ++count;
  }
  if (count == 0) return {};
  return north / float(count);
}
}  // namespace

void VirtualCameraController::created() {
  m_allCameras = {m_mainVirtualCamera, m_transitionIn, m_transitionOut};
  m_allCameras.insert(m_allCameras.end(), m_alternativeVirtualCameras.begin(),
                      m_alternativeVirtualCameras.end());
  std::erase(m_allCameras, Ref<VirtualCamera>());
  m_allShaking = object().findAllWithin<VirtualCamera>();
  m_allCameraEvoHandler = object().findAllWithin<CameraEvoHandler>();
  m_usualWidest = m_mainVirtualCamera->widest;
  m_bossFight = object().add<BossFightFraming>();
  object().add<BossFightEnding>();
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
}

void VirtualCameraController::Initialise() {
  m_activeMonster = GameLogic::activeMonster();
  m_isInBossFight = false;
  m_wayLeads = 1;  // 1 is north: the monster walks there at the start of a district
  placeCameraAt(0);
  for (auto& camera : m_allCameras) camera->follow = camera->lookAt = m_monsterFollowNode;
  for (auto& camera : m_alternativeVirtualCameras) camera->priority = 0;
  // After a boss fight, cut to the street: a blend would lead the camera through the squad or over roofs.
  const bool wasAtBoss = m_activeVirtualCamera && (m_activeVirtualCamera == m_bossFightCamera ||
                                                   m_activeVirtualCamera == m_bossDeathCamera);
  if (wasAtBoss)
    cutTo(m_mainVirtualCamera);
  else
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
  if (m_isInBossFight) m_bossFight->followFighters();
  updateCameraSide();
  if (!m_isInBossFight && m_occlusionCheckEnabled) switchCameraIfOccluded();
  updateShakes();
}

// ---- Following the monster, and reacting to the run and to menus

// Moves the point that the cameras follow, so that the cameras stay near the monster.
void VirtualCameraController::moveFollowPoint() {
  if (!m_activeMonster || !m_activeMonster->PhysicsBody) return;
  const SceneObject& body = m_activeMonster->PhysicsBody->object();
  const float share = std::min(1.f, float(clock().delta) * m_followLookAheadSmoothing);
  Vector3 ahead = body.forward() * m_followLookAtProjection;
  if (!m_isInBossFight) {
    // Keep the distance from the camera. Otherwise the picture would grow and shrink each time the monster
    // turns to another defender.
    const Vector3 toCamera = Quaternion::euler({0, m_heading, 0}) * Vector3{0, 0, 1};
    ahead += toCamera * (facesCamera * m_followLookAtProjection - dot(ahead, toCamera));
  }
  m_lookAhead = lerp(m_lookAhead, ahead, share);
  m_monsterFollowNode->setPosition(body.position() + m_lookAhead);
}

// Returns on which side of the monster the camera should stand: 0 for north, 180 for south.
float VirtualCameraController::chooseCameraHeading(float secondsSinceLastCall) {
  // Prefer the direction to the monster's goal: the monster can look elsewhere while it walks or fights.
  const auto target = m_activeMonster->TargetCharacter;
  const Vector3 here = m_activeMonster->position();
  const Vector3 way = m_activeMonster->ManualTargetPos.value_or(target ? target->position() : here) - here;
  const float ahead = length(way) > minDistanceToFollowTarget
                          ? normalised(way).z
                          : m_activeMonster->PhysicsBody->object().forward().z * trustInLook;
  m_wayLeads = std::lerp(m_wayLeads, ahead, std::min(1.f, secondsSinceLastCall * wayFollowRate));
  // Take the mean of the monster's direction and the direction to nearby enemies: the monster will soon turn
  // to them.
  const float leads = (m_wayLeads + northSouthDirectionOfEnemies(here).value_or(m_wayLeads)) / 2;
  return leads > certain ? 0 : leads < -certain ? 180 : m_end;
}

// Returns the value that `m_heading` has when the camera stands where `m_end` and `m_side` say.
float VirtualCameraController::wantedHeading() const {
  return m_end == 0 ? m_side * m_angleToStreet : m_end - m_side * m_angleToStreet;
}

void VirtualCameraController::placeCameraAt(float end) {
  m_flight.kill();
  m_end = end;
  m_heading = wantedHeading();
}

// Moves the camera round the monster until it stands where `end` and `side` say. They become `m_end` and
// `m_side`. `speed` is in degrees a second, on average.
void VirtualCameraController::flyTo(float end, float side, float speed) {
  m_end = end;
  m_side = side;
  m_cameRound = clock().time;
  // Of the two ways round the monster, take the one on the new side of the street.
  const auto onTheWay = [middle = side * 90](float heading) {
    return middle + std::remainder(heading - middle, 360.f);
  };
  m_heading = onTheWay(m_heading);
  const float goal = onTheWay(wantedHeading());
  m_flight = Sequence()
                 .then(tweenTo(
                     goal, std::abs(goal - m_heading) / speed, [this] { return m_heading; },
                     [this](float heading) { m_heading = heading; }, Easing::Function::SMOOTHSTEP))
                 .start(object());
}

// Moves the camera to the place from which the player sees the monster's face, but not too often.
void VirtualCameraController::updateCameraSide() {
  if (!m_activeMonster || !m_activeMonster->PhysicsBody || m_isInBossFight) return;
  const float seconds = float(clock().delta), end = chooseCameraHeading(seconds);
  m_looksEast = std::lerp(m_looksEast, m_activeMonster->PhysicsBody->object().forward().x,
                          std::min(1.f, seconds * lookFollowRate));
  const bool isCalm = clock().time - m_cameRound > betweenFlights && !m_activeMonster->IsExecutingSkill;
  if (isCalm && end != m_end)
    flyTo(end, m_activeMonster->position().x > 0 ? -1 : 1, roundSpeed);  // where there is more space
  else if (isCalm && m_looksEast * m_side < -clearlyAside)
    flyTo(end, -m_side, asideSpeed);
  const float left = std::remainder(wantedHeading() - m_heading, 360.f);
  const bool isFlyingRound = std::abs(left) > 2 * m_angleToStreet;
  // How far the camera is on its way round the monster, from 0 to 1: 1 is beside the monster.
  const float usual = std::sin(m_angleToStreet * degreesToRadians),
              beside = std::max(0.f, std::abs(std::sin(m_heading * degreesToRadians)) - usual) / (1 - usual);
  m_mainVirtualCamera->widest = std::lerp(
      m_usualWidest, std::max(m_usualWidest, asideOnTheWayRound * m_mainVirtualCamera->offset.z), beside);
  for (auto& camera : m_allCameras) {
    camera->heading = m_heading;
    camera->turnTime = isFlyingRound ? onTheWayRound : calm;
  }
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
  if (m_isInBossFight && !GameLogic::player().squad.BerserkActive)
    m_bossFight->FrameActiveCharacter(m_switchCharacterCameraRotationSpeed);
}

void VirtualCameraController::onRevived(Character character) {
  if (character->IsPrimaryPlayerCharacter()) m_activeMonster = character;
}

void VirtualCameraController::onMonsterEntersOrLeaves(Character character) {
  // Do not switch cameras any more when a house hides the monster. ClearSight makes the house transparent.
  m_occlusionCheckEnabled = false;
  if (character && character->IsMonster) SetEvoCameraTarget(float(character->EvoLevel()), false);
}

void VirtualCameraController::onTransitionInEnded() { SetActiveCamera(m_mainVirtualCamera, afterTransition); }

void VirtualCameraController::onGameplayStateChanged(GameLogic::GameplayState, GameLogic::GameplayState to) {
  if (to == GameLogic::GameplayState::RETIREMENT) SetActiveCamera(m_mainVirtualCamera, retirement);
}

void VirtualCameraController::onMenuChanged(const MenuPlace&, const MenuPlace& now) {
  // A popup over an open panel does not close it.
  const bool isOpen = isSlidingPanel(now.menu) || (m_isPanelOpen && now.menu != data::MenuType::NONE);
  if (std::exchange(m_isPanelOpen, isOpen) == isOpen) return;
  for (auto& handler : m_allCameraEvoHandler)
    handler->TransitionSliderMenu(isOpen, slidingSeconds, Easing::Function::OUT_CUBIC);
}

// ---- Boss fights

void VirtualCameraController::InitialiseBossFightTargets() {
  if (!GameLogic::getFirstAliveBoss()) return;
  m_isInBossFight = true;
  m_bossFight->begin();
  SetActiveCamera(m_bossFightCamera);
}

namespace {
bool CheckAreAllMonstersDead() {
  return std::ranges::all_of(GameLogic::player().squad.CharacterInstances,
                             [](auto& member) { return !member || member->IsDead; });
}
}  // namespace

void VirtualCameraController::onKilled(const GameLogic::Kill& kill) {
  const GameLogic::CharacterInstance& fallen = *kill.target;
  if (!m_isInBossFight) {
    if (fallen.IsPrimaryPlayerCharacter()) m_activeMonster = {};
    return;
  }
  const bool isOver = fallen.IsBoss || CheckAreAllMonstersDead();
  if (!isOver && !GameLogic::player().squad.BerserkActive)
    m_bossFight->FrameActiveCharacter(m_switchCharacterCameraRotationSpeed);
}

void VirtualCameraController::stopDeathCamera() {
  if (!isDeathCameraActive()) return;
  // Passed to chooseCameraHeading() as the seconds since its last call, so that the function ignores the
  // monster's earlier direction.
  constexpr float longAgo = 1000;
  m_isInBossFight = false;
  // Choose now on which side of the monster the camera stands. If the side changed after the cut to this
  // camera, the player would see the view swing round the monster.
  if (m_activeMonster && m_activeMonster->PhysicsBody) placeCameraAt(chooseCameraHeading(longAgo));
  cutTo(m_mainVirtualCamera);
}

// Changes the camera at once. After a boss fight, a blend would lead it through the squad or over roofs.
void VirtualCameraController::cutTo(Ref<VirtualCamera> camera) {
  SetActiveCamera(camera);
  m_viewrigBrain->cutToLiveCamera();
}

// Stops turning the camera to the boss if the room has ended because the player lost or gave up the fight.
void VirtualCameraController::onRoomCompleted(Ref<GameLogic::Room> room) {
  using enum GameLogic::RoomEndCondition;
  // Do nothing after a victory: stopDeathCamera() will reset m_isInBossFight.
  if (room->EndCondition != FAIL && room->EndCondition != BOSS_FORFEIT) return;
  m_isInBossFight = false;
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
