#include "view/room/camera_evo_handler.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/scene.h"
#include "view/binder.h"
#include "view/room/room_view.h"

namespace PlayerView {
DEFINE_COMPONENT(CameraEvoHandler)

void CameraEvoSettings::ApplySettingsForEvoLevel(float level, VirtualCamera& camera,
                                                 float slidingMenuLerp) const {
  const float share = std::clamp(slidingMenuLerp, 0.f, 1.f);
  camera.fieldOfView = m_camFov.at(level);
  camera.offset = {m_camBodyOffsetX.at(level), m_camBodyOffsetY.at(level), m_camBodyOffsetZ.at(level)};
  camera.screen = {std::lerp(m_camAimScreenX.at(level), m_slidingMenuCamAimScreenX.at(level), share),
                   std::lerp(m_camAimScreenY.at(level), m_slidingMenuCamAimScreenY.at(level), share)};
  camera.deadZone = {m_camAimDeadZoneWidth.at(level), m_camAimDeadZoneHeight.at(level)};
  camera.softZone = {m_camAimSoftZoneWidth.at(level), m_camAimSoftZoneHeight.at(level)};
}

void CameraEvoHandler::applyToCamera() {
  if (const auto camera = object().findHere<VirtualCamera>())
    m_settings.ApplySettingsForEvoLevel(m_activeEvo, *camera, m_sliderMenu);
}

void CameraEvoHandler::UpdateCamera(float evo) {
  m_activeEvo = evo;
  applyToCamera();
  if (Binder::RoomView) Binder::RoomView->RoomCamera->UpdateFogForEvo(evo);
}

void CameraEvoHandler::UpdateCameraForSliderMenu(float share) {
  m_sliderMenu = share;
  applyToCamera();
}

void CameraEvoHandler::TransitionToEvo(float evo) { start(m_activeRoutine, animateToEvo(evo)); }

Routine<> CameraEvoHandler::animateToEvo(float evo) {
  const float from = m_activeEvo;
  for (double passed = 0; passed < m_evoTransitionDuration; passed += clock().delta) {
    const float share = float(passed) / m_evoTransitionDuration;
    UpdateCamera(std::lerp(from, evo, Easing::Apply(share, Easing::Function::SMOOTHSTEP)));
    co_await nextFrame();
  }
  UpdateCamera(evo);
}

void CameraEvoHandler::TransitionSliderMenu(bool visible, float seconds, Easing::Function ease) {
  start(m_activeSliderMenuRoutine, animateForSliderMenu(visible, seconds, ease));
}

// Moves the monster on the screen while a sliding panel opens or closes.
Routine<> CameraEvoHandler::animateForSliderMenu(bool visible, float seconds, Easing::Function ease) {
  for (double passed = 0; passed < seconds; passed += clock().delta) {
    const float share = Easing::Apply(float(passed) / seconds, ease);
    UpdateCameraForSliderMenu(visible ? share : 1 - share);
    co_await nextFrame();
  }
  UpdateCameraForSliderMenu(visible ? 1 : 0);
}
}  // namespace PlayerView
