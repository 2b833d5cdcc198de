#include "view/room/boss_fight_ending.h"

#include <algorithm>
#include <cmath>

#include "engine/picture/cameras/camera_rig.h"
#include "engine/scene/scene.h"
#include "fight/characters/action_scale.h"
#include "fight/characters/physics_body.h"
#include "fight/squad/squad.h"
#include "player/game_state.h"
#include "player/profile/player.h"
#include "view/binder.h"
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
}  // namespace

void BossFightEnding::created() {
  m_controller = object().findHere<VirtualCameraController>();
  m_camera = m_controller->m_bossDeathCamera;
  m_usualHeightOnScreen = m_camera->screen.y;
  m_target = object().addChild("Fallen");
}

void BossFightEnding::lookAt(Vector3 heart, Vector3 cameraOffset) {
  m_movement.kill();
  m_target->setPosition(heart);
  m_camera->follow = m_camera->lookAt = m_target;
  m_camera->offset = cameraOffset;
  m_camera->screen.y = m_usualHeightOnScreen;
  m_controller->startDeathCamera();
}

void BossFightEnding::cutToFallingBoss(Character& boss, Vector3 ahead) {
  constexpr float height = 7.6f;  // of the camera, in metres
  // The boss appears lower by this share of the screen's height, to leave space above it: some bosses leap
  // up.
  constexpr float lower = 0.08f;
  // The camera looks at a point between the boss and the leader, at this share of the way to the leader.
  // Otherwise the edge of the screen would cut the leader off.
  constexpr float toLeader = 0.45f;
  const float heart = heartOfFallen * boss.Size() / authoredFor, close = distanceFactorForBossAlone(boss);
  const float aside = toLeader * (GameLogic::activeMonster()->position().x - boss.position().x);
  lookAt(boss.position() + Vector3{aside, heart, 0},
         ahead * (distanceToFallen * close) + Vector3{0, height * close - heart, 0});
  m_camera->screen.y += lower;
  m_controller->m_viewrigBrain->cutToLiveCamera();
}

// The camera stands on the side to which the squad leaps, to show the monsters from the front.
void BossFightEnding::moveToCheeringSquad(const Character& boss, Vector3 ahead, double moves,
                                          double seconds) {
  // The camera stands at this height, at least this far away, and looks at the monsters' chests. These are
  // metres for monsters of size 1. The height is low enough for the monsters to look large, and high enough
  // to show the boss behind them.
  constexpr float height = 6.4f, nearest = 7, chest = 1.7f;
  // Meanwhile the camera comes nearer by this share of its distance.
  constexpr float comesNearer = 0.12f;
  // The picture is wide enough to show the road to both sides of the leader, up to this multiple of the
  // distance at which the other monsters stand.
  constexpr float besideLeader = 1.25f;
  // The camera looks higher while the squad leaps: at most by so many metres, for monsters of size 1.
  constexpr float leapHeight = 1.2f;
  // The camera looks above the squad's chests by this share of its distance, to show more of the boss behind
  // the squad and less of the road.
  constexpr float aboveChest = 0.05f;
  float largest = 0;
  for (auto& member : GameLogic::player().squad.CharacterInstances)
    largest = std::max(largest, GameLogic::actionSizeFactorOf(member));
  const float aspect = Binder::RoomView->RoomCamera->MainCamera->aspect();
  const float distance = std::max(nearest * largest, GameLogic::distanceToOthers() * besideLeader *
                                                         distanceToFallen / (seenToEachSide * aspect));
  const float seenHeight = chest * largest + heightOfCheeringLeader() / 2 + aboveChest * distance;
  const Vector3 squad = GameLogic::middleOfSquadAfterVictory(boss, ahead) + Vector3{0, seenHeight, 0};
  const auto move = [=, this, from = m_target->position(), offset = m_camera->offset](float share) {
    const float moved = Easing::Smoothstep(float(std::min(1., share * seconds / moves)));
    const float away = distance * (1 + comesNearer * (1 - share));
    // Look higher meanwhile: the squad is in the air.
    const Vector3 leap{0, 4 * moved * (1 - moved) * leapHeight * largest, 0};
    m_target->setPosition(lerp(from, squad, moved) + leap);
    m_camera->offset = lerp(offset, ahead * away + Vector3{0, height * largest - seenHeight, 0}, moved);
  };
  m_movement = Sequence().then(progress(seconds, move)).start(object());
}

