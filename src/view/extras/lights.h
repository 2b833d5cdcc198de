#pragma once
#include "engine/picture/world_sprite.h"

// Soft spots of light, for example below pets and around lanterns.
namespace PlayerView {
// A spot of light on the ground below a character.
class DropLight : public Component {
 public:
  static constexpr UpdateOrder updateOrder = UpdateOrder::Effects;
  static constexpr float free = -1e30f;

  Colour colour{1, 144 / 255.f, 0, 1};
  // Whether the light keeps its own colour or intensity, not those of the DungeonDeco that contains it.
  bool LockColor = false, LockIntensity = false;
  float LightIntensity = 1, LightRange = 2;
  // A fixed height in the world, at which the light stays while the character jumps. `free`: the light rises
  // and falls with the character.
  float LockedWorldPosY = free;
  bool OverrideLowEndDeviceRestriction = false;

  void setVisible(bool);

  FIELDS(colour, LockColor, LockIntensity, LightIntensity, LightRange, LockedWorldPosY,
         OverrideLowEndDeviceRestriction)
  CALLS(setVisible)
  COMPONENT(DropLight)

 private:
  void created() override;
  void lateUpdate() override;
  Ref<WorldSprite> m_sprite;
};

// A flickering spot of light around a lamp or fire. It is a flat image that always faces the camera.
class DungeonLight : public Component {
 public:
  static constexpr UpdateOrder updateOrder = UpdateOrder::Effects;
  float LightRange = 2;
  Colour colour{1, 144 / 255.f, 0, 1};
  bool LockColor = false, LockIntensity = false;
  float LightIntensity = 1;
  float FlickerFrequency = 2, FlickerAmplitude = 0.3f;

  void setVisible(bool);

  FIELDS(LightRange, colour, LockColor, LockIntensity, LightIntensity, FlickerFrequency, FlickerAmplitude)
  CALLS(setVisible)
  COMPONENT(DungeonLight)

 private:
  void created() override;
  void lateUpdate() override;
  Ref<WorldSprite> m_sprite;
  float m_randFlickerOffset = 0;
};
}  // namespace PlayerView
