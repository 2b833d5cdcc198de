// The scene after a victory over a boss: the boss falls in slow motion, then the squad leaps in front of it
// and cheers. celebrateVictory() leads it, and tells the camera, the boss, the squad and the chest what to
// do.
#include <algorithm>

#include "data/enums/effect_type.h"
#include "fight/characters/physics_body.h"
#include "fight/commands/character_control.h"
#include "fight/dungeon/boss_fight.h"
#include "fight/phases/time_system.h"
#include "flow/staging.h"
#include "flow/transition_system.h"
#include "ui/hud/task_panel.h"
#include "view/characters/character_animation.h"
#include "view/characters/character_view.h"
#include "view/effects/effect_system.h"
#include "view/room/boss_fight_ending.h"

namespace PlayerView {
using namespace GameLogic;

namespace {
// ---- When what happens. All times are in seconds of game time, except for `slowMotion`
constexpr double slowMotionSpeed = 0.3;  // the speed of time just after a boss's defeat
struct Fall {
  double slowMotion;  // how long time is slow after the defeat, in real time
  double lasts;       // from the defeat until just after the slow motion
  // Factor for the speed of the boss's animation meanwhile. Without it, some bosses would hardly have begun
  // to fall, because time is slow.
  float bossSpeed;
};
constexpr Fall fallOfNewBoss{1.8, 0.65, 2}, fallOfKnownBoss{0.5, 0.4, 3};
constexpr double cameraMoves = 0.4;    // from the leap until the camera has moved from the boss to the squad
constexpr double shortestCheer = 0.5;  // from the leap until a tap can end the scene
constexpr double glance = 1.2;         // how long the camera shows the dead boss while the squad fights on
// From the leap until the squad moves on.
double cheers() { return camera().VirtualCameraController->m_bossDeathCamDuration - fallOfNewBoss.lasts; }

Ref<CharacterView> viewOf(Fighter one) {
  return PlayerView::Binder::RoomView->getCharacterViewForCharacter(one);
}
BossFightEnding& endingCamera() {
  return *camera().VirtualCameraController->object().findHere<BossFightEnding>();
}

// Returns the defeated boss; null if there is none. Of several bosses, it is the last one that has died.
Fighter fallenBoss() {
  const auto& all = activeRoom()->ActiveCharacters;
  const auto found = std::ranges::find_if(
      all, [](auto& one) { return one && one->IsBoss && one->IsDead && !one->IsBossClone; });
  return found == all.end() ? Fighter() : *found;
}

void hideDeadBossesExcept(Fighter shown) {
  for (auto& other : activeRoom()->ActiveCharacters) {
    if (!other || !other->IsBoss || !other->IsDead || other == shown) continue;
    if (const auto view = viewOf(other)) view->IsHidden = true;
  }
}

void startSlowMotion(const Fall& fall) {
  if (const auto time = GameLogic::Binder::TimeSystem)
    time->gameplaySlowdownTemp(fall.slowMotion, slowMotionSpeed);
}

// Lets the boss fall faster while the token lives.
[[nodiscard]] Token hastenFall(Fighter boss, float speed) {
  const auto view = viewOf(boss);
  const auto animator = view && view->Animation ? view->Animation->animator() : nullptr;
  if (!animator) return {};
  animator->speed = speed;
  return Token([animator = Ref<Animator>(animator)] {
    if (animator) animator->speed = 1;
  });
}

// Places the leader beside the falling boss and before it, as the camera sees them, so that the boss never
// hides the winner. The others stand behind the boss. All look at the camera.
void letSquadWatchBossFall(const CharacterInstance& boss, Vector3 toCamera) {
  const Vector3 place = boss.position();
  const float leaderSide = place.x > 0 ? -1.f : 1.f;  // where the street has more space
  const auto placeBeside = [&](CharacterInstance& member, float side, float behind) {
    if (member.IsDead) return;
    CmdInterruptCharacter(member, true);  // a skill would carry it back to the boss
    const float apart = boss.Radius() + member.Radius();
    SceneObject& body = member.PhysicsBody->object();
    body.setPosition(nearestWalkablePoint(body.scene(),
                                          place + Vector3{side * apart, 0, 0} - toCamera * (behind * apart)));
    body.setRotation(Quaternion::looking(toCamera));
    CmdSetCharacterVelocityAndFacing(member, {}, toCamera);
    if (const auto view = viewOf(member)) view->turnAtOnce(toCamera);
  };
  constexpr float leaderAside = 0.85f, leaderBefore = 0.6f;  // as shares of the distance between bodies
  const auto leader = activeMonster();
  if (leader) placeBeside(*leader, leaderSide * leaderAside, -leaderBefore);
  // Cheer at once: the clip of an attack could turn the leader's back to the camera.
  if (const auto view = viewOf(leader)) view->playCheer();
  // Place the others on the sides to which placeHealedSquadInFrontOf() lets them leap. Otherwise they would
  // fly through each other.
  float side = 1;
  for (auto& member : player().squad.CharacterInstances) {
    if (member == leader) continue;
    placeBeside(*member, side, side == leaderSide ? 2.f : 1.f);
    side = -side;
  }
}

// Lets the squad leap in front of the fallen boss: behind the boss, the camera would not see the squad.
void letSquadLeapAndCheer(const CharacterInstance& boss, Vector3 toCamera) {
  placeHealedSquadInFrontOf(boss, toCamera);
  for (auto& member : player().squad.CharacterInstances) {
    const auto view = viewOf(member);
    if (!view) continue;
    view->playLeapToNewPosition(member == activeMonster() ? BossFightEnding::heightOfCheeringLeader() : 0);
    view->playCheer();
  }
  PlayerView::Binder::EffectSystem->playEffectStatic(activeMonster()->getHeadLevelWorldPos(),
                                                     data::EffectType::ConfettiExplosion, 2);
}

bool isSceneShown() {
  return PlayerView::Binder::RoomView && activeRoom() &&
         camera().VirtualCameraController->isDeathCameraActive();
}

// Cuts to the camera of the street. Hides dead bosses, because this camera may stand where they lie.
void returnToStreet() {
  if (!isSceneShown()) return;
  hideDeadBossesExcept({});
  for (auto& member : player().squad.CharacterInstances) {
    if (const auto view = viewOf(member)) view->standOnGround();
  }
  camera().VirtualCameraController->stopDeathCamera();
}
}  // namespace

// A tap can end the scene early, but not before the squad cheers. If the player has beaten the boss before,
// the scene ends without cheers. The camera then stays where it is until the next transition calls
// leaveFallenBoss().
Routine<> TransitionSystem::celebrateVictory() {
  const Fighter boss = fallenBoss();
  if (!boss) co_return;
  const Vector3 toCamera{0, 0, activeMonster()->position().z < boss->position().z ? 1.f : -1.f};
  const Token freeView = closeBottomPanel();  // the panel would hide the cheering squad
  Token chestWaits = holdBackBossChest();

  const bool isKnown = wasBeatenBefore(*boss);
  const Fall& fall = isKnown ? fallOfKnownBoss : fallOfNewBoss;
  startSlowMotion(fall);
  hideDeadBossesExcept(boss);  // its clones could lie in front of it
  letSquadWatchBossFall(*boss, toCamera);
  endingCamera().cutToFallingBoss(*boss, toCamera);
  if (const auto view = viewOf(boss)) view->turnAtOnce(toCamera);
  Token isHastened = hastenFall(boss, fall.bossSpeed);
  co_await seconds(fall.lasts);
  isHastened.release();

  chestWaits.release();
  if (!isKnown) {
    endingCamera().moveToCheeringSquad(*boss, toCamera, cameraMoves, cheers());
    letSquadLeapAndCheer(*boss, toCamera);
    co_await skippableByTap(until([this, end = clock().time + cheers()] { return clock().time >= end; }),
                            shortestCheer);
  }
  camera().PopBossMoodTransition();
}

// Whether the squad fights on while the boss still falls: in a frenzy, and after a boss that the player has
// beaten before, unless other streets must be loaded.
bool TransitionSystem::fightsOnWhileBossFalls() {
  if (player().squad.BerserkActive) return true;
  const Fighter boss = fallenBoss();
  return boss && wasBeatenBefore(*boss) && !mustLoadStreetsFor(player().progress.getCurrentFloor());
}

// The squad fights on at once, so the camera shows the falling boss only for a moment, and returns earlier if
// the monster runs out of the picture.
Routine<> TransitionSystem::glanceAtFallenBoss() {
  const Fighter boss = fallenBoss();
  if (!boss) co_return;
  if (!player().squad.BerserkActive) camera().PopBossMoodTransition();
  startSlowMotion(fallOfKnownBoss);
  if (const auto view = viewOf(boss)) view->turnTowardsCamera();
  endingCamera().turnToFallingBoss(*boss);
  const Token thenStreet(returnToStreet);
  const double end = clock().time + glance;
  co_await until([this, end] { return clock().time >= end || endingCamera().isMonsterNearEdge(); });
}

void leaveFallenBoss() {
  if (!isSceneShown()) return;
  hideSquadExceptLeader();
  returnToStreet();
}
}  // namespace PlayerView
