#pragma once
#include "engine/motion/tween.h"
#include "fight/events/combat_events.h"
#include "player/characters/fighter.h"

namespace PlayerView {
// Lets the edges of the screen flash: red after a hard blow on the player's monster, golden after the player
// has interrupted a boss. While the monster is about to fall, they beat like a heart.
class ScreenEdges : public Component {
 public:
  Ref<SceneObject> Hurt, Triumph;  // the red and the golden edges
  Ref<SceneObject> Failing;        // the red edges that beat
  FIELDS(Hurt, Triumph, Failing)

 private:
  void enabled() override;
  void update() override;
  void onDealtDamage(const GameLogic::DealtDamage&);
  void onSkillBroken(GameLogic::Fighter);
  void flash(SceneObject& edges, Tween& fading);

  Tween m_hurtFades, m_triumphFades;
  float m_beat = 1;  // how much of the current heartbeat has passed, from 0 to 1
  int m_heard = 0;   // how many heartbeats have been heard since the monster's health got low
  COMPONENT(ScreenEdges)
};
}  // namespace PlayerView
