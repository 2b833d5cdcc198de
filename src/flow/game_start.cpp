// The game begins, and a district begins anew.
#include <algorithm>
#include <array>

#include "core/root/load_step.h"
#include "engine/scene/scene.h"
#include "flow/staging.h"
#include "flow/transition_system.h"
#include "logic/combat/berserk_system.h"
#include "logic/commands/boss_train.h"
#include "logic/commands/execute.h"
#include "logic/commands/run.h"
#include "logic/player/player.h"
#include "logic/time/time_system.h"
#include "online/records/profile.h"
#include "ui/menus/menu_system.h"
#include "view/binder.h"
#include "view/room/room_view.h"

namespace PlayerView {
using namespace GameLogic;

namespace {
// The next district, and those that the monsters have crossed while nobody played.
int firstDistrict() {
  const int crossed = player().shop.EarnedAway.NumFloorCompletions;
  return std::clamp(player().progress.getCurrentFloor() + crossed, 0, online::farthestDistrict - 1);
}

// Not one that is won already, though nobody has led the monster on.
int districtToFightFor() {
  const int next = player().progress.getCurrentFloor();
  return activeRun() ? std::max(activeRun()->Floor, next) : next;
}
}  // namespace

Routine<> TransitionSystem::gameStartRoutine() {
  App::SetLoadStep(App::LoadStep::GameStartRoutine);
  readDefendersAhead(firstDistrict());
  execute(CmdStartGameplay({.floor = firstDistrict()}));
  freePlace();
  flowEvents().FloorTransitionEnded();
  co_return;
}

namespace {
// Whoever looks at monsters of a menu or at what he has won is not torn away: the street would come back
// behind them. While a screen pauses the game, no scene would end.
bool nobodyLooksAtMonsters() {
  using enum data::MenuType;
  const auto menus = PlayerView::Binder::System<MenuSystem>;
  const auto time = GameLogic::Binder::TimeSystem;
  if (time && time->isPausedBy(PauseType::FullScreen)) return false;
  if (const auto street = PlayerView::Binder::RoomView; street && street->IsHidden()) return false;
  return !menus || std::ranges::none_of(std::array{ThinPopupMenu, GachaCeremony},
                                        [&](auto menu) { return menus->menuTypeInActiveStack(menu); });
}
}  // namespace

// The squad's rage breaks out, and nobody else is seen.
Routine<> TransitionSystem::showRage() {
  const auto monster = activeMonster();
  const Token panel = noPanel(), unmarked = noHealthBar(monster);
  Cutscene scene("RageBegins", monster->position(), faceThePlayer(*monster), actionScaleOf(monster));
  scene.playAlone();
  scene.cast("Monster", monster);
  rageCurtain().Hide();
  co_await scene.play();
}

void TransitionSystem::enqueueDungeonReload() {
  if (!m_reloadWaits.on()) enqueueCriticalTransition(dungeonReloadRoutine(m_reloadWaits.hold()));
}

// After a defeat, or when a rage begins or ends: everybody stands where the district begins. A rage bites its
// way into the picture, and out of it.
Routine<> TransitionSystem::dungeonReloadRoutine(Token waits) {
  co_await screenIsFree(nobodyLooksAtMonsters);
  waits.release();
  const Token input = noInput();
  m_berserkInput.release();
  CmdChangeGameplayState(GameplayState::WAITING);
  CmdEndBossTrain();
  const bool rages = player().squad.BerserkActive;
  DistrictTransitionEffect& cover =
      std::exchange(m_isRageSeen, rages) == rages ? cityCurtain() : rageCurtain();
  co_await cover.ShowAndWait(true);
  m_defendersCheer.reset();
  const int floor = districtToFightFor();
  // The way into another city was cut short: its ceremony opens the curtain.
  if (!activeRoom()) co_return co_await CmdStartGameplay({.floor = floor});
  const bool bossWasSummoned = activeRoom()->MainBossSummoned;
  co_await CmdEndGameplay(activeRun(), true);
  GameLogic::saveSoon();
  co_await CmdStartGameplay({.floor = floor, .seamlessTransition = true});

  if (bossWasSummoned) camera().PopBossMoodTransition();
  camera().ApplyMood(rages ? frenzyMood : activeRun()->MoodId);
  hud().SetBossFightMode(false);
  if (bossWasSummoned) flowEvents().BossFightEnded(false);
  if (rages && GameLogic::Binder::BerserkSystem->breaksOut()) co_await showRage();
  CmdChangeGameplayState(GameplayState::ACTION);
  GameLogic::Binder::CharacterSpawningSystem->ResetSpawningSystem();
  flowEvents().PlayerRevived();
  freePlace();
  cover.Hide();
}
}  // namespace PlayerView
