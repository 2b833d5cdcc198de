#pragma once
#include "engine/scene/component.h"
#include "engine/screens/canvas.h"
#include "engine/screens/image.h"

namespace Tutorial {
ENUM(FingerDirection, Down, Up)
ENUM(ShapeType, Circle, Hex, Square)
}  // namespace Tutorial

namespace PlayerView {
// Shows a hand and a pulsing shape at what the player should tap, and darkens the rest of the screen.
class TutorialFingerCanvas : public Component {
 public:
  Ref<SceneObject> m_finger;
  Ref<Image> m_pulseImage;
  Sprite m_hex, m_circle, m_square;
  Ref<Canvas> m_shade;
  Ref<SceneObject> m_hole;
  std::vector<Ref<SceneObject>> m_veil;  // the dark areas above, below, left and right of the target
  FIELDS(m_finger, m_pulseImage, m_hex, m_circle, m_square, m_shade, m_hole, m_veil)

  void Enable(bool isEnabled, Tutorial::ShapeType = {}, Tutorial::FingerDirection = {});
  void Position(SceneObject& target);
  Ref<SceneObject> Target() const { return object().isSwitchedOn() ? m_target : Ref<SceneObject>(); }
  void SetShape(Tutorial::ShapeType);

 private:
  void created() override { object().setActive(false); }
  static void coverPartOfScreen(SceneObject& veil, Rect share);
  void placeShadeAround(Rect hole);
  void pointAt(Vector2 target, Vector2 targetSize, Vector2 screenEdge);
  void frame(Vector2 target, Vector2 targetSize, Vector2 screenEdge);
  Ref<SceneObject> m_target;
  bool m_isSquare = false, m_comesFromAbove = false;
  COMPONENT(TutorialFingerCanvas)
};
}  // namespace PlayerView
