// A boss arrives, and goes again.
#include "flow/staging.h"
#include "flow/transition_system.h"
#include "logic/commands/resources.h"

namespace PlayerView {
using namespace GameLogic;

namespace {
constexpr double tremor = 0.7;    // seconds from the call until he lands
constexpr double entrance = 1.6;  // and for everybody to see who he is
}  // namespace

Routine<> TransitionSystem::bossStartRoutine() {
  const Token staged = m_bossStart.hold();
  co_await screenIsFree();
  co_await until([this] { return !m_petAura.on(); });
  const Token input = noInput();
  viewEvents().BossAnnouncementStarted();
  hud().SetBossFightMode(true);
  Token scene = noPanel();
  PlayerView::Binder::AudioSystem->playSfx(data::AudioSourceType::SfxUi_BannerAnnounceBoss);
  camera().shakeCamera(5, float(tremor));
  CallSquad();
  HealSquad();  // whoever was on the field, too, begins this fight unhurt
  co_await seconds(tremor);

  GameLogic::Binder::CharacterSpawningSystem->summonActiveRoomBoss();
  stageScreen().announceBoss(activeRun()->BossId);
  camera().VirtualCameraController->InitialiseBossFightTargets();
  camera().PushBossMoodTransition(activeRun()->BossId);
  co_await seconds(entrance);

  scene.release();
  flowEvents().BossIntroCompleted();
  CmdChangeGameplayState(GameplayState::BOSS_FIGHT);
  freePlace();
  viewEvents().BossAnnouncementEnded();
}

Routine<> TransitionSystem::bossFightRoutine() {
  co_await unscaledSeconds(0.1);
  CmdResetMonsterCooldowns();
  CmdChangeGameplayState(GameplayState::ACTION);
  freePlace();
  m_isInBerserkTransition = false;
}

Routine<> TransitionSystem::BossForfeitRoutine() {
  enqueueDungeonReload();
  PlayerView::Binder::AudioSystem->playMusic(data::AudioSourceType::UNSPECIFIED);
  freePlace();
  co_return;
}
}  // namespace PlayerView
