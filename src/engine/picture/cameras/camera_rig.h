#pragma once
#include "engine/motion/runs_on.h"
#include "engine/motion/timed_line.h"
#include "engine/picture/cameras/virtual_camera.h"

// Stands beside a Camera and shows through it what the live VirtualCamera sees: of those on layers that the
// camera draws, the one with the highest priority. When another takes over, the picture glides there from
// what is on the screen.
class CameraRig : public Component {
 public:
  static constexpr UpdateOrder updateOrder = UpdateOrder::Cameras;

  RunsOn runsOn = RunsOn::GameTime;  // real: it also follows, blends and shakes in a pause

  VirtualCamera* live() const { return m_live.get(); }
  bool blending() const { return m_blended < 1; }
  void cut() { m_cuts = true; }  // ends a blend at once, also one that would begin in this frame

  void enabled() override;
  void lateUpdate() override;
  FIELDS(runsOn)
  COMPONENT(CameraRig)

 private:
  void raise(const Cue&);
  struct View {
    Vector3 position;
    Quaternion rotation;
    float fieldOfView = 40;
  };
  VirtualCamera* choose(LayerMask) const;
  View blended(const View& now) const;

  Ref<VirtualCamera> m_live;
  View m_shown;       // without the shake
  View m_difference;  // between what was on the screen and what the live camera saw when it took over
  float m_blended = 1;
  bool m_cuts = false;
};
