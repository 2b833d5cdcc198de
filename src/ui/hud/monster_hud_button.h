#pragma once
#include "engine/motion/animator.h"
#include "engine/screens/controls.h"
#include "engine/screens/image.h"
#include "engine/screens/smart_text.h"
#include "fight/characters/character_instance.h"
#include "player/characters/fighter.h"
#include "ui/hud/hp_indicator.h"

namespace PlayerView {
// The button with which the player switches to one monster of the squad. Shows that monster's portrait and
// health.
class MonsterHudButton : public Component {
 public:
  Ref<Button> m_button;
  Ref<Image> m_icon, m_cooldownOverlay;
  Ref<SmartText> m_cooldownText;
  Ref<HpIndicator> m_healthIndicator;
  float m_enabledStateSize = 256;   // size of the button while its monster is the active one
  float m_disabledStateSize = 200;  // size of the button while another monster is the active one

  bool Enabled = true;  // whether the monster fights now, or the player can switch to it
  GameLogic::Fighter Character;

  void Initialise(GameLogic::Fighter);
  void Refresh();  // call this in each frame

  FIELDS(m_button, m_icon, m_cooldownOverlay, m_cooldownText, m_healthIndicator, m_enabledStateSize,
         m_disabledStateSize)
  COMPONENT(MonsterHudButton)

 private:
  void setSize(float);
  void playState(std::string_view state);
  std::string_view m_currentState;
};
}  // namespace PlayerView
