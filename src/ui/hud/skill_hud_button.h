#pragma once
#include "engine/screens/controls.h"
#include "engine/screens/image.h"
#include "engine/screens/text.h"
#include "logic/characters/fighter.h"

namespace PlayerView {
// A skill of the monster that fights. A tap uses it; one of several uses says how many are left.
class SkillHudButton : public Component {
 public:
  int slot = 0;
  Ref<Button> m_button;
  Ref<Image> m_plate, m_icon, m_wait;
  Ref<Text> m_seconds;

  WORDS(slot)
  FIELDS(slot, m_button, m_plate, m_icon, m_wait, m_seconds)
  COMPONENT(SkillHudButton)

 private:
  void enabled() override;
  void update() override;
  void use();

  GameLogic::Fighter m_shown;
  Subscription m_click;
};
}  // namespace PlayerView
