#pragma once
#include "engine/motion/tween.h"
#include "fight/events/combat_events.h"
#include "player/characters/fighter.h"

namespace PlayerView {
// Lets the edges of the screen flash: red after a hard blow on the player's monster, golden after the player
// has interrupted a boss.
class ScreenEdges : public Component {
 public:
  Ref<SceneObject> Hurt, Triumph;  // the red and the golden edges
  FIELDS(Hurt, Triumph)

 private:
  void enabled() override;
  void onDealtDamage(const GameLogic::DealtDamage&);
  void onSkillBroken(GameLogic::Fighter);
  void flash(SceneObject& edges, Tween& fading);

  Tween m_hurtFades, m_triumphFades;
  COMPONENT(ScreenEdges)
};
}  // namespace PlayerView
