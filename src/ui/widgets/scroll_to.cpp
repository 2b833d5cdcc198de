#include "ui/widgets/scroll_to.h"

#include <algorithm>

#include "engine/screens/rect.h"

namespace PlayerView {
DEFINE_COMPONENT(ScrollRectScrollTo)
DEFINE_COMPONENT(ScrollRectCenterer)
DEFINE_COMPONENT(Hitbox)

namespace {
// Returns the distance from the upper edge of the scrolled content to the centre of one of its objects.
float distanceFromTop(const SceneObject& target, SceneObject& content) {
  const Rect whole = localRectOf(content);
  const float middle = localRectOf(target).centre().y * target.local().scale.y;
  return whole.y + whole.height - (target.local().position.y + middle);
}
}  // namespace

float ScrollToTransformCenter(float centreFromTop, float totalContentHeight, float viewRectHeight) {
  const float range = totalContentHeight - viewRectHeight;
  if (range <= 0) return 1;
  return 1 - std::clamp((centreFromTop - viewRectHeight / 2) / range, 0.f, 1.f);
}

float ScrollToNormalisedAtTop(int rowFromEnd, int rows, float totalContentHeight, float viewRectHeight) {
  const float range = totalContentHeight - viewRectHeight;
  if (range <= 0) return 1;
  const float top = totalContentHeight / float(std::max(1, rows)) * float(rowFromEnd);
  return std::clamp((top - viewRectHeight) / range, 0.f, 1.f);
}

void ScrollRectScrollTo::ScrollToTransform(const SceneObject& target) {
  const auto list = object().findHere<ScrollRect>();
  const float share = ScrollToTransformCenter(distanceFromTop(target, *list->content()),
                                              sizeOf(*list->content()).y, sizeOf(object()).y);
  list->glideTo({list->offset().x, (1 - share) * list->maxOffset().y});
}

void ScrollRectScrollTo::ScrollToNormalised(int rowFromEnd, int rows) {
  const auto list = object().findHere<ScrollRect>();
  const float whole = sizeOf(*list->content()).y, view = sizeOf(object()).y;
  const float share = ScrollToNormalisedAtTop(rowFromEnd, rows, whole, view);
  list->glideTo(list->vertical ? Vector2{list->offset().x, (1 - share) * list->maxOffset().y}
                               : Vector2{share * list->maxOffset().x, list->offset().y});
}

void ScrollRectCenterer::lateUpdate() {
  const auto list = object().findHere<ScrollRect>();
  if (!TargetRectTm || TargetRectTm->parent() != list->content() || list->isMoving()) return;
  const float middle = distanceFromTop(*TargetRectTm, *list->content()), half = sizeOf(*TargetRectTm).y / 2;
  const float view = sizeOf(object()).y, from = list->offset().y;
  const float wanted = std::clamp(from, std::min(middle + half - view, middle - half), middle - half);
  if (std::abs(wanted - from) > 1) list->glideTo({list->offset().x, wanted});
}

void Hitbox::created() {
  sprite.clear();
  alpha = 0;
  RectTransform& rect = *object().rect;
  rect.anchorMin = {};
  rect.anchorMax = {1, 1};
}
}  // namespace PlayerView
