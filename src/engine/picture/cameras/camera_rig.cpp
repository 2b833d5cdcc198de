/*
 * Each frame picks the live virtual camera, lets it move itself, and copies its view to the Camera
 * on the rig's object. When another camera goes live, the rig keeps the difference between the
 * view on show and the new one, and lets it fade away over the new camera's blend time. The shake
 * comes last and stays out of the stored view, so that it cannot leak into the next blend.
 */
#include "engine/picture/cameras/camera_rig.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/picture/cameras/camera.h"

DEFINE_COMPONENT(CameraRig)

namespace {
constexpr double shakesPerSecond = 9;

// Returns a number from -1 to 1 that changes with time smoothly, but as if by chance. Each channel changes
// differently.
float noise(double time, unsigned channel) {
  const auto at = [&](int64_t step) {
    uint64_t x = uint64_t(step) * 0x9e3779b97f4a7c15u + channel * 0xbf58476d1ce4e5b9u;
    x = (x ^ x >> 30) * 0x94d049bb133111ebu;
    return float((x ^ x >> 31) >> 40) / float(1 << 23) - 1;
  };
  const double step = std::floor(time);
  const float t = float(time - step);
  // The factor t * t * (3 - 2 * t) is flat at 0 and 1, so the curve has no kinks where two steps
  // meet.
  return std::lerp(at(int64_t(step)), at(int64_t(step) + 1), t * t * (3 - 2 * t));
}
}  // namespace

void CameraRig::enabled() { on(cueEvents().camera, &CameraRig::makeLive); }

// Makes a virtual camera live for an animation or cutscene, by giving it the highest priority.
void CameraRig::makeLive(const Cue& cue) {
  const auto wanted = cue.object ? cue.object->findHere<VirtualCamera>() : nullptr;
  if (!wanted) return;
  for (VirtualCamera* camera : VirtualCamera::all()) {
    // With the others at 3 and 7, a wanted camera at 0 ends at 8; one that is already higher keeps
    // its priority.
    if (camera != wanted.get()) wanted->priority = std::max(wanted->priority, camera->priority + 1);
  }
}

VirtualCamera* CameraRig::chooseLive(LayerMask layers) const {
  VirtualCamera* best = nullptr;
  for (VirtualCamera* camera : VirtualCamera::all()) {
    if (&camera->scene() != &scene() || !contains(layers, camera->object().layer)) continue;
    if (!best || camera->priority >= best->priority) best = camera;
  }
  return best;
}

CameraRig::View CameraRig::blended(const View& now) const {
  const float rest = 1 - m_blended * m_blended * (3 - 2 * m_blended);
  return {now.position + m_difference.position * rest, now.rotation * slerp({}, m_difference.rotation, rest),
          now.fieldOfView + m_difference.fieldOfView * rest};
}

void CameraRig::lateUpdate() {
  const auto camera = object().findHere<Camera>();
  VirtualCamera* live = camera ? chooseLive(camera->layers) : nullptr;
  if (!live) return;
  const double seconds = deltaOf(clock(), runsOn);
  // Put the new live camera at its target at once: it may still stand far away, where it was last live.
  if (m_live.get() != live) live->jumpInNextMove();
  live->moveAndTurn(seconds, camera->aspect());
  const View now{live->object().position(), live->object().rotation(), live->fieldOfView};
  if (m_live.get() != live) {
    const bool first = !m_live && m_blended >= 1;
    m_live = live;
    m_blended = first || live->blendTime <= 0 ? 1 : 0;
    // Measured from the view on show, not from the old camera, so that a change in the middle of a
    // blend does not jump.
    m_difference = {m_shown.position - now.position, inverse(now.rotation) * m_shown.rotation,
                    m_shown.fieldOfView - now.fieldOfView};
  } else if (m_blended < 1) {
    m_blended = std::min(m_blended + float(seconds) / live->blendTime, 1.0f);
  }
  // Comes after the check for a new camera, so that a requested cut also skips a blend that starts
  // in this frame.
  if (std::exchange(m_cuts, false)) m_blended = 1;
  m_shown = m_blended < 1 ? blended(now) : now;

  const double time = (runsOn == RunsOn::RealTime ? clock().unscaledTime : clock().time) * shakesPerSecond;
  // A shake of 10 turns the view by up to 2.2 degrees about each axis and moves it by up to 0.2 m.
  const float turn = live->shake * 0.22f, move = live->shake * 0.02f;
  object().setPosition(m_shown.position +
                       m_shown.rotation * Vector3{noise(time, 1) * move, noise(time, 2) * move, 0});
  object().setRotation(m_shown.rotation * Quaternion::euler({noise(time, 3) * turn, noise(time, 4) * turn,
                                                             noise(time, 5) * turn}));
  camera->fieldOfView = m_shown.fieldOfView;
  camera->horizontal = false;
}
