// The start of a district until the fight begins, and a ceremony about pets that only developers can start.
#include "core/root/binder.h"
#include "core/root/splash.h"
#include "data/enums/audio_source_type.h"
#include "data/localisation/localisation_utility.h"
#include "engine/scene/scene_object.h"
#include "fight/characters/physics_body.h"
#include "fight/commands/super_frenzy.h"
#include "fight/squad/switch_character.h"
#include "flow/staging.h"
#include "flow/transition_system.h"
#include "player/commands/execute.h"
#include "player/commands/resources.h"
#include "ui/news/announcement_system.h"
#include "ui/openings/popups.h"
#include "ui/openings/summons.h"

namespace PlayerView {
using namespace GameLogic;

namespace {
// Starts to hide the splash screen and the transition effects in front of the street. Returns the routine
// that hides the splash screen, if there is one.
RoutineHandle openCurtains() {
  const RoutineHandle splash = App::Binder::Splash ? App::Binder::Splash->AnimateHide() : RoutineHandle();
  if (screenTransition().IsBlack()) screenTransition().fade(dark, false, 0.3);
  districtTransition().Hide();
  berserkTransition().Hide();
  return splash;
}

bool isNewPlayer() {
  return activeRun()->Floor == 0 && !player().progress.hasRetired() &&
         !player().progress.hasCompletedTutorial("District 1 Introduction");
}

// Shows how the player's first monster falls onto the General's jeep. Hides the HUD meanwhile.
Routine<> showFirstMonster(Ref<CharacterInstance> monster) {
  const Token panel = closeBottomPanel(), life = hideHealthBar(monster);
  hud().setElementVisibility(false, true);
  const Token rest([] {
    if (Binder::DungeonHud) hud().setElementVisibility(true, false);
  });
  co_await showAboveUntilClosed(menus::FirstMonster{monster});
}
}  // namespace

Routine<> TransitionSystem::startCeremony1Routine() {
  const auto run = activeRun();
  if (player().squad.BerserkActive && !run->isBossFloor()) m_isInBerserkTransition = false;
  if (!run->SeamlessTransition) {
    co_await until([] { return Binder::RoomView->GameplayPrewarmingCompleted(); });
    const bool gameBegins = bool(App::Binder::Splash);
    const RoutineHandle splash = openCurtains();
    if (gameBegins) co_await bringInMonsterAndPet(splash);
    if (!run) co_return;
    co_await unscaledSeconds(0.3);
  }
  CmdChangeGameplayState(GameplayState::START_CEREMONY_STEP2);
}

// Brings the active monster into the street when the game starts, and then the pet.
Routine<> TransitionSystem::bringInMonsterAndPet(RoutineHandle splash) {
  const auto monster = activeMonster(), pet = player().squad.ActivePet;
  for (auto& one : {monster, pet})
    if (one) one->PhysicsBody->object().setActive(false);
  if (isNewPlayer()) {
    co_await showFirstMonster(monster);
  } else {
    co_await splash;
    co_await AnimateMonsterTransitionIn();
  }
  if (pet) pet->PhysicsBody->object().setActive(true);
}

Routine<> TransitionSystem::startCeremony2Routine() {
  Progress& progress = player().progress;
  const auto run = activeRun();
  if (!player().IsInBossHunt() && std::exchange(progress.PendingPostRetirementBoost, false)) {
    co_await nextFrame();
    CmdStartSuperFrenzy(SuperFrenzyStartMethod::PostRetirement, 1, progress.LastStartingFloor);
  } else if (progress.BossTrain.Active && run->isBossFloor()) {
    co_await nextFrame();
    execute(CmdStartBossFight(BossSummonMethod::BossTrain));
  } else {
    // Let important announcements come first. Do not wait while input is disabled: they cannot open then.
    co_await until([this] {
      const auto news = PlayerView::Binder::System<AnnouncementSystem>;
      return !canPlayerCloseMenus() || !news || !news->PendingBlockingAnnouncements();
    });
    CmdResetMonsterCooldowns();
    CmdChangeGameplayState(GameplayState::ACTION);
    if (player().squad.BerserkActive && run->isBossFloor()) m_isInBerserkTransition = false;
  }
}

// Starts the first district after a prestige. Not used yet: nothing sets GameplayStart::isRetirement.
Routine<> TransitionSystem::startPostRetirementRoutine() {
  openCurtains();
  const auto run = activeRun();
  co_await AnimateMonsterTransitionIn();
  if (!run) co_return;
  run->SeamlessTransition = true;
  CmdChangeGameplayState(GameplayState::START_CEREMONY_STEP1);
}

// Kills the defenders, announces the pets' aura in a banner, and revives the squad's dead monsters. Only
// developers can start this ceremony yet.
Routine<> TransitionSystem::PetAuraCeremony() {
  const Token shown = m_petAura.hold();
  co_await until([this] { return !m_bossStart.on(); });
  const Token fight = holdFight();
  GameLogic::Binder::DeathSystem->killAllNonPersistentCharacters(false, false);
  PlayerView::Binder::AudioSystem->playSfx(data::AudioSourceType::SfxUi_BannerAnnounceBoss);
  stageScreen().showBanner(data::L("PET_AURA_CEREMONY_BANNER_1"), data::L("PET_AURA_CEREMONY_BANNER_2"));
  co_await unscaledSeconds(2.1);
  CmdResetMonsterCooldowns();
}
}  // namespace PlayerView
