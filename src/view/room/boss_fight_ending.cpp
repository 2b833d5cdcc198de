#include "view/room/boss_fight_ending.h"

#include <algorithm>
#include <cmath>

#include "engine/picture/cameras/camera_rig.h"
#include "engine/scene/scene.h"
#include "fight/characters/physics_body.h"
#include "player/game_state.h"
#include "player/profile/player.h"
#include "view/binder.h"
#include "view/room/boss_fight_geometry.h"
#include "view/room/room_view.h"
#include "view/room/virtual_camera_controller.h"

namespace PlayerView {
namespace {
float heightOf(GameLogic::Fighter character) {
  const auto view = Binder::RoomView->getCharacterViewForCharacter(character);
  return view ? view->top().y - view->object().position().y : 0;
}

// Adds the corners of the space that a character fills on the screen: beside its feet, and beside `top`.
void addCorners(std::vector<Vector3>& corners, GameLogic::Fighter character, Vector3 top) {
  // A long boss, such as a lorry, stands slantwise to the camera. Its picture is then this share of its
  // length wide.
  constexpr float slantwise = 0.62f;
  const Vector3 size = modelBoundsOf(character).size();
  // A tall character that falls on its side needs this share of its height.
  constexpr float lying = 0.8f;
  const float width = std::max({size.x, slantwise * size.z, character->IsBoss ? lying * size.y : 0});
  const Vector3 side{width / 2, 0, 0};
  for (const Vector3 middle : {character->position(), top}) {
    corners.push_back(middle - side);
    corners.push_back(middle + side);
  }
}

// A camera sees a range of slopes: metres to the right, or up, for each metre ahead. In such a direction, the
// points that it has to show leave it the range from `low + slopes.high * z` to `high + slopes.low * z`, if
// it stands `z` metres ahead.
struct Slopes {
  float low, high;
};
struct Room {
  float low = -1e9f, high = 1e9f;

