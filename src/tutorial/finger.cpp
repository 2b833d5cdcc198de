#include "tutorial/finger.h"

#include <cmath>

#include "engine/device/screen.h"
#include "engine/screens/canvas.h"
#include "engine/screens/rect.h"
#include "ui/menus/menu.h"
#include "ui/menus/menu_system.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(TutorialFingerCanvas)

void TutorialFingerCanvas::Enable(bool isEnabled, Tutorial::ShapeType shape,
                                  Tutorial::FingerDirection direction) {
  object().setActive(isEnabled);
  SetShape(shape);
  m_comesFromAbove = direction == Tutorial::FingerDirection::Up;
}

void TutorialFingerCanvas::SetShape(Tutorial::ShapeType shape) {
  using enum Tutorial::ShapeType;
  m_isSquare = shape == Square;
  m_pulseImage->sprite = shape == Square ? m_square : shape == Hex ? m_hex : m_circle;
}

// Makes the object cover this part of the screen. `share` is in fractions of the screen's size.
void TutorialFingerCanvas::coverPartOfScreen(SceneObject& veil, Rect share) {
  RectTransform& rect = *veil.rect;
  rect.anchorMin = {share.x, share.y};
  rect.anchorMax = rect.anchorMin + Vector2{share.width, share.height};
  rect.offsetMin = rect.offsetMax = {};
}

// Places four dark areas around the rectangle `hole`.
void TutorialFingerCanvas::placeShadeAround(Rect hole) {
  const auto menus = Binder::System<MenuSystem>;
  const bool isExplained = menus && menus->topmostActiveMenuType() == data::MenuType::SpeechBubble;
  m_shade->order =
      (isExplained ? menus->topmostActiveMenu()->object() : object()).findHere<Canvas>()->order - 1;
  // Round to whole pixels: otherwise a bright line would be seen between two of the dark areas.
  const auto whole = [](float share, int pixels) {
    return std::round(share * float(pixels)) / float(pixels);
  };
  const float left = whole(hole.x, screen().width), right = whole(hole.x + hole.width, screen().width);
  const float low = whole(hole.y, screen().height), high = whole(hole.y + hole.height, screen().height);
  coverPartOfScreen(*m_hole, {left, low, right - left, high - low});
  coverPartOfScreen(*m_veil[0], {0, high, 1, 1 - high});
  coverPartOfScreen(*m_veil[1], {0, 0, 1, low});
  coverPartOfScreen(*m_veil[2], {0, low, left, high - low});
  coverPartOfScreen(*m_veil[3], {right, low, 1 - right, high - low});
}

// Places the hand below the target, or above it if the lesson says so or there is no space below.
void TutorialFingerCanvas::pointAt(Vector2 target, Vector2 targetSize, Vector2 screenEdge) {
  constexpr float reach = 200, wide = 600;
  const bool above = m_comesFromAbove || target.y - reach < -screenEdge.y;
  // Point at the left end of a wide button, so that the hand does not cover the button's text.
  if (above && targetSize.x > wide)
    target.x = std::max(target.x - targetSize.x / 2 + 60, reach - screenEdge.x);
  // Mirror the hand at the edge of the screen, so that all of it is seen.
  const bool isMirrored = above ? target.x - reach < -screenEdge.x : target.x + reach > screenEdge.x;
  setAnchoredPosition(*m_finger, target);
  m_finger->setLocalRotation(Quaternion::around({0, 0, 1}, above ? 180.f : 0.f));
  m_finger->setLocalScale({isMirrored ? -1.f : 1.f, 1, 1});
}

void TutorialFingerCanvas::Position(SceneObject& target) {
  constexpr float margin = 24;
  m_target = target;
  // The finger's canvas has no size before its first layout. In that case, compute the layout now: the code
  // below needs the size.
  const bool isNew = sizeOf(object()).x <= 0;
  if (isNew) layOutCanvasNow(object());
  const Vector2 area = sizeOf(object());
  Rect place = rectInViewport(target);
  Vector2 size = Vector2{place.width * area.x, place.height * area.y} + Vector2{margin, margin};
  if (!m_isSquare) size = {std::max(size.x, size.y), std::max(size.x, size.y)};
  const Vector2 middle = place.centre(), share{size.x / area.x, size.y / area.y};
  placeShadeAround({middle.x - share.x / 2, middle.y - share.y / 2, share.x, share.y});
  const Vector2 at = (middle - Vector2{0.5f, 0.5f}) * area;
  pointAt(at, size, area / 2);
  frame(at, size, area / 2);
  if (isNew) layOutCanvasNow(object());
}

// Places the pulsing shape around the target.
void TutorialFingerCanvas::frame(Vector2 target, Vector2 targetSize, Vector2 screenEdge) {
  constexpr float rim = 14;
  Vector2 low = target - targetSize / 2, high = target + targetSize / 2;
  // Keep a rectangular frame inside the screen, so that all four of its sides are seen.
  if (m_isSquare) {
    low = {std::max(low.x, rim - screenEdge.x), std::max(low.y, rim - screenEdge.y)};
    high = {std::min(high.x, screenEdge.x - rim), std::min(high.y, screenEdge.y - rim)};
  }
  setAnchoredPosition(m_pulseImage->object(), (low + high) / 2);
  setSize(m_pulseImage->object(), high - low);
}
}  // namespace PlayerView
