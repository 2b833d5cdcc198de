#include "ai/monsters.h"

#include "fight/combat/damage.h"
#include "fight/events/combat_events.h"

namespace AiView {
using namespace GameLogic;

HeroFootstepAiBehaviour::HeroFootstepAiBehaviour(Fighter character)
    : AiBehaviour(character), m_steps(combatEvents().CharacterStepped.connect([this](Fighter who) {
        if (who == Character && who->IsPrimaryPlayerCharacter()) FootstepImpact();
      })) {}

void HeroFootstepAiBehaviour::FootstepImpact() { DamageUtils::FootstepHit(*Character); }

void HeroMeleeAiBehaviour::update(float dt) {
  m_targetingBehaviour.update(dt);
  m_attackBehaviour.update(dt);
}

void HeroRangedAiBehaviour::update(float dt) {
  m_targetingBehaviour.update(dt);
  m_attackBehaviour.update(dt);
}
}  // namespace AiView
