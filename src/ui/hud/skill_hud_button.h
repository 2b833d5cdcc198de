#pragma once
#include "engine/motion/animator.h"
#include "engine/screens/controls.h"
#include "engine/screens/image.h"
#include "engine/screens/text.h"
#include "logic/characters/fighter.h"

namespace GameLogic {
class Skill;
}

namespace PlayerView {
// What a skill's button can do for the player now.
struct SkillLook {
  ENUM_MEMBER(State, Locked, Disabled, Cooldown, Ready, Multiuse)
  State state{};
  float cooldown = 0;  // the share that is left
  int seconds = 0;     // until it is ready, counted up
  int usesLeft = 0;    // of a skill that can be used again at once; the next one counts
  int sequence = 0;
};
SkillLook lookOf(const GameLogic::CharacterInstance&, size_t slot);

// A skill of the monster that fights.
class MonsterSkillHUDButton : public Button {
 public:
  int m_skillIndex = 0;
  Ref<Image> m_mainIcon, m_disabledIcon, m_cooldownMask;
  Ref<SceneObject> m_cooldownTimerToggle, m_multiSkillToggle, Lock;
  Ref<Text> m_cooldownTimerText, m_multiSkillCounterText;
  WORDS(m_skillIndex)
  FIELDS(m_skillIndex, m_mainIcon, m_disabledIcon, m_cooldownMask, m_cooldownTimerToggle, m_multiSkillToggle,
         Lock, m_cooldownTimerText, m_multiSkillCounterText, click, interactable, give)

  SkillLook::State CurrentState() const { return m_look.state; }

  bool pressed(const Touch&) override;
  bool clicked(const Touch&) override { return submitted(); }
  bool submitted() override;
  void left(const Touch&) override;
  void enabled() override { m_isFresh = true; }
  void update() override;

 private:
  Ref<Animator> animator() const { return object().find<Animator>(); }
  void showIcons(const GameLogic::CharacterInstance&);
  void show(const SkillLook&);
  void change(SkillLook::State);
  void soundUses(bool isMultiuse);
  void showRequiredDistrict();
  void flip(int sequence);

  GameLogic::Fighter m_monster;
  SkillLook m_look;
  bool m_isFresh = true;  // shows how it stands without a word
  bool m_isPressed = false;
  bool m_wasLocked = false;  // its first time is celebrated
  bool m_hasCooled = false;  // and nobody has heard it yet: the monster may be busy with another skill
  COMPONENT(MonsterSkillHUDButton)
};
}  // namespace PlayerView
