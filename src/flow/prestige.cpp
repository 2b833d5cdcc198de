// The player begins again, with buffs that stay.
#include "logic/commands/prestige.h"

#include "data/localisation/texts.h"
#include "flow/staging.h"
#include "flow/transition_system.h"
#include "logic/characters/physics_body.h"
#include "logic/combat/berserk_system.h"
#include "view/effects/effect_system.h"

namespace PlayerView {
using namespace GameLogic;

namespace {
constexpr double rise = 1.2;  // seconds in which the monster is celebrated
}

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
  // What the wish has cut short, a defeat perhaps, ends with the district begun anew.
  if (!co_await CmdPrestige()) co_return enqueueDungeonReload();
  Token panel = noPanel(), scene = cinema();
  PlayerView::Binder::AudioSystem->playSfx(data::AudioSourceType::SfxUi_PrestigeSequence);
  Binder::EffectSystem->playEffectStatic(activeMonster()->position(), data::EffectType::Ascension_Ascend);
  stageScreen().announce(data::L("PRESTIGE_TITLE_PRESTIGE"), "");
  camera().shakeCamera(5, float(rise));
  co_await seconds(rise);
  co_await PrepareForDistrictTransition(true, true);
  co_await TransitionToDistrict(0, true);
  scene.release();
  panel.release();
  co_await FinishDistrictTransition();
  freePlace();
}
}  // namespace PlayerView
