#include "ui/widgets/button_parts.h"

#include "engine/screens/mesh_effects.h"

namespace PlayerView {
DEFINE_COMPONENT(SuperButtonState)
DEFINE_COMPONENT(SuperButtonGraphicElement)
DEFINE_COMPONENT(SuperButtonTextContainer)

void SuperButtonState::Show(bool animate) {
  m_tweener.kill();
  object().rect->alpha = animate ? 0.f : 1.f;
  if (animate) m_tweener = Sequence().then(fadeTo(object(), 1, m_fadeDuration)).start(object());
}

void SuperButtonState::UpdateState(Press state) {
  m_normal->setActive(state != Press::Pressed);
  m_pressed->setActive(state == Press::Pressed);
}

Colour SuperButtonGraphicElement::colour() const {
  if (const auto text = object().findHere<SmartText>()) return text->colour.value_or(m_normalColour);
  return object().findHere<Image>()->colour;
}
void SuperButtonGraphicElement::setColour(Colour colour) {
  if (const auto text = object().findHere<SmartText>())
    text->colour = colour;
  else
    object().findHere<Image>()->colour = colour;
}

void SuperButtonGraphicElement::UpdateState(Press state) {
  const Colour to = state == Press::Highlighted ? m_highlightColour
                    : state == Press::Pressed   ? m_pressedColour
                                                : m_normalColour;
  if (const auto shadow = object().findHere<Shadow>()) shadow->setEnabled(state == Press::Normal);
  m_colourTween.complete();
  if (colour() == to) return;
  if (!object().active()) return setColour(to);
  const Ref<SuperButtonGraphicElement> self = this;
  m_colourTween = Sequence()
                      .then(tweenTo(
                          to, 0.1, [self] { return self->colour(); },
                          [self](Colour c) {
                            if (self) self->setColour(c);
                          }))
                      .start(object());
}

// Makes the container opaque again: when it was last used, Hide() may have faded it out.
void SuperButtonTextContainer::enabled() {
  m_isShown = true;
  object().rect->alpha = 1;
}

void SuperButtonTextContainer::Show(bool animate, float fadeDuration) {
  if (std::exchange(m_isShown, true)) return;
  object().setActive(true);
  m_tweener.complete();
  object().rect->alpha = animate ? 0.f : 1.f;
  if (animate) m_tweener = Sequence().then(fadeTo(object(), 1, fadeDuration)).start(object());
}

void SuperButtonTextContainer::Hide(bool animate, float fadeDuration) {
  if (!std::exchange(m_isShown, false)) return;
  m_tweener.complete();
  if (!animate) return object().setActive(false);
  m_tweener = Sequence().then(fadeTo(object(), 0, fadeDuration)).hide(object()).start(object());
}

void SuperButtonTextContainer::UpdateState(Press state) {
  for (auto& element : object().findAllWithin<SuperButtonGraphicElement>()) element->UpdateState(state);
}

void SuperButtonTextContainer::UpdateContent(const std::string& label, const ComplexContent& more) {
  m_textElement->text = label;
  for (size_t i = 0; i < m_secondaryTexts.size(); ++i) {
    m_secondaryTexts[i]->text = i < more.Texts.size() ? more.Texts[i] : "";
    m_secondaryTexts[i]->object().setActive(!m_secondaryTexts[i]->text.empty());
  }
  for (size_t i = 0; i < std::min(m_imageElements.size(), more.Sprites.size()); ++i) {
    m_imageElements[i]->sprite = more.Sprites[i];
    m_imageElements[i]->setEnabled(!more.Sprites[i].empty());
  }
}
}  // namespace PlayerView
