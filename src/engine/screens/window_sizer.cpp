#include "engine/screens/window_sizer.h"

#include "engine/device/screen.h"

void WindowSizer::arrange(Axis) {
  const Vector2 whole{static_cast<float>(screen().width), static_cast<float>(screen().height)};
  const Rect& safe = screen().safeArea;
  RectTransform& rect = *object().rect;
  rect.anchorMin = {safe.x / whole.x, safe.y / whole.y};
  rect.anchorMax = {(safe.x + safe.width) / whole.x, (safe.y + safe.height) / whole.y};
  rect.offsetMin = rect.offsetMax = {};
  rect.pivot = {0.5f, 0.5f};
  HaveSafeArea = rect.anchorMin != Vector2{} || rect.anchorMax != Vector2{1, 1};
}
