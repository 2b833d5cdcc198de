#pragma once
#include "engine/motion/runs_on.h"
#include "engine/motion/timed_line.h"
#include "engine/picture/cameras/virtual_camera.h"

// Moves its object's Camera smoothly to the live VirtualCamera: the one with the highest priority on the
// Camera's layers.
class CameraRig : public Component {
 public:
  static constexpr UpdateOrder updateOrder = UpdateOrder::Cameras;

  RunsOn runsOn = RunsOn::GameTime;  // RealTime: the camera also moves and shakes in a pause

  VirtualCamera* liveCamera() const { return m_live.get(); }
  bool blending() const { return m_blended < 1; }
  void cutToLiveCamera() { m_cuts = true; }  // shows the live camera's view at once, without a smooth change

  void enabled() override;
  void lateUpdate() override;
  FIELDS(runsOn)
  COMPONENT(CameraRig)

 private:
  void makeLive(const Cue&);
  struct View {
    Vector3 position;
    Quaternion rotation;
    float fieldOfView = 40;
  };
  VirtualCamera* chooseLive(LayerMask) const;
  View blended(const View& now) const;

  Ref<VirtualCamera> m_live;
  View m_shown;  // the current view, without the shake
  // The old camera's view minus the new one's. A shrinking share of this is added, so that the view changes
  // smoothly.
  View m_difference;
  float m_blended = 1;
  bool m_cuts = false;
};
