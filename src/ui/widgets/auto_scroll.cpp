#include "ui/widgets/auto_scroll.h"

#include "engine/screens/rect.h"

namespace PlayerView {
DEFINE_COMPONENT(AutoScroll)
DEFINE_COMPONENT(CustomScrollRect)
DEFINE_COMPONENT(RawImageScroller)
DEFINE_COMPONENT(ScrollUV)
DEFINE_COMPONENT(ScrollingBubbles)
DEFINE_COMPONENT(UIColourPaletteImage)

void AutoScroll::SetScroll(float pixelsUp) {
  m_position = pixelsUp;
  if (object().children().empty()) return;
  SceneObject& contents = *object().children().front();
  const float height = sizeOf(contents).y;
  RectTransform& rect = *contents.rect;
  rect.anchorMin.y = rect.anchorMax.y = 1;
  rect.offsetMax.y = pixelsUp;
  rect.offsetMin.y = pixelsUp - height;
}

void AutoScroll::update() {
  if (object().children().empty()) return;
  const float next = m_position + m_scrollSpeed * static_cast<float>(clock().unscaledDelta);
  const float end = sizeOf(*object().children().front()).y + m_buffer;
  SetScroll(next > end || next < GetResetPosition() ? GetResetPosition() : next);
}

void CustomScrollRect::firstFrame() { scrollToShare({0.5f, 0}); }
void CustomScrollRect::update() {
  const Vector2 now = position();
  if (now == m_previous) return;
  OnScrolled((now.y - m_previous.y) * size().y);
  m_previous = now;
}

void RawImageScroller::update() {
  const auto image = object().findHere<Image>();
  image->shift = image->shift + m_scrollSpeeds * static_cast<float>(clock().delta);
}

void ScrollUV::lateUpdate() {
  uvOffset = uvOffset + uvAnimationRate * static_cast<float>(clock().delta);
  if (const auto image = object().findHere<Image>(); image && image->isEnabled()) image->shift = uvOffset;
}

void ScrollingBubbles::created() {
  m_layers = {m_image};
  for (int i = 1; i < 4; ++i) {
    SceneObject& child = m_image->object().addChild("Layer");
    fillParent(child);
    Image& layer = child.add<Image>();
    layer.sprite = m_image->sprite;
    layer.colour = m_image->colour;
    layer.palette = m_image->palette;
    layer.alpha = m_image->alpha;
    layer.fit = m_image->fit;
    layer.touchable = false;
    m_layers.push_back(layer);
  }
}

void ScrollingBubbles::update() {
  const Layer* const layers[] = {&m_scroll0, &m_scroll1, &m_scroll2, &m_scroll3};
  for (size_t i = 0; i < m_layers.size(); ++i) {
    m_layers[i]->tiles = layers[i]->tiles;
    m_layers[i]->shift = layers[i]->shift + layers[i]->speed * static_cast<float>(clock().time);
  }
}

void UIColourPaletteImage::SetTexturePalette(int index) {
  const Palette& palette = m_texturePalettes.at(size_t(index));
  setPalette(object().findHere<Image>()->palette, palette.above, palette.below);
}
}  // namespace PlayerView
