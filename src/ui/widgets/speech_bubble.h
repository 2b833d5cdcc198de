#pragma once
#include "engine/screens/text.h"
#include "ui/widgets/resource_image.h"

namespace PlayerView {
// What somebody says to the player.
struct SpeechLine {
  std::string Name, Message;
  Sprite CharacterSprite;  // none: whoever was seen last goes on
  bool IsLeft = true;
  bool TapToContinue = true;
};

// Shows who speaks, and what he says. The places of a speaker on the right are the mirror image of those on
// the left.
class SpeechBubble : public Component {
 public:
  ENUM_MEMBER(State, Off, FadeIn, Idle)
  Ref<Text> m_dialogText;
  Ref<Text> m_nameText, m_tapToContinueText;  // a small bubble has neither
  Ref<ResourceImageHandler> m_characterImage;
  std::vector<Ref<SceneObject>> m_mirrored;
  FIELDS(m_nameText, m_dialogText, m_tapToContinueText, m_characterImage, m_mirrored)

  void Initialise(const SpeechLine&);
  void CleanUp();
  void SetState(State);  // of the words that ask for a tap

 private:
  bool m_isLeft = true;
  COMPONENT(SpeechBubble)
};

// Writes the text of its object, ten letters in a second, over and over.
class Typewriter : public Component {
 public:
  FIELDS()

 private:
  void update() override;
  double m_timer = 0;
  COMPONENT(Typewriter)
};
}  // namespace PlayerView
