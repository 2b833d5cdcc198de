#include "ui/hud/screen_edges.h"

#include "engine/screens/rect.h"
#include "fight/events/skill_events.h"

namespace PlayerView {
DEFINE_COMPONENT(ScreenEdges)

void ScreenEdges::enabled() {
  on(GameLogic::combatEvents().CharacterDealtDamage, &ScreenEdges::onDealtDamage);
  on(GameLogic::skillEvents().SkillBreakActivated, &ScreenEdges::onSkillBroken);
}

void ScreenEdges::onDealtDamage(const GameLogic::DealtDamage& blow) {
  if (blow.target && blow.wasCharged) flash(*Hurt, m_hurtFades);
}
void ScreenEdges::onSkillBroken(GameLogic::Fighter) { flash(*Triumph, m_triumphFades); }

void ScreenEdges::flash(SceneObject& edges, Tween& fading) {
  constexpr double seconds = 0.8;
  edges.setActive(true);
  edges.rect->alpha = 1;
  fading = Sequence().then(fadeTo(edges, 0, seconds, Easing::Function::IN_QUAD)).hide(edges).start(object());
}
}  // namespace PlayerView
