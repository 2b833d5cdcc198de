#include "view/room/boss_fight_ending.h"

#include <algorithm>
#include <cmath>

#include "engine/picture/cameras/camera_rig.h"
#include "engine/scene/scene.h"
#include "fight/characters/action_scale.h"
#include "fight/characters/physics_body.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/dungeon/queries.h"
#include "fight/squad/squad.h"
#include "player/profile/player.h"
#include "view/binder.h"
#include "view/characters/character_animation.h"
#include "view/room/boss_fight_geometry.h"
#include "view/room/room_view.h"
#include "view/room/virtual_camera_controller.h"

namespace PlayerView {
namespace {
constexpr float authoredFor = 1.25f;  // size of the boss for which the next three values were chosen
// Position of the camera after a boss fight, in metres: its distance and height, and the height of the point
// that it looks at.
constexpr float distanceToFallen = 10.6f, heightAtFallen = 7, heartOfFallen = 1.8f;
// How many metres to each side the camera sees at `distanceToFallen`, if the screen is square.
constexpr float seenToEachSide = 5.6f;

float heightOf(GameLogic::Fighter character) {
  const auto view = Binder::RoomView->getCharacterViewForCharacter(character);
  return view ? view->top().y - view->object().position().y : 0;
}

// Returns the offset from the point `heart` to a camera that looks at `heart` from the side where the point
// `eye` is. A higher `size` moves the camera farther away.
Vector3 cameraOffsetOnSideOf(Vector3 eye, Vector3 heart, float size) {
  Vector3 offset = offsetBetweenHouses(GameLogic::groundDirection(heart, eye) * (distanceToFallen * size),
                                       heart.x, eye.z - heart.z);
  offset.y = heightAtFallen * size - heart.y;
  return offset;
}

// Returns the factor for the camera's distance at which a dead boss fills most of the screen's width.
float distanceFactorForBossAlone(GameLogic::CharacterInstance& boss) {
  constexpr float besideIt = 1.15f;  // width of the picture, for a boss of width 1
  // A long boss, such as a lorry, falls slantwise to the camera. Its picture is then this share of its length
  // wide.
  constexpr float slantwise = 0.62f;
  const Vector3 size = modelBoundsOf(boss).size();
  const float width = std::max(size.x, slantwise * size.z);
  const float aspect = Binder::RoomView->RoomCamera->MainCamera->aspect();
  return std::max(boss.Size() / authoredFor, width / 2 * besideIt / (seenToEachSide * aspect));
}

// Shows the camera's target lower on the screen while the token lives.
[[nodiscard]] Token showTargetLower(VirtualCamera& camera, float shareOfScreen) {
  camera.screen.y += shareOfScreen;
  return Token([camera = Ref<VirtualCamera>(camera), shareOfScreen] {
    if (camera) camera->screen.y -= shareOfScreen;
  });
}

// Plays the character's animations at this speed while the token lives.
[[nodiscard]] Token changeAnimationSpeed(Ref<CharacterView> view, float speed) {
  const auto animator = view && view->Animation ? view->Animation->animator() : nullptr;
  if (!animator) return {};
  animator->speed = speed;
  return Token([animator = Ref<Animator>(animator)] {
    if (animator) animator->speed = 1;
  });
}
}  // namespace

void BossFightEnding::created() {
  const auto settings = object().findHere<VirtualCameraController>();
  m_camera = settings->m_bossDeathCamera;
  m_rig = settings->m_viewrigBrain;
  m_fallen = object().addChild("Fallen");
}

void BossFightEnding::hideDeadBossesExcept(GameLogic::Fighter shown) {
  for (auto& other : GameLogic::activeRoom()->ActiveCharacters) {
    if (!other || !other->IsBoss || !other->IsDead || other == shown) continue;
    if (const auto view = Binder::RoomView->getCharacterViewForCharacter(other)) view->IsHidden = true;
  }
}

// Whether the monster is near the left or right edge of the screen, or behind the buttons.
bool BossFightEnding::isMonsterNearEdge() const {
  constexpr float edge = 0.1f;      // this share of the screen's width on each side counts as its edge
  constexpr float buttons = 0.25f;  // share of the screen's height, from below, that the buttons cover
  const auto view = Binder::RoomView->getCharacterViewForCharacter(GameLogic::activeMonster());
  if (!view) return false;
  const Vector3 heart = lerp(view->object().position(), view->top(), 0.5f);
  const Vector3 seen = Binder::RoomView->RoomCamera->MainCamera->toViewport(heart);
  return seen.x < edge || seen.x > 1 - edge || seen.y < buttons;
}

void BossFightEnding::lookAtFallen(Vector3 heart, Vector3 cameraOffset) {
  m_fallen->setPosition(heart);
  m_camera->follow = m_camera->lookAt = m_fallen;
  m_camera->offset = cameraOffset;
}

void BossFightEnding::showWinningBoss(const GameLogic::CharacterInstance& boss, Vector3 fallen) {
  // Stand far enough away for the boss's head to be below the words at the upper edge.
  constexpr float farther = 1.25f;
  const Vector3 middle = fallen + Vector3{0, 4, 0};
  lookAtFallen(middle,
               cameraOffsetOnSideOf(m_rig->object().position(), middle, boss.Size() / authoredFor * farther));
}

Routine<> BossFightEnding::showDeadBossBriefly(Character boss) {
  constexpr double glance = 1.2;
  const float own = boss->Size() / authoredFor;
  // Move the camera farther away if the monster is large, so that the monster does not hide the boss.
  const float size = std::max(own, sizeOf(GameLogic::activeMonster()) / normalMonsterScale);
  const Vector3 heart = boss->position() + Vector3{0, heartOfFallen * own, 0};
  lookAtFallen(heart, cameraOffsetOnSideOf(m_rig->object().position(), heart, size));
  const double end = clock().time + glance;
  co_await until([this, end] { return clock().time >= end || isMonsterNearEdge(); });
}

// The camera stands on the side to which the squad will leap, to show the monsters from the front.
Routine<> BossFightEnding::showDeadBossAndSquad(Character boss) {
  // Height of the camera while the boss falls, in metres.
  constexpr float heightWhileFalling = 7.6f;
  // While the squad cheers, the camera stands at this height, at least this far away, and looks at the
  // monsters' chests. These are metres for monsters of size 1. The camera stands low, so that the monsters
  // look large.
  constexpr float heightAtSquad = 3.2f, nearest = 7, chest = 1.7f;
  // Meanwhile the camera comes nearer by this share of its distance.
  constexpr float comesNearer = 0.12f;
  // The picture is wide enough to show the road to both sides of the leader, up to this multiple of the
  // distance at which the other monsters stand.
  constexpr float besideLeader = 1.25f;
  // The camera looks higher while the squad leaps: at most by so many metres, for monsters of size 1.
  constexpr float leapHeight = 1.2f;
  // The camera looks above the squad's chests by this share of its distance, to show more of the boss behind
  // the squad and less of the road.
  constexpr float aboveChest = 0.095f;
  // A dying boss is first shown lower by this share of the screen's height, to leave space above it: some
  // bosses leap up.
  constexpr float lower = 0.08f;
  constexpr float fallingSpeed = 2;  // factor for the speed of the boss's animation
  // Seconds in which the camera moves from the boss to the squad.
  constexpr double turns = 0.4;
  const Vector3 place = boss->position(),
                ahead{0, 0, GameLogic::activeMonster()->position().z < place.z ? 1.f : -1.f};
  const float heart = heartOfFallen * boss->Size() / authoredFor, close = distanceFactorForBossAlone(*boss);
  const Vector3 fallen = place + Vector3{0, heart, 0},
                offsetAtFallen =
                    ahead * (distanceToFallen * close) + Vector3{0, heightWhileFalling * close - heart, 0};
  hideDeadBossesExcept(boss);  // its clones could lie in front of it
  lookAtFallen(fallen, offsetAtFallen);
  m_rig->cutToLiveCamera();
  const auto view = Binder::RoomView->getCharacterViewForCharacter(boss);
  if (view) view->turnAtOnce(ahead);
  Token standing = showTargetLower(*m_camera, lower);
  co_await nextFrame();
  // Turn the boss again: CharacterReactions has begun to turn it to the camera's old place.
  if (view) view->turnAtOnce(ahead);
  // Time is slow now. Without this speed, some bosses would hardly have begun to fall when the squad leaps.
  Token fast = changeAnimationSpeed(view, fallingSpeed);
  co_await seconds(bossFalls);
  fast = {};
  standing = {};
  float largest = 0;
  for (auto& member : GameLogic::player().squad.CharacterInstances)
    largest = std::max(largest, GameLogic::actionSizeFactorOf(member));
  const float aspect = Binder::RoomView->RoomCamera->MainCamera->aspect();
  const float distance = std::max(nearest * largest, GameLogic::distanceToOthers() * besideLeader *
                                                         distanceToFallen / (seenToEachSide * aspect));
  const float seenHeight = chest * largest + heightOfCheeringLeader() / 2 + aboveChest * distance;
  const Vector3 squad = GameLogic::middleOfSquadAfterVictory(*boss, ahead) + Vector3{0, seenHeight, 0};
  const double cheers = object().findHere<VirtualCameraController>()->m_bossDeathCamDuration - bossFalls;
  for (double time = 0; time < cheers; time += clock().delta) {
    const float turned = Easing::Smoothstep(float(std::min(1., time / turns)));
    const float away = distance * (1 + comesNearer * (1 - float(time / cheers)));
    // Look higher meanwhile: the squad is in the air.
    const Vector3 leap{0, 4 * turned * (1 - turned) * leapHeight * largest, 0};
    m_fallen->setPosition(lerp(fallen, squad, turned) + leap);
    m_camera->offset =
        lerp(offsetAtFallen, ahead * away + Vector3{0, heightAtSquad * largest - seenHeight, 0}, turned);
    co_await nextFrame();
  }
}

float BossFightEnding::heightOfCheeringLeader() {
  // At least this share of the leader's height is above the others' heads.
  constexpr float share = 0.6f;
  const auto& squad = GameLogic::player().squad.CharacterInstances;
  if (squad.size() <= 2) return 0;
  float tallest = 0;
  for (auto& member : squad) tallest = std::max(tallest, heightOf(member));
  return tallest - (1 - share) * heightOf(GameLogic::activeMonster());
}
}  // namespace PlayerView
