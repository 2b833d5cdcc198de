// The start of the game, and the restart of a district.
#include <algorithm>
#include <array>

#include "core/root/load_step.h"
#include "engine/scene/scene.h"
#include "fight/combat/berserk_system.h"
#include "fight/commands/boss_train.h"
#include "fight/commands/run.h"
#include "fight/dungeon/boss_fight.h"
#include "fight/phases/time_system.h"
#include "flow/staging.h"
#include "flow/transition_system.h"
#include "online/records/profile.h"
#include "player/commands/execute.h"
#include "player/profile/player.h"
#include "ui/menus/menu_system.h"
#include "view/binder.h"
#include "view/room/room_view.h"

namespace PlayerView {
using namespace GameLogic;

namespace {
// Returns the district in which the game starts: the saved one, plus the number of districts won while the
// game was closed. The server reports no such districts yet.
int districtAtGameStart() {
  const int crossed = player().shop.UnshownEarnings.NumFloorCompletions;
  return std::clamp(player().progress.getCurrentFloor() + crossed, 0, online::maxDistrict - 1);
}

// Returns the district to restart: that of the current run, or the next one if that district is already won.
int districtToFightFor() {
  const int next = player().progress.getCurrentFloor();
  return activeRun() ? std::max(activeRun()->Floor, next) : next;
}
}  // namespace

Routine<> TransitionSystem::gameStartRoutine() {
  App::SetLoadStep(App::LoadStep::GameStartRoutine);
  preloadDefendersOfTwoDistricts(districtAtGameStart());
  execute(CmdStartGameplay({.floor = districtAtGameStart()}));
  endCriticalPart();
  flowEvents().FloorTransitionEnded();
  co_return;
}

namespace {
// Whether the open screens allow the district to be reloaded.
bool canReloadDistrict() {
  using enum data::MenuType;
  const auto menus = PlayerView::Binder::System<MenuSystem>;
  const auto time = GameLogic::Binder::TimeSystem;
  // Do not reload while a screen pauses the game: the reload can play a cutscene, which would never end.
  if (time && time->isPausedBy(PauseType::FullScreen)) return false;
  // Do not restart the district while a screen hides the street: the restart would show the street again.
  if (const auto street = PlayerView::Binder::RoomView; street && street->IsHidden()) return false;
  return !menus || std::ranges::none_of(std::array{ThinPopupMenu, GachaCeremony},
                                        [&](auto menu) { return menus->menuTypeInActiveStack(menu); });
}
}  // namespace

// Plays the cutscene in which a frenzy begins. It shows the active monster and nobody else.
Routine<> TransitionSystem::playFrenzyCutscene() {
  const auto monster = activeMonster();
  const Token panel = closeBottomPanel(), unmarked = hideHealthBar(monster);
  BasicTimelineController scene("RageBegins", monster->position(), MakePlayerFaceCamera(*monster),
                                actionSizeFactorOf(monster));
  scene.hideAllCharacters();
  scene.SetCharacter("Monster", monster);
  screenTransition().fadeFromBlack(0.3);
  co_await scene.play();
}

void TransitionSystem::enqueueDungeonReload() {
  // A defeat and the end of a frenzy can both ask for a restart. One is enough.
  if (!m_reloadWaits.on()) enqueueCriticalTransition(dungeonReloadRoutine(m_reloadWaits.hold()));
}

// Covers the screen and restarts the district, for example after a defeat, or when a frenzy begins or ends.
Routine<> TransitionSystem::dungeonReloadRoutine(Token releasedWhenReloadStarts) {
  co_await untilScreenIsFree(canReloadDistrict);
  releasedWhenReloadStarts.release();
  const Token input = disableInput();
  m_berserkInput.release();
  CmdChangeGameplayState(GameplayState::WAITING);
  CmdEndBossTrain();
  const bool rages = player().squad.BerserkActive;
  co_await screenTransition().fadeToBlack(0.5);
  const int floor = districtToFightFor();
  // After an aborted change of city, no district is loaded: start one without ending another. This also
  // uncovers the screen.
  if (!activeRoom()) co_return co_await CmdStartGameplay({.floor = floor});
  const bool bossWasSummoned = isBossFight();
  co_await CmdEndGameplay(activeRun(), true);
  GameLogic::saveSoon();
  co_await CmdStartGameplay({.floor = floor, .seamlessTransition = true});

  if (bossWasSummoned) camera().PopBossMoodTransition();
  camera().ApplyMood(rages ? RoomCamera::frenzyMood : activeRun()->MoodId);
  hud().SetBossFightMode(false);
  if (bossWasSummoned) flowEvents().BossFightEnded(false);
  if (rages && GameLogic::Binder::BerserkSystem->isJustStartedByPotion()) co_await playFrenzyCutscene();
  CmdChangeGameplayState(GameplayState::ACTION);
  GameLogic::Binder::CharacterSpawningSystem->ResetSpawningSystem();
  flowEvents().PlayerRevived();
  endCriticalPart();
  if (screenTransition().IsBlack()) co_await screenTransition().fadeFromBlack(1);
}
}  // namespace PlayerView
