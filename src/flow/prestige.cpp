// The player begins again, with buffs that stay.
#include "logic/commands/prestige.h"

#include "flow/staging.h"
#include "flow/transition_system.h"
#include "logic/combat/berserk_system.h"

namespace PlayerView {
using namespace GameLogic;

void TransitionSystem::prestige() {
  if (InPrestigeTransition()) return;
  m_isPrestiging = m_prestige.hold();
  abortActiveTransitions();
  // A monster that rages comes to itself first: BerserkEnd then goes on.
  if (player().squad.BerserkActive) return GameLogic::Binder::BerserkSystem->StopBerserk();
  enqueueCriticalTransition(prestigeRoutine());
}

Routine<> TransitionSystem::prestigeRoutine() {
  const Token prestiging = std::exchange(m_isPrestiging, {}), input = noInput();
  CmdChangeGameplayState(GameplayState::RETIREMENT);
  // Nothing is given up before the server has agreed.
  if (!co_await CmdPrestige()) {
    CmdChangeGameplayState(GameplayState::ACTION);
    freePlace();
    co_return;
  }
  PlayerView::Binder::AudioSystem->playSfx(data::AudioSourceType::SfxUi_PrestigeSequence);
  co_await PrepareForDistrictTransition(true, true);
  co_await TransitionToDistrict(0, true);
  freePlace();
}
}  // namespace PlayerView
