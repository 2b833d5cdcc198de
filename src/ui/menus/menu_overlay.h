#pragma once
#include "engine/motion/tween.h"
#include "engine/screens/image.h"
#include "ui/widgets/auto_scroll.h"

namespace PlayerView {
// Darkens what is behind a menu, also while the game is paused. Needs an Image on the same object.
class MenuOverlay : public Component {
 public:
  FIELDS()
  Tween fadeToBlack(float duration, float targetAlpha, Easing::Function = Easing::Function::LINEAR);
  Tween fadeToTransparent(float duration, Easing::Function easing = Easing::Function::LINEAR) {
    return fadeToBlack(duration, 0, easing);
  }
  void setTransparent(bool);  // true: transparent; false: black. Changes at once, without a fade
  bool IsAnimating() const { return m_fade.running(); }

 private:
  void show(float alpha);
  Tween m_fade;
  COMPONENT(MenuOverlay)
};

// Raises OnDragged while a finger drags this object. Nothing in the game uses it yet.
class MenuDragHandler : public ScreenPart {
 public:
  FIELDS()
  Event<const Touch&> OnDragged;

 private:
  bool dragBegan(const Touch&) override { return true; }
  bool dragged(const Touch&) override;
  COMPONENT(MenuDragHandler)
};

// A layer that MenuParallaxBackground moves at its own speed. Nothing in the game uses it yet.
class MenuParallaxLayer : public Component {
 public:
  float ParallaxFactor = 0.5f;  // 0.5: the layer moves half as far as the list
  WORDS(ParallaxFactor)
  FIELDS(ParallaxFactor)
  COMPONENT(MenuParallaxLayer)
};

// Moves its MenuParallaxLayer children when a list is scrolled. Nothing in the game uses it yet.
class MenuParallaxBackground : public Component {
 public:
  // The list whose scrolling moves the background. None: the list that contains this object.
  Ref<CustomScrollRect> ScrollRect;
  FIELDS(ScrollRect)
  void reset();  // moves all MenuParallaxLayer children back to their positions before scrolling

 private:
  void enabled() override;
  void onScrollRectTranslated(float deltaY);
  COMPONENT(MenuParallaxBackground)
};
}  // namespace PlayerView
