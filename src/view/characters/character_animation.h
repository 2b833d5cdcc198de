#pragma once
#include <vector>

#include "engine/motion/animator.h"
#include "engine/scene/curve.h"
#include "view/characters/animation_triggers.h"
#include "view/characters/wind_up.h"

namespace PlayerView {
// Controls the animation graph of a character: how it stands, walks and turns, and how it reacts to events
// such as hits.
class CharacterAnimation : public Component {
 public:
  struct TriggerData : CharacterAnimationFilter {
    AnimationTriggerEvent triggerEvent{};
    CharacterAnimationTrigger animationTrigger{};
    WORDS(triggerEvent, animationTrigger)
    FIELDS_OF(CharacterAnimationFilter, triggerEvent, animationTrigger)
  };
  std::vector<TriggerData> triggers;
  // Factor for the speed of the walk or run animation. It follows this curve while the character accelerates:
  // 0 is the start, 1 the end. Not used if the walk clip has a `stride`.
  Curve accelerationCurve;
  // How much the speed of a flying character's animation follows the character's speed: 0 not at all, 1
  // fully.
  float speedModifierMultiplier = 0;
  FreeText resetStateName;  // the graph's state in which the character only stands
  int attackAnimCount = 2;  // how many animations ordinary attacks have; they take turns
  // Whether the graph has as many further attack animations, which are only for heavy blows.
  bool hasHeavyAttacks = false;
  float flies = 0;  // roughly how far a killed character is thrown, in metres; 0: not at all

  void Initialize(CharacterView&);
  // Finds the animation graphs of all the character's models again. Call it after a model was added or
  // removed.
  void RefreshAnimators();
  void Send(AnimationTriggerEvent, const AnimationFilterData& = {});
  void SendState(CharacterAnimationState);
  void SendTrigger(CharacterAnimationTrigger);
  // Lets a boss wind up for a skill that it will use in so many seconds.
  void windUp(data::SkillAnimationType skill, double seconds) { m_windUp.begin(skill, seconds); }
  // Plays the clip of a skill. If the character has wound up for it, it strikes out of that pose.
  void playSkill(data::SkillAnimationType);
  void Reset();              // changes to the standing animation at once, without blending
  void blendToResetState();  // blends to the state resetStateName
  void blendTo(std::string_view state, double from = 0);  // see Animator::blendTo()
  void setSpeed(float);  // sets the speed of the present animation; 1 is the normal speed
  bool has(std::string_view state) const;
  Animator* animator() const { return m_animators.empty() ? nullptr : m_animators[0].get(); }
  CharacterView& view() const { return *m_view; }

  LINES(triggers)
  FIELDS(triggers, accelerationCurve, speedModifierMultiplier, resetStateName, attackAnimCount,
         hasHeavyAttacks, flies)
  COMPONENT(CharacterAnimation)

 private:
  void update() override;
  CharacterAnimationState state() const;
  float runClipSpeedFactor() const;
  void updateStandingTime();
  void set(std::string_view name, double value);
  int takeAttackIndex();
  void updateGait();
  void updateTurnSteps();

  Ref<CharacterView> m_view;
  std::vector<Ref<Animator>> m_animators;
  int m_attackIndex = 0;
  WindUp m_windUp{*this};
  bool m_walks = false;
  // Above 0: seconds for which the character has stood still. Below 0: seconds for which it has moved.
  double m_standsFor = 0;
  float m_facing = 0;  // direction of the character in the last frame, in degrees
  int m_turns = 0;     // 1 while the character turns left on the spot, -1 while it turns right; otherwise 0
  double m_turnsOtherwise = 0;  // seconds for which the turning direction has differed from m_turns
};
}  // namespace PlayerView
