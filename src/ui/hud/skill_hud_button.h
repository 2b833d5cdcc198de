#pragma once
#include "engine/motion/animator.h"
#include "engine/screens/controls.h"
#include "engine/screens/image.h"
#include "engine/screens/smart_text.h"
#include "player/characters/fighter.h"

namespace GameLogic {
class Skill;
}

namespace PlayerView {
// What the button of a skill shows.
struct SkillLook {
  ENUM_MEMBER(State, Locked, Disabled, Cooldown, Ready, Multiuse)
  State state{};
  float cooldown = 0;  // share of the cooldown that is left, from 1 to 0; 0 unless `state` is Cooldown
  int seconds = 0;     // until the skill is ready; 0 unless `state` is Cooldown
  // How many uses are left before the skill cools down, as shown on the button. 0: no number.
  int usesLeft = 0;
  int sequence = 0;
};
SkillLook lookOf(const GameLogic::CharacterInstance&, size_t slot);

// The button of one skill of the monster that fights.
class MonsterSkillHUDButton : public Button {
 public:
  int m_skillIndex = 0;
  Ref<Image> m_mainIcon, m_disabledIcon, m_cooldownMask;
  Ref<SceneObject> m_cooldownTimerToggle, m_multiSkillToggle, Lock;
  Ref<SmartText> m_cooldownTimerText, m_multiSkillCounterText;
  WORDS(m_skillIndex)
  FIELDS(m_skillIndex, m_mainIcon, m_disabledIcon, m_cooldownMask, m_cooldownTimerToggle, m_multiSkillToggle,
         Lock, m_cooldownTimerText, m_multiSkillCounterText, click, interactable, give)

  SkillLook::State CurrentState() const { return m_look.state; }

  bool pressed(const Touch&) override;
  bool handleClick() override;
  void left(const Touch&) override;
  void enabled() override { m_isFirstLook = true; }
  void update() override;

 private:
  Ref<Animator> animator() const { return object().findHere<Animator>(); }
  void showSkillIcon(const GameLogic::CharacterInstance&);
  void show(const SkillLook&);
  void change(SkillLook::State);
  void updateMultiuseSound(bool isMultiuse);
  void showRequiredDistrict();
  void mirrorIconOnOddUses(int sequence);

  GameLogic::Fighter m_monster;
  SkillLook m_look;
  // True until the button has shown the skill of `m_monster` once. A skill that is ready from the start makes
  // no sound.
  bool m_isFirstLook = true;
  bool m_isPressed = false;
  // Whether the skill was locked and has not been ready since then. When the skill becomes ready, an effect
  // plays.
  bool m_wasLocked = false;
  // True from the start of a cooldown until the skill is ready again. Then a sound plays, and the button
  // glows for a moment.
  bool m_hasCooledDown = false;
  COMPONENT(MonsterSkillHUDButton)
};
}  // namespace PlayerView
