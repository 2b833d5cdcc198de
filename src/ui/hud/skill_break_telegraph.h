#pragma once
#include "engine/motion/animator.h"
#include "engine/scene/component.h"
#include "engine/screens/image.h"
#include "player/characters/fighter.h"

namespace PlayerView {
class CharacterView;

// Shows over a boss's head that it charges a skill, for how long the player can still interrupt it, and
// whether he has done so.
class SkillBreakTelegraph : public Component {
 public:
  static constexpr UpdateOrder updateOrder = UpdateOrder::Marks;

  Ref<Animator> Mark;
  Ref<Image> Left;  // empties like a clock
  FIELDS(Mark, Left)

 private:
  void enabled() override;
  void lateUpdate() override;
  void onSkillBroken(GameLogic::Fighter boss);
  void follow(CharacterView&);
  void end(std::string_view state);  // plays this last state of the mark's animation

  GameLogic::Fighter m_boss;  // the boss over which the mark is, until the mark has left
  bool m_isCharging = false;
  Vector3 m_place;  // the top of the boss's head, which the mark follows smoothly
  COMPONENT(SkillBreakTelegraph)
};
}  // namespace PlayerView
