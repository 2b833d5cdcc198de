#include "view/characters/gaze.h"

#include <algorithm>

#include "engine/picture/cameras/camera.h"

namespace PlayerView {
namespace {
// How far a pupil may be from the middle of the eye, as the player sees it, in degrees.
constexpr Vector2 offMiddle{18, 10};
// How far the eyes can turn in the head: to each side, down and up. Farther up, the lids would hide the
// pupils.
constexpr float farthest = 70, lowest = -12, highest = 20;
// The eyes stay still until they are `tolerance` degrees off. Then they turn very quickly, like real eyes.
constexpr float tolerance = 9, degreesPerSecond = 700;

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
}  // namespace

void Gaze::firstFrame() {
  m_view = object().findHere<CharacterView>();
  m_model = object().findWithin<Model>(true);
}

void Gaze::lateUpdate() {
  const Camera* camera = m_view->IsVisible ? cameraOf(m_model->object()) : nullptr;
  if (!camera) return;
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
