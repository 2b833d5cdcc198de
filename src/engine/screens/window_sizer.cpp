#include "engine/screens/window_sizer.h"

#include <algorithm>

#include "engine/device/screen.h"
#include "engine/screens/canvas.h"
#include "engine/screens/rect.h"

DEFINE_COMPONENT(WindowSizer)

void WindowSizer::arrange(Axis) {
  const Vector2 whole{static_cast<float>(screen().width), static_cast<float>(screen().height)};
  const Rect& safe = screen().safeArea;
  RectTransform& rect = *object().rect;
  rect.anchorMin = {safe.x / whole.x, safe.y / whole.y};
  rect.anchorMax = {(safe.x + safe.width) / whole.x, (safe.y + safe.height) / whole.y};
  rect.pivot = {0.5f, 0.5f};
  // Between these two shapes of screen (width divided by height), the scale falls from 1 to `slim`.
  constexpr float widest = designSize.x / designSize.y, slimmest = designSize.x / 2553;
  const float share = std::clamp((widest - whole.x / whole.y) / (widest - slimmest), 0.0f, 1.0f);
  const float scale = std::lerp(1.0f, slim, share);
  // Enlarge the object's rectangle by as much as its scale shrinks it, so that the object fills the safe area
  // exactly.
  const Vector2 room = (rect.anchorMax - rect.anchorMin) * sizeOf(*object().parent());
  rect.offsetMax = room * (1 / scale - 1) / 2;
  rect.offsetMin = rect.offsetMax * -1;
  if (object().local().scale.x != scale) object().setLocalScale({scale, scale, 1});
  HaveSafeArea = rect.anchorMin != Vector2{} || rect.anchorMax != Vector2{1, 1};
}
