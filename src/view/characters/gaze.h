#pragma once
#include "engine/picture/cameras/camera.h"
#include "view/characters/character_view.h"

namespace PlayerView {
// Turns the eyes of a character. They look at its target, otherwise at the player. Whatever they look at, the
// player sees the pupils: without them, the character would seem to be blind. It also turns the heads of both
// sides in boss fights, and that of the squad's leader in the street, so that the player sees their faces.
class Gaze : public Component {
 public:
  static constexpr UpdateOrder updateOrder = UpdateOrder::Marks;

 private:
  void turnHead(const Camera&);
  void firstFrame() override;
  void lateUpdate() override;

  Ref<CharacterView> m_view;
  Ref<Model> m_model;
  // How far the eyes are turned, and how far they will be turned, in degrees: x to the character's left, y
  // up.
  Vector2 m_turned, m_goal;
  float m_headTurned = 0;  // how far the head is turned on the neck, in degrees to the character's left
};
}  // namespace PlayerView
