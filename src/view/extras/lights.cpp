#include "view/extras/lights.h"

#include <cmath>

#include "data/config/app.h"
#include "engine/scene/scene.h"
#include "engine/system/random.h"
#include "fight/rooms/decorations.h"

namespace PlayerView {
DEFINE_COMPONENT(DropLight)
DEFINE_COMPONENT(DungeonLight)

namespace {
WorldSprite& prepareGlowSprite(SceneObject& object) {
  const auto own = object.findHere<WorldSprite>();
  WorldSprite& spot = own ? *own : object.add<WorldSprite>();
  spot.adds = true;
  spot.setEnabled(false);
  return spot;
}

Colour shining(Colour colour, float intensity) {
  return {colour.r * intensity, colour.g * intensity, colour.b * intensity, colour.a * intensity};
}

// Gives the light the colour (unless `LockColor` is true) and the intensity (unless `LockIntensity` is true)
// of the decoration that contains it.
template <class Light>
void matchLightToDecoration(Light& light) {
  const auto deco = light.object().template findHereOrAbove<GameLogic::DungeonDeco>();
  if (!deco) return;
  if (!light.LockColor) light.colour = deco->getActiveColor();
  if (light.LockIntensity) return;
  light.LightIntensity = deco->getActiveIntensity();
  light.setVisible(light.LightIntensity > 0);
}

// Returns a value between -0.5 and 0.5 that changes smoothly and irregularly.
float flickerOffset(float time) {
  return (std::sin(time * 5.1f) + std::sin(time * 8.3f + 1) + std::sin(time * 13.7f + 2)) / 6;
}
}  // namespace

void DropLight::created() {
  m_sprite = prepareGlowSprite(object());
  m_sprite->lies = true;
}

void DropLight::setVisible(bool visible) {
  const bool canAfford =
      OverrideLowEndDeviceRestriction || App::ConfigDevice::DeviceQuality() > App::DeviceQualityType::Med;
  m_sprite->setEnabled(visible && canAfford);
}

void DropLight::lateUpdate() {
  matchLightToDecoration(*this);
  if (!m_sprite->isEnabled()) return;
  m_sprite->size = {LightRange, LightRange};
  m_sprite->colour = shining(colour, LightIntensity);
  const Vector3 place = object().position();
  if (LockedWorldPosY > free) object().setPosition({place.x, LockedWorldPosY, place.z});
}

void DungeonLight::created() {
  m_sprite = prepareGlowSprite(object());
  m_sprite->faces = true;
  m_randFlickerOffset = cosmeticRandom().between(0, 100);
}

void DungeonLight::setVisible(bool visible) {
  m_sprite->setEnabled(visible && App::ConfigDevice::DeviceQuality() > App::DeviceQualityType::Low);
}

void DungeonLight::lateUpdate() {
  matchLightToDecoration(*this);
  if (!m_sprite->isEnabled()) return;
  const float time = float(clock().time) * FlickerFrequency + m_randFlickerOffset;
  const float size = LightRange + flickerOffset(time) * FlickerAmplitude;
  m_sprite->size = {size, size};
  m_sprite->colour = shining(colour, LightIntensity);
}
}  // namespace PlayerView
