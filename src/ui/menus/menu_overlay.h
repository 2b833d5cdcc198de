#pragma once
#include "engine/motion/tween.h"
#include "engine/screens/image.h"
#include "ui/widgets/auto_scroll.h"

namespace PlayerView {
// Darkens what lies behind a menu, in real time. Stands beside an Image, which is off while it is clear.
class MenuOverlay : public Component {
 public:
  FIELDS()
  Tween fadeToBlack(float duration, float targetAlpha, Easing::Function = Easing::Function::LINEAR);
  Tween fadeToTransparent(float duration, Easing::Function easing = Easing::Function::LINEAR) {
    return fadeToBlack(duration, 0, easing);
  }
  void setTransparent(bool);  // at once
  bool IsAnimating() const { return m_fade.running(); }

 private:
  void show(float alpha);
  Tween m_fade;
  COMPONENT(MenuOverlay)
};

// Tells others where a finger drags it.
class MenuDragHandler : public ScreenPart {
 public:
  FIELDS()
  Event<const Touch&> OnDragged;

 private:
  bool dragBegan(const Touch&) override { return true; }
  bool dragged(const Touch&) override;
  COMPONENT(MenuDragHandler)
};

// A layer of a background that lies further away, or nearer, than what is scrolled.
class MenuParallaxLayer : public Component {
 public:
  float ParallaxFactor = 0.5f;  // units for each unit that is scrolled
  WORDS(ParallaxFactor)
  FIELDS(ParallaxFactor)
  COMPONENT(MenuParallaxLayer)
};

// Moves the layers right below it with a scrolled list.
class MenuParallaxBackground : public Component {
 public:
  Ref<CustomScrollRect> ScrollRect;  // none: the one above it
  FIELDS(ScrollRect)
  void reset();  // to where the layers belong

 private:
  void enabled() override;
  void onScrollRectTranslated(float deltaY);
  COMPONENT(MenuParallaxBackground)
};
}  // namespace PlayerView
