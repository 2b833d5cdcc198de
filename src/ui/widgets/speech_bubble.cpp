#include "ui/widgets/speech_bubble.h"

#include "engine/screens/rect.h"

namespace PlayerView {
DEFINE_COMPONENT(SpeechBubble)
DEFINE_COMPONENT(Typewriter)

void SpeechBubble::Initialise(const SpeechLine& line) {
  if (m_nameText) m_nameText->text = line.Name;
  m_dialogText->text = line.Message;
  if (m_tapToContinueText) m_tapToContinueText->object().setActive(line.TapToContinue);
  if (line.CharacterSprite.empty()) return;
  if (std::exchange(m_isLeft, line.IsLeft) != line.IsLeft) {
    for (auto& part : m_mirrored) mirror(*part->rect, Axis::Across);
  }
  if (m_characterImage->ResourcesObject() != line.CharacterSprite)
    m_characterImage->SetResourceObject(line.CharacterSprite, 0.1f);
}

void SpeechBubble::CleanUp() { m_characterImage->SetResourceObject({}); }

void SpeechBubble::SetState(State ofTapHint) {
  if (m_tapToContinueText && ofTapHint != State::Idle)
    m_tapToContinueText->object().rect->alpha = ofTapHint == State::FadeIn ? 1.f : 0.f;
}

// Shows one more letter every tenth of a second. After the last letter, the text begins again.
void Typewriter::update() {
  const auto text = object().findHere<SmartText>();
  m_timer += clock().delta;
  const int count = static_cast<int>(m_timer * 10);
  if (count > text->characters())
    m_timer = 0;
  else
    text->visible = count;
}
}  // namespace PlayerView
