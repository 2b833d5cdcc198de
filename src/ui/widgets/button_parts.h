#pragma once
#include <string>
#include <vector>

#include "engine/motion/tween.h"
#include "engine/screens/image.h"
#include "engine/screens/text.h"

// What a SuperButton is put together from: a plate for each of its states, and the words upon it.
namespace PlayerView {
ENUM(Press, Normal, Pressed, Highlighted)

// A plate. The next one fades in above it.
class SuperButtonState : public Component {
 public:
  float m_fadeDuration = 0.25f;
  bool m_needText = true;  // no: it says all by itself
  Ref<SceneObject> m_normal, m_pressed;
  FIELDS(m_fadeDuration, m_needText, m_normal, m_pressed)

  void Show(bool animate);
  void UpdateState(Press);

 private:
  void disabled() override { m_tweener.complete(); }
  Tween m_tweener;
  COMPONENT(SuperButtonState)
};

// Colours the text or image of its object while the button is pressed.
class SuperButtonGraphicElement : public Component {
 public:
  Colour m_normalColour, m_pressedColour, m_highlightColour;
  FIELDS(m_normalColour, m_pressedColour, m_highlightColour)

  void UpdateState(Press);

 private:
  void disabled() override { m_colourTween.complete(); }
  Colour colour() const;
  void setColour(Colour);
  Tween m_colourTween;
  COMPONENT(SuperButtonGraphicElement)
};

// Further words and pictures of a button. Those for which its look has no place are not shown.
struct ComplexContent {
  std::vector<std::string> Texts;
  std::vector<Sprite> Sprites;
};

// The words on a button, in the look of its state.
class SuperButtonTextContainer : public Component {
 public:
  Ref<Text> m_textElement;
  std::vector<Ref<Text>> m_secondaryTexts;
  std::vector<Ref<Image>> m_imageElements;
  FIELDS(m_textElement, m_secondaryTexts, m_imageElements)

  void Show(bool animate, float fadeDuration);
  void Hide(bool animate, float fadeDuration);
  void UpdateState(Press);
  void UpdateContent(const std::string& label, const ComplexContent&);

 private:
  void enabled() override;
  void disabled() override { m_tweener.complete(); }
  Tween m_tweener;
  bool m_isShown = true;
  COMPONENT(SuperButtonTextContainer)
};
}  // namespace PlayerView
