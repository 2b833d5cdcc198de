#pragma once
#include <vector>

#include "engine/motion/animator.h"
#include "engine/scene/curve.h"

namespace PlayerView {
class CharacterView;

// What a character does as long as nothing else happens.
ENUM(CharacterAnimationState, IDLE, RUN, ATTACKING, IDLE_MENU, TUTORIAL_STAY)

// What begins a state of its animation graph. Both attacks begin "Attack", with one AttackIndex after the
// other.
ENUM(CharacterAnimationTrigger, NONE, ATTACK_MELEE, ATTACK_RANGED, HIT, DEATH, SKILL0, SKILL1, SKILL_BEARD,
     SKILL_TIGER, SKILL_BLAST, SKILL2, SPIKES_IN, FLY_UP, SPLASH, CHEER, TUTORIAL_ENTER, IDLE_ACT,
     ROUNDHOUSE_KICK, ROUNDHOUSE_KICK_COPTER, DESCENT_START, DESCENT_END, ASCENT_START,
     CHARACTER_TAKEN_DAMAGE, REVIVE, STUN, RECOVER)

// What happens to a character in the game.
ENUM(AnimationTriggerEvent, MELEE, RANGE, SKILL_ACTIVATED, SKILL_BUILDUP_COMPLETE, SKILL_EXEC_MIDPOINT,
     CHARACTER_KILLED, CHARACTER_EXITED, CHARACTER_ENTERED, HERO_ASCENT_START, HERO_CHEER, HERO_REVIVED,
     DUNGEON_RELOADED, DEATH, TAKEN_DAMAGE, ENEMY_CHEER)

// Moves a character by its animation graph: it says how it stands, walks and how fast, and which state
// answers what happens to it.
class CharacterAnimation : public Component {
 public:
  struct TriggerData {
    AnimationTriggerEvent triggerEvent{};
    CharacterAnimationTrigger animationTrigger{};
    WORDS(triggerEvent, animationTrigger)
    FIELDS(triggerEvent, animationTrigger)
  };
  std::vector<TriggerData> triggers;
  Curve accelerationCurve;            // how fast the legs go, from standing to full speed
  float speedModifierMultiplier = 0;  // how much of what makes the character faster the legs show
  FreeText resetStateName;            // how it stands when nothing has happened
  int attackAnimCount = 2;

  void Initialize(CharacterView&);
  void Send(AnimationTriggerEvent);
  void SendState(CharacterAnimationState);
  void SendTrigger(CharacterAnimationTrigger);
  void Reset();  // back to that state at once
  Animator* animator() const { return m_animator.get(); }

  LINES(triggers)
  FIELDS(triggers, accelerationCurve, speedModifierMultiplier, resetStateName, attackAnimCount)
  COMPONENT(CharacterAnimation)

 private:
  void update() override;
  CharacterAnimationState state() const;
  float runSpeed() const;
  void setGait(float runSpeed);

  Ref<CharacterView> m_view;
  Ref<Animator> m_animator;
  int m_attackIndex = 0;
  bool m_walks = false;
};
}  // namespace PlayerView
