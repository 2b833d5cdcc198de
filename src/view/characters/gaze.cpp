#include "view/characters/gaze.h"

#include <algorithm>

#include "engine/picture/cameras/camera.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/dungeon/boss_fight.h"
#include "fight/dungeon/room.h"
#include "player/game_state.h"

namespace PlayerView {
namespace {
// How far a pupil may be from the middle of the eye, as the player sees it, in degrees.
constexpr Vector2 offMiddle{18, 10};
// How far the eyes can turn in the head: to each side, down and up. Farther up, the lids would hide the
// pupils.
constexpr float farthest = 70, lowest = -12, highest = 20;
// The eyes stay still until they are `tolerance` degrees off. Then they turn very quickly, like real eyes.
constexpr float tolerance = 9, degreesPerSecond = 700;
// How far the head turns on the neck, in degrees, and how quickly.
constexpr float farthestHeadTurn = 40, headDegreesPerSecond = 160;
// The same in the street, where the leader often walks away from the player. It looks over its shoulder if
// the player would otherwise see its head from more than `seenAside` degrees aside.
constexpr float overShoulder = 60, seenAside = 50;

// Returns by how many degrees an eye must turn to look along this direction, which is relative to the head.
Vector2 turnTowards(Vector3 way) {
  return Vector2{std::atan2(way.x, way.z), std::atan2(way.y, std::hypot(way.x, way.z))} / degreesToRadians;
}

// Returns the topmost camera that shows the object; null if no camera shows it.
const Camera* cameraOf(const SceneObject& object) {
  const auto& cameras = Camera::enabledInOrder();
  const auto found = std::find_if(cameras.rbegin(), cameras.rend(), [&](const Camera* camera) {
    return contains(camera->layers, object.layer) && !camera->covered.on();
  });
  return found == cameras.rend() ? nullptr : *found;
}

// Whether the character is a boss or fights one, and can turn its head. During a skill it cannot: a flame
// would not come out of its mouth.
bool showsFace(GameLogic::Fighter character) {
  return GameLogic::isBossFight() && character && (character->IsBoss || character->IsPlayerCharacter) &&
         !character->IsDead && !character->IsExecutingSkill;
}

bool leadsThroughStreet(GameLogic::Fighter character) {
  return !GameLogic::isBossFight() && character && character->IsPrimaryPlayerCharacter() &&
         !character->IsDead;
}
}  // namespace

void Gaze::firstFrame() {
  m_view = object().findHere<CharacterView>();
  m_model = object().findWithin<Model>(true);
}

// Turns the head towards the player. In a boss fight, the opponents look at each other across the screen, and
// the player would hardly see a flat face. In the street, he would often see only the monster's back.
void Gaze::turnHead(const Camera& camera) {
  const float aside = turnTowards(m_view->object().world().toLocal(camera.object().position())).x;
  // With the sine, a character whose back is turned to the player does not twist its neck.
  float wanted = 0;
  if (showsFace(m_view->Character))
    wanted = farthestHeadTurn * std::sin(aside * degreesToRadians);
  else if (leadsThroughStreet(m_view->Character))
    wanted = std::copysign(std::clamp(std::abs(aside) - seenAside, 0.f, overShoulder), aside);
  const float most = headDegreesPerSecond * float(clock().delta);
  m_headTurned += std::clamp(wanted - m_headTurned, -most, most);
  m_model->headTurn = Quaternion::euler({0, m_headTurned, 0});
}

void Gaze::lateUpdate() {
  const Camera* camera = m_view->IsVisible ? cameraOf(m_model->object()) : nullptr;
  if (!camera) return;
  turnHead(*camera);
  const Placement head = m_model->worldPlacementOfBone("head");
  const auto turnTo = [&](Vector3 place) { return turnTowards(head.toLocal(place)); };
  const Vector2 player = turnTo(camera->object().position());
  const auto target = m_view->Character ? m_view->Character->TargetCharacter : GameLogic::Fighter{};
  Vector2 wanted = target ? turnTo(target->position()) : player;
  wanted.x = std::clamp(wanted.x, player.x - offMiddle.x, player.x + offMiddle.x);
  wanted.y = std::clamp(wanted.y, player.y - offMiddle.y, player.y + offMiddle.y);
  wanted = {std::clamp(wanted.x, -farthest, farthest), std::clamp(wanted.y, lowest, highest)};
  if (distance(wanted, m_goal) > tolerance) m_goal = wanted;

  const Vector2 left = m_goal - m_turned;
  const float most = degreesPerSecond * float(clock().unscaledDelta);
  m_turned = length(left) > most ? m_turned + normalised(left) * most : m_goal;
  m_model->gaze = Quaternion::euler({-m_turned.y, m_turned.x, 0});
}
}  // namespace PlayerView