  void include(float aside, float ahead, Slopes slopes) {
    low = std::max(low, aside - slopes.high * ahead);
    high = std::min(high, aside - slopes.low * ahead);
  }
  float mostAhead(Slopes slopes) const { return (high - low) / (slopes.high - slopes.low); }
  float middle(float ahead, Slopes slopes) const {
    return (low + high + (slopes.low + slopes.high) * ahead) / 2;
  }
};

// Returns the place that is nearest to these points and from which a camera with this rotation shows them
// all, below the counters and above `lowest`, which is -1 at the lower edge of the screen. `vertical`: how
// many metres the camera sees upwards for each metre ahead.
Vector3 nearestPlaceToShow(const std::vector<Vector3>& points, Quaternion rotation, float vertical,
                           float aspect, float lowest) {
  constexpr float edge = 0.9f, highest = 0.66f;  // 1 is the edge of the screen
  const Slopes across{-edge * vertical * aspect, edge * vertical * aspect},
      upwards{lowest * vertical, highest * vertical};
  const Vector3 right = rotation * Vector3{-1, 0, 0}, up = rotation * Vector3{0, 1, 0},
                ahead = rotation * Vector3{0, 0, 1};
  Room roomAcross, roomUpwards;
  for (const Vector3 point : points) {
    roomAcross.include(dot(point, right), dot(point, ahead), across);
    roomUpwards.include(dot(point, up), dot(point, ahead), upwards);
  }
  const float z = std::min(roomAcross.mostAhead(across), roomUpwards.mostAhead(upwards));
  return right * roomAcross.middle(z, across) + up * roomUpwards.middle(z, upwards) + ahead * z;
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

BossFightEnding::View BossFightEnding::viewOf(const std::vector<Vector3>& corners, Quaternion rotation,
                                              Vector3 middle, float lowest) const {
  const float vertical = std::tan(m_camera->fieldOfView * degreesToRadians / 2);
  const Vector3 place = nearestPlaceToShow(corners, rotation, vertical,
                                           Binder::RoomView->RoomCamera->MainCamera->aspect(), lowest);
  const Vector3 ahead = rotation * Vector3{0, 0, 1};
  const Vector3 offset = ahead * -dot(middle - place, ahead);
  return {place - offset, offset};
}

void BossFightEnding::showSquad(Vector3 ahead, double seconds) {
  constexpr float steepness = 14;      // degrees by which the camera looks down
  constexpr float nearEdge = -0.6f;    // of the screen; the buttons are hidden
  constexpr float shoulders = 1.3f;    // half of a monster's width, as a multiple of its radius
  constexpr float comesNearer = 0.1f;  // as a share of the distance
  const auto leader = GameLogic::activeMonster();
  std::vector<Vector3> corners;
  for (auto& member : GameLogic::player().squad.CharacterInstances) {
    // Wings and tails may reach beyond the screen, or the faces would be small.
    const Vector3 side{shoulders * member->Radius(), 0, 0},
        top = member->position() + Vector3{0, heightOf(member), 0};
    corners.insert(corners.end(), {member->position() - side, top - side, top + side});
  }
  const View view = viewOf(corners, Quaternion::looking(-ahead) * Quaternion::euler({steepness, 0, 0}),
                           leader->position(), nearEdge);
  lookAt(view.heart, view.offset);
  m_controller->m_viewrigBrain->cutToLiveCamera();
  // A skill can still carry the leader towards the camera.
  const auto move = [this, view, ahead, leader, from = leader->position()](float share) {
    if (leader) m_target->setPosition(view.heart + ahead * dot(leader->position() - from, ahead));
    m_camera->offset = view.offset * (1 - comesNearer * share);
  };
  m_movement = Sequence().then(progress(seconds, move)).start(object());
}

BossFightEnding::View BossFightEnding::viewOfFall(Character& boss, Vector3 topOfBoss,
                                                  const std::vector<GameLogic::Fighter>& squad,
                                                  float lowest) const {
  constexpr float steepness = 17;  // degrees by which the camera looks down
  const Quaternion rotation = Quaternion::euler({steepness, 0, 0});
  std::vector<Vector3> corners;
  addCorners(corners, boss, topOfBoss);
  for (auto& member : squad) {
    const auto view = Binder::RoomView->getCharacterViewForCharacter(member);
    if (!view) continue;
    const float leap = member == GameLogic::activeMonster() ? leapOfWinner : 0;
    const float height = view->heightAt(view->size()) * (1 + leap);
    addCorners(corners, member, member->position() + Vector3{0, height, 0});
  }
  return viewOf(corners, rotation, boss.position(), lowest);
}

void BossFightEnding::showFallingBoss(Character& boss) {
  constexpr float aboveButtons = -0.45f;
  const auto body = Binder::RoomView->getCharacterViewForCharacter(boss);
  const View view =
      viewOfFall(boss, body ? body->top() : boss.position(), {GameLogic::activeMonster()}, aboveButtons);
  lookAt(view.heart, view.offset);
}

void BossFightEnding::showCheeringSquad(Character& boss, double seconds) {
  const auto body = Binder::RoomView->getCharacterViewForCharacter(boss);
  Vector3 top = body ? body->top() : boss.position();
  if (body) top.y = std::min(top.y, body->topOfMovingHead().y);  // the boss lies by now
  constexpr float nearEdge = -0.8f;                              // the buttons are hidden
  const View view = viewOfFall(boss, top, GameLogic::player().squad.CharacterInstances, nearEdge);
  const auto move = [=, this, from = m_target->position(), offset = m_camera->offset](float share) {
    const float moved = Easing::Smoothstep(share);
    m_target->setPosition(lerp(from, view.heart, moved));
    m_camera->offset = lerp(offset, view.offset, moved);
  };
  m_movement = Sequence().then(progress(seconds, move)).start(object());
}

void BossFightEnding::showWinningBoss(Character& boss, Vector3 fallen, Vector3 ahead) {
  // The camera looks at this share of the boss's height, and stands higher by this share of its distance.
  constexpr float chest = 0.4f, steepness = 0.4f;
  // Size of the picture, for a boss of size 1: there is space above its head for the title, and below the
  // fallen monster for the words.
  constexpr float besideIt = 1.05f, aboveAndBelow = 2;
  constexpr float higher = 0.04f;  // as a share of the screen's height, because of the words below
  constexpr float comesNearer = 0.12f, seconds = 4;  // `comesNearer` is a share of the distance
  // The larger of the two counts: some bosses are smaller than the monster.
  const auto monster = GameLogic::activeMonster();
  const float tall = std::max(heightOf(boss), heightOf(monster));
  const float aspect = Binder::RoomView->RoomCamera->MainCamera->aspect();
  const float wide = std::max(modelBoundsOf(boss).size().x, modelBoundsOf(monster).size().x) +
                     std::abs(boss.position().x - fallen.x);
  // Metres between the camera and a picture that is one metre high.
  constexpr float distanceForOneMetre = 0.95f;
  const float distance = distanceForOneMetre * std::max(wide * besideIt / aspect, tall * aboveAndBelow);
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
}  // namespace PlayerView
