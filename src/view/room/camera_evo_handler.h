#pragma once
#include "engine/motion/easing.h"
#include "engine/picture/cameras/virtual_camera.h"
#include "engine/scene/curve.h"

namespace PlayerView {
// How a camera shows a monster. Each value is a curve over the monster's level of evolution.
struct CameraEvoSettings {
  Curve m_camBodyOffsetX, m_camBodyOffsetY, m_camBodyOffsetZ;
  Curve m_camFov;
  // The monster's position on the screen, by its level of evolution, in shares from the upper left corner.
  Curve m_camAimScreenX, m_camAimScreenY;
  // The monster's position on the screen while a sliding panel is open, by its level of evolution. 0 is left
  // or top, 1 right or bottom.
  Curve m_slidingMenuCamAimScreenX, m_slidingMenuCamAimScreenY;
  Curve m_camAimDeadZoneWidth, m_camAimDeadZoneHeight;
  Curve m_camAimSoftZoneWidth, m_camAimSoftZoneHeight;

  void ApplySettingsForEvoLevel(float level, VirtualCamera&, float slidingMenuLerp) const;

  FIELDS(m_camBodyOffsetX, m_camBodyOffsetY, m_camBodyOffsetZ, m_camFov, m_camAimScreenX, m_camAimScreenY,
         m_slidingMenuCamAimScreenX, m_slidingMenuCamAimScreenY, m_camAimDeadZoneWidth,
         m_camAimDeadZoneHeight, m_camAimSoftZoneWidth, m_camAimSoftZoneHeight)
};

// Keeps a monster in the picture when it evolves or a panel slides in. Belongs on a VirtualCamera's object.
class CameraEvoHandler : public Component {
 public:
  CameraEvoSettings m_settings;
  float m_evoTransitionDuration = 0.5f;  // seconds in which the camera adapts to a new level of evolution

  void UpdateCamera(float evo);
  void TransitionToEvo(float evo);
  void UpdateCameraForSliderMenu(float share);
  void TransitionSliderMenu(bool visible, float seconds, Easing::Function);
  float SliderMenu() const { return m_sliderMenu; }

  FIELDS(m_settings, m_evoTransitionDuration)
  COMPONENT(CameraEvoHandler)

 private:
  void applyToCamera();
  Routine<> animateToEvo(float evo);
  Routine<> animateForSliderMenu(bool visible, float seconds, Easing::Function);

  float m_activeEvo = 1, m_sliderMenu = 0;
  RoutineHandle m_activeRoutine, m_activeSliderMenuRoutine;
};
}  // namespace PlayerView
