#include "ui/widgets/auto_scroll.h"

#include "engine/screens/image.h"
#include "engine/screens/rect.h"

namespace PlayerView {
DEFINE_COMPONENT(AutoScroll)
DEFINE_COMPONENT(CustomScrollRect)
DEFINE_COMPONENT(RawImageScroller)

void AutoScroll::SetScroll(float y) {
  m_position = y;
  if (object().children().empty()) return;
  SceneObject& contents = *object().children().front();
  const float height = sizeOf(contents).y;
  RectTransform& rect = *contents.rect;
  rect.anchorMin.y = rect.anchorMax.y = 1;
  rect.offsetMax.y = y;
  rect.offsetMin.y = y - height;
}

void AutoScroll::update() {
  if (object().children().empty()) return;
  const float next = m_position + m_scrollSpeed * static_cast<float>(clock().unscaledDelta);
  const float end = sizeOf(*object().children().front()).y + m_buffer;
  SetScroll(next > end || next < GetResetPosition() ? GetResetPosition() : next);
}

void CustomScrollRect::firstFrame() {
  setPosition({0.5f, 0});
  m_previous = position().y;
}
void CustomScrollRect::update() {
  const float now = position().y;
  if (now == m_previous) return;
  OnScrolled((now - m_previous) * size().y);
  m_previous = now;
}

void RawImageScroller::update() {
  const auto image = object().find<Image>();
  image->shift = image->shift + m_scrollSpeeds * static_cast<float>(clock().delta);
}
}  // namespace PlayerView
