// The start of a boss fight, and the player's retreat from it.
#include "fight/dungeon/boss_fight.h"

#include "fight/characters/physics_body.h"
#include "fight/squad/switch_character.h"
#include "flow/boss_intro_timeline.h"
#include "flow/staging.h"
#include "flow/transition_system.h"
#include "player/commands/resources.h"
#include "ui/menus/menu_system.h"

namespace PlayerView {
using namespace GameLogic;

namespace {
// Whether the player sees the whole street. CanTransition() is not enough: it can be true while a sliding
// panel is open.
bool isNoMenuOpen() {
  const auto menus = PlayerView::Binder::System<MenuSystem>;
  return TransitionSystem::CanTransition() && !(menus && menus->IsInMenu());
}
}  // namespace

Routine<> TransitionSystem::bossStartRoutine() {
  const Token staged = m_bossStart.hold();
  co_await untilScreenIsFree(isNoMenuOpen);
  co_await until([this] { return !m_petAura.on(); });
  const Token input = disableInput();
  // Ignore taps at once, not only from the next update of InputSystem on: a tap before it could open a
  // screen, and the boss would fight behind it.
  if (App::Binder::Touch) App::Binder::Touch->reacts = false;
  viewEvents().BossAnnouncementStarted();
  stageScreen().endDistrictBanner();  // it would cover the boss
  hud().SetBossFightMode(true);
  // Hide all buttons: they would not react.
  Token scene = closeBottomPanel(), counters = closeTopPanel();
  co_await BossIntroTimeline::DoBossIntro();
  scene.release();
  counters.release();
  flowEvents().BossIntroCompleted();
  CmdChangeGameplayState(GameplayState::BOSS_FIGHT);
  endCriticalPart();
  viewEvents().BossAnnouncementEnded();
}

Routine<> TransitionSystem::bossFightRoutine() {
  co_await unscaledSeconds(0.1);
  CmdResetMonsterCooldowns();
  // Let the squad walk up to the boss at once. Monsters that avoid a large boss would stand before it for a
  // second.
  for (auto& member : player().squad.CharacterInstances) member->PhysicsBody->walker->stopAvoidingOthers();
  CmdChangeGameplayState(GameplayState::ACTION);
  m_isInBerserkTransition = false;
}

Routine<> TransitionSystem::BossForfeitRoutine() {
  enqueueDungeonReload();
  co_return;
}
}  // namespace PlayerView
