#pragma once
#include <vector>

#include "engine/motion/animator.h"
#include "engine/scene/curve.h"
#include "view/characters/animation_triggers.h"

namespace PlayerView {
// Moves a character by its animation graph: it says how it stands, walks, turns and how fast, and which state
// answers what happens to it. Whoever is put together from several models has a graph for each; they stay in
// step.
class CharacterAnimation : public Component {
 public:
  struct TriggerData : CharacterAnimationFilter {
    AnimationTriggerEvent triggerEvent{};
    CharacterAnimationTrigger animationTrigger{};
    WORDS(triggerEvent, animationTrigger)
    FIELDS_OF(CharacterAnimationFilter, triggerEvent, animationTrigger)
  };
  std::vector<TriggerData> triggers;
  Curve accelerationCurve;            // how fast the legs go, from standing to full speed
  float speedModifierMultiplier = 0;  // how much of what makes the character faster the legs show
  FreeText resetStateName;            // how it stands when nothing has happened
  int attackAnimCount = 2;
  float flies = 0;  // so far, when it is struck down; 0: it falls where it stands

  void Initialize(CharacterView&);
  void RefreshAnimators();  // after a model was added or taken away
  void Send(AnimationTriggerEvent, const AnimationFilterData& = {});
  void SendState(CharacterAnimationState);
  void SendTrigger(CharacterAnimationTrigger);
  void Reset();    // back to that state at once
  void standUp();  // the same, by and by
  bool has(std::string_view state) const;
  Animator* animator() const { return m_animators.empty() ? nullptr : m_animators[0].get(); }

  LINES(triggers)
  FIELDS(triggers, accelerationCurve, speedModifierMultiplier, resetStateName, attackAnimCount, flies)
  COMPONENT(CharacterAnimation)

 private:
  void update() override;
  CharacterAnimationState state() const;
  float runSpeed() const;
  void noteStanding();
  void set(std::string_view name, double value);
  void setGait(float runSpeed);
  void setTurn();

  Ref<CharacterView> m_view;
  std::vector<Ref<Animator>> m_animators;
  int m_attackIndex = 0;
  bool m_walks = false;
  double m_standsFor = 0;       // seconds, whatever it wants; below 0 while it moves
  float m_facing = 0;           // degrees, a frame ago
  int m_turns = 0;              // which way it steps round: 1 is right, -1 left, 0 not at all
  double m_turnsOtherwise = 0;  // seconds for which it has turned in another way than m_turns says
};
}  // namespace PlayerView
