#include "ui/widgets/badge.h"

#include "engine/screens/rect.h"

namespace PlayerView {
DEFINE_COMPONENT(Badge)

namespace {
void centre(RectTransform& rect) {
  const Vector2 size = rect.offsetMax - rect.offsetMin;
  rect.anchorMin = rect.anchorMax = rect.pivot = {0.5f, 0.5f};
  rect.offsetMin = size * -0.5f;
  rect.offsetMax = size * 0.5f;
}
}  // namespace

std::array<Ref<SceneObject>, 6> Badge::marks() const {
  return {m_exclamationBadge, m_newBadge, m_tickBadge, m_countBadge, m_customBadge, m_newUproarBadge};
}

void Badge::created() {
  const auto all = marks();
  for (size_t i = 0; i < all.size(); ++i) {
    if (all[i]) m_topRight[i] = *all[i]->rect;
  }
}

void Badge::SetBadge(BadgeTypes type, int count, const std::string& text) {
  const auto all = marks();
  for (size_t i = 0; i < all.size(); ++i) {
    if (all[i]) all[i]->setActive(type == BadgeTypes(i + 1));
  }
  if (type == BadgeTypes::Count && m_countBadgeText)
    m_countBadgeText->text = count < 10 ? std::to_string(count) : "9+";
  if (type == BadgeTypes::Custom && m_customBadgeText) m_customBadgeText->text = text;
}

void Badge::SetBadgeAlignment(BadgeAlignment alignment) {
  const auto all = marks();
  const bool left = alignment == BadgeAlignment::TopLeft || alignment == BadgeAlignment::BottomLeft,
             low = alignment == BadgeAlignment::BottomRight || alignment == BadgeAlignment::BottomLeft;
  for (size_t i = 0; i < all.size(); ++i) {
    if (!all[i]) continue;
    RectTransform& rect = *all[i]->rect = m_topRight[i];
    if (alignment == BadgeAlignment::Centered) centre(rect);
    if (left) mirror(rect, Axis::Across);
    if (low) mirror(rect, Axis::Up);
  }
}
}  // namespace PlayerView
