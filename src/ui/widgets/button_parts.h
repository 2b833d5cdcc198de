#pragma once
#include <string>
#include <vector>

#include "engine/motion/tween.h"
#include "engine/screens/image.h"
#include "engine/screens/smart_text.h"

// Parts of a SuperButton: its backgrounds, texts and images.
namespace PlayerView {
ENUM(Press, Normal, Pressed, Highlighted)

// The background of a button in one of its states. A new background fades in above the old one.
class SuperButtonState : public Component {
 public:
  float m_fadeDuration = 0.25f;
  bool m_needText = true;  // false: hides the button's texts and images while this background is shown
  Ref<SceneObject> m_normal, m_pressed;
  FIELDS(m_fadeDuration, m_needText, m_normal, m_pressed)

  void Show(bool animate);
  void UpdateState(Press);

 private:
  void disabled() override { m_tweener.complete(); }
  Tween m_tweener;
  COMPONENT(SuperButtonState)
};

// Changes the colour of the text or image on its object while the button is pressed.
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

// Additional texts and images of a button. Only those that have a place in its template are shown.
struct ComplexContent {
  std::vector<std::string> Texts;
  std::vector<Sprite> Sprites;
};

// The texts and images on a button, in the colours of its state.
class SuperButtonTextContainer : public Component {
 public:
  Ref<SmartText> m_textElement;
  std::vector<Ref<SmartText>> m_secondaryTexts;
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