void BossFightEnding::turnToFallingBoss(const Character& boss) {
  const float own = boss.Size() / authoredFor;
  // Move the camera farther away if the monster is large, so that the monster does not hide the boss.
  const float size = std::max(own, sizeOf(GameLogic::activeMonster()) / normalMonsterScale);
  const Vector3 heart = boss.position() + Vector3{0, heartOfFallen * own, 0};
  lookAt(heart, cameraOffsetOnSideOf(m_controller->m_viewrigBrain->object().position(), heart, size));
}

void BossFightEnding::showWinningBoss(Character& boss, Vector3 fallen, Vector3 ahead) {
  // The camera looks at this share of the boss's height, and stands higher by this share of its distance.
  constexpr float chest = 0.4f, steepness = 0.4f;
  // Size of the picture, for a boss of size 1: there is space above its head for the title, and below the
  // fallen monster for the buttons.
  constexpr float besideIt = 1.05f, aboveAndBelow = 2;
  constexpr float higher = 0.04f;  // as a share of the screen's height, because of the words below
  constexpr float comesNearer = 0.12f, seconds = 4;  // `comesNearer` is a share of the distance
  const float tall = heightOf(boss);
  const float aspect = Binder::RoomView->RoomCamera->MainCamera->aspect();
  const float wide = modelBoundsOf(boss).size().x;
  const float distance =
      distanceToFallen / (2 * seenToEachSide) * std::max(wide * besideIt / aspect, tall * aboveAndBelow);
  const Vector3 heart = lerp(fallen, boss.position(), 0.5f) + Vector3{0, chest * tall, 0};
  const Vector3 offset = ahead * distance + Vector3{0, steepness * distance, 0};
  lookAt(heart, offset);
  m_camera->screen.y -= higher;
  m_controller->m_viewrigBrain->cutToLiveCamera();
  const auto move = [this, offset](float share) { m_camera->offset = offset * (1 - comesNearer * share); };
  m_movement = Sequence().then(progress(seconds, move)).start(object(), RunsOn::RealTime);
  boss.PhysicsBody->object().setRotation(Quaternion::looking(ahead));
  if (const auto view = Binder::RoomView->getCharacterViewForCharacter(boss)) view->turnAtOnce(ahead);
}

bool BossFightEnding::isMonsterNearEdge() const {
  constexpr float edge = 0.1f;      // this share of the screen's width on each side counts as its edge
  constexpr float buttons = 0.25f;  // share of the screen's height, from below, that the buttons cover
  const auto view = Binder::RoomView->getCharacterViewForCharacter(GameLogic::activeMonster());
  if (!view) return false;
  const Vector3 heart = lerp(view->object().position(), view->top(), 0.5f);
  const Vector3 seen = Binder::RoomView->RoomCamera->MainCamera->toViewport(heart);
  return seen.x < edge || seen.x > 1 - edge || seen.y < buttons;
}

float BossFightEnding::heightOfCheeringLeader() {
  // At least this share of the leader's height is above the others' heads.
  constexpr float share = 0.6f;
  const auto& squad = GameLogic::player().squad.CharacterInstances;
  const auto leader = GameLogic::activeMonster();
  if (squad.size() <= 2) return 0;
  float tallestOther = 0;
  for (auto& member : squad) {
    if (member != leader) tallestOther = std::max(tallestOther, heightOf(member));
  }
  return std::max(0.f, tallestOther - (1 - share) * heightOf(leader));
}
}  // namespace PlayerView
