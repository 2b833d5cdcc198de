#include "ui/menus/menu_overlay.h"

namespace PlayerView {
DEFINE_COMPONENT(MenuOverlay)
DEFINE_COMPONENT(MenuDragHandler)
DEFINE_COMPONENT(MenuParallaxLayer)
DEFINE_COMPONENT(MenuParallaxBackground)

void MenuOverlay::show(float alpha) {
  const auto image = object().findHere<Image>();
  image->alpha = alpha;
  image->setEnabled(alpha > 0);
}

// Fades the black layer behind the menu to the opacity `targetAlpha`; 0 is invisible.
Tween MenuOverlay::fadeToBlack(float duration, float targetAlpha, Easing::Function easing) {
  if (duration <= 0) {
    show(targetAlpha);
    return m_fade = {};
  }
  const Ref<MenuOverlay> self = this;
  const auto set = [self](float alpha) {
    if (self) self->show(alpha);
  };
  const float from = object().findHere<Image>()->alpha;
  return m_fade = Sequence()
                      .then(tweenTo(
                          targetAlpha, duration, [from] { return from; }, set, easing))
                      .start(object());
}

void MenuOverlay::setTransparent(bool transparent) {
  m_fade.kill();
  show(transparent ? 0.f : 1.f);
}

bool MenuDragHandler::dragged(const Touch& touch) {
  OnDragged(touch);
  return true;
}

void MenuParallaxBackground::enabled() {
  if (!ScrollRect) ScrollRect = object().findHereOrAbove<CustomScrollRect>();
  if (ScrollRect) on(ScrollRect->OnScrolled, &MenuParallaxBackground::onScrollRectTranslated);
}

void MenuParallaxBackground::onScrollRectTranslated(float deltaY) {
  for (const auto& child : object().children()) {
    if (const auto layer = child->findHere<MenuParallaxLayer>())
      child->rect->aside.y += layer->ParallaxFactor * deltaY;
  }
}

void MenuParallaxBackground::reset() {
  for (const auto& child : object().children()) {
    if (child->findHere<MenuParallaxLayer>()) child->rect->aside = {};
  }
}
}  // namespace PlayerView
