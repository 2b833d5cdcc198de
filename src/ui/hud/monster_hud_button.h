#pragma once
#include "engine/motion/animator.h"
#include "engine/screens/controls.h"
#include "engine/screens/image.h"
#include "engine/screens/text.h"
#include "logic/characters/character_instance.h"
#include "logic/characters/fighter.h"
#include "ui/hud/hp_indicator.h"

namespace PlayerView {
// The portrait of one monster of the squad. A tap calls it into the fight, unless it has fallen or must rest.
class MonsterHudButton : public Component {
 public:
  Ref<Button> m_button;
  Ref<Image> m_icon, m_cooldownOverlay;
  Ref<Text> m_cooldownText;
  Ref<HpIndicator> m_healthIndicator;
  float m_enabledStateSize = 212, m_disabledStateSize = 176;  // of the monster that fights, and of the others

  bool Enabled = true;  // can be called now
  GameLogic::Fighter Character;

  void Initialise(GameLogic::Fighter);
  void Refresh();  // each frame

  FIELDS(m_button, m_icon, m_cooldownOverlay, m_cooldownText, m_healthIndicator, m_enabledStateSize,
         m_disabledStateSize)
  COMPONENT(MonsterHudButton)

 private:
  void setSize(float);
  void playState(std::string_view state);
  std::string_view m_currentState;
  float m_wholeRest = 0;  // seconds for which it must rest this time
};
}  // namespace PlayerView
