// The start of a boss fight, and the player's retreat from it.
#include "fight/dungeon/boss_fight.h"

#include "fight/characters/physics_body.h"
#include "fight/events/skill_events.h"
#include "fight/squad/switch_character.h"
#include "flow/boss_intro_timeline.h"
#include "flow/staging.h"
#include "flow/transition_system.h"
#include "player/commands/resources.h"
#include "player/profile/district_utils.h"
#include "ui/menus/menu_system.h"
#include "view/room/boss_fight_ending.h"

namespace PlayerView {
using namespace GameLogic;

namespace {
// Seconds that the camera shakes before a boss comes. The jingle has its heavy blow after this time.
constexpr double tremor = 1.1;

// Lets the squad pose for the player while the ground shakes.
void showSquadBeforeBossComes() {
  const Fighter leader = activeMonster();
  const Vector3 place = leader->position(), eye = camera().MainCamera->object().position();
  const Vector3 toCamera{0, 0, eye.z > place.z ? 1.f : -1.f};
  turnAtOnce(leader, Quaternion::looking(toCamera));
  gatherSquadBehindLeader(Quaternion::looking(toCamera));
  VirtualCameraController& cameras = *camera().VirtualCameraController;
  cameras.startDeathCamera();
  for (auto& member : player().squad.CharacterInstances) {
    if (const auto view = PlayerView::Binder::RoomView->getCharacterViewForCharacter(member))
      view->playCheer();
  }
  cameras.object().findHere<BossFightEnding>()->showSquad(toCamera, tremor);
}

// Whether the player can see the boss arrive. CanTransition() is not enough: it can be true while a sliding
// panel is open.
bool streetIsInSight() {
  const auto menus = PlayerView::Binder::System<MenuSystem>;
  return TransitionSystem::CanTransition() && !(menus && isSlidingPanel(menus->topmostActiveMenuType()));
}
}  // namespace

void gatherSquadBehindLeader(Quaternion facing) {
  // Farther behind, the others would be hidden by the wings of a grown moth.
  constexpr float share = 0.45f;
  const Vector3 behind = facing * Vector3{0, 0, -share * distanceToOthers()};
  placeHealedOthersBesideLeader();
  for (auto& member : player().squad.CharacterInstances) {
    if (member == activeMonster()) continue;
    SceneObject& body = member->PhysicsBody->object();
    body.setPosition(body.position() + behind);
    turnAtOnce(member, facing);
  }
}

Routine<> TransitionSystem::bossStartRoutine() {
  const Token staged = m_bossStart.hold();
  // The player can call the boss while a panel is open below the fight. Close it: the boss comes at once.
  const auto menus = PlayerView::Binder::System<MenuSystem>;
  if (menus && isSlidingPanel(menus->topmostActiveMenuType())) co_await menus->instantCloseAllMenus();
  co_await until([this] { return !m_petAura.on(); });
  co_await untilScreenIsFree(streetIsInSight);
  const Token input = disableInput();
  // Ignore taps at once, not only from the next update of InputSystem on: a tap before it could open a
  // screen, and the boss would fight behind it.
  if (App::Binder::Touch) App::Binder::Touch->reacts = false;
  viewEvents().BossAnnouncementStarted();
  stageScreen().endDistrictBanner();  // it would cover the boss
  hud().SetBossFightMode(true);
  // Hide all buttons: they would not react.
  Token scene = closeBottomPanel(), counters = closeTopPanel();
  camera().shakeCamera(5, float(tremor));
  if (!DistrictUtils::wasWonBefore(player(), activeRun()->Floor) && !player().squad.BerserkActive)
    showSquadBeforeBossComes();
  else
    placeHealedOthersBesideLeader();
  healAndReviveSquad();  // heals the leader, too
  skillEvents().SkillCooldownsReset();
  if (!player().squad.BerserkActive) co_await seconds(tremor);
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
