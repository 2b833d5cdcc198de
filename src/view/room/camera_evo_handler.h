#pragma once
#include "engine/motion/easing.h"
#include "engine/picture/cameras/virtual_camera.h"
#include "engine/scene/curve.h"

namespace PlayerView {
// How a camera frames a monster, by how far it has evolved.
struct CameraEvoSettings {
  Curve m_camBodyOffsetX, m_camBodyOffsetY, m_camBodyOffsetZ;
  Curve m_camFov;
  Curve m_camAimScreenX, m_camAimScreenY;                        // where it stands on the screen,
  Curve m_slidingMenuCamAimScreenX, m_slidingMenuCamAimScreenY;  // and over a menu that has slid in
  Curve m_camAimDeadZoneWidth, m_camAimDeadZoneHeight;
  Curve m_camAimSoftZoneWidth, m_camAimSoftZoneHeight;

  void ApplySettingsForEvoLevel(float level, VirtualCamera&, float slidingMenuLerp) const;

  FIELDS(m_camBodyOffsetX, m_camBodyOffsetY, m_camBodyOffsetZ, m_camFov, m_camAimScreenX, m_camAimScreenY,
         m_slidingMenuCamAimScreenX, m_slidingMenuCamAimScreenY, m_camAimDeadZoneWidth,
         m_camAimDeadZoneHeight, m_camAimSoftZoneWidth, m_camAimSoftZoneHeight)
};

// Stands beside a virtual camera and keeps a monster framed by it while it grows, and while a menu takes a
// part of the screen.
class CameraEvoHandler : public Component {
 public:
  CameraEvoSettings m_settings;
  float m_evoTransitionDuration = 0.5f;  // seconds

  void UpdateCamera(float evo);
  void TransitionToEvo(float evo);
  void UpdateCameraForSliderMenu(float share);
  void TransitionSliderMenu(bool visible, float seconds, Easing::Function);
  float SliderMenu() const { return m_sliderMenu; }

  FIELDS(m_settings, m_evoTransitionDuration)
  COMPONENT(CameraEvoHandler)

 private:
  void apply();
  Routine<> grow(float evo);
  Routine<> slide(bool visible, float seconds, Easing::Function);

  float m_activeEvo = 1, m_sliderMenu = 0;
  RoutineHandle m_activeRoutine, m_activeSliderMenuRoutine;
};
}  // namespace PlayerView
