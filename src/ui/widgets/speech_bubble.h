#pragma once
#include "engine/screens/smart_text.h"
#include "ui/widgets/resource_image.h"

namespace PlayerView {
// What a character says to the player.
struct SpeechLine {
  std::string Name, Message;
  Sprite CharacterSprite;  // none: keep the last speaker's picture
  bool IsLeft = true;
  bool TapToContinue = true;
};

// Shows a speaker's picture, name and text. For a speaker on the right, the objects in `m_mirrored` are
// mirrored.
class SpeechBubble : public Component {
 public:
  ENUM_MEMBER(State, Off, FadeIn, Idle)
  Ref<SmartText> m_dialogText;
  Ref<SmartText> m_nameText, m_tapToContinueText;  // the small bubble has no `m_tapToContinueText`
  Ref<ResourceImageHandler> m_characterImage;
  std::vector<Ref<SceneObject>> m_mirrored;
  FIELDS(m_nameText, m_dialogText, m_tapToContinueText, m_characterImage, m_mirrored)

  void Initialise(const SpeechLine&);
  void CleanUp();
  void SetState(State ofTapHint);  // shows or hides the hint that a tap leads to the next line

 private:
  bool m_isLeft = true;
  COMPONENT(SpeechBubble)
};

// Shows the text on its object letter by letter, again and again. Nothing in the game uses it yet.
class Typewriter : public Component {
 public:
  FIELDS()

 private:
  void update() override;
  double m_timer = 0;
  COMPONENT(Typewriter)
};
}  // namespace PlayerView
