// The scene after a victory over a boss: the boss falls in slow motion beside the squad's leader, who cheers.
// celebrateVictory() leads it, and tells the camera, the boss, the squad and the chest what to do.
#include <algorithm>
#include <cmath>
#include <iterator>

#include "data/enums/effect_type.h"
#include "fight/characters/physics_body.h"
#include "fight/commands/character_control.h"
#include "fight/dungeon/boss_fight.h"
#include "fight/phases/time_system.h"
#include "fight/squad/boss_fight_places.h"
#include "flow/staging.h"
#include "flow/transition_system.h"
#include "ui/hud/task_panel.h"
#include "view/audio/monster_voices.h"
#include "view/characters/character_animation.h"
#include "view/characters/character_view.h"
#include "view/city/city_view.h"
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
constexpr Fall fallOfNewBoss{1.1, 0.4, 1.7f}, fallOfKnownBoss{0.5, 0.4, 3};
constexpr double othersWait = 0.3;     // from the leader's leap until the others leap, and hide the treasure
constexpr double cameraMoves = 0.6;    // from then on, until the camera shows the whole squad
constexpr double shortestCheer = 0.2;  // from then on, until a tap can end the scene
constexpr double glance = 0.85;        // how long the camera shows the dead boss while the squad fights on
// From the leader's leap until the squad moves on.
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

// Lets the boss fall faster while the token lives. Call it a frame after the defeat: if the boss wound up for
// a skill, its animation gets its usual speed back only then.
[[nodiscard]] Token hastenFall(Fighter boss, float speed) {
  const auto view = viewOf(boss);
  const auto animator = view && view->Animation ? view->Animation->animator() : nullptr;
  if (!animator) return {};
  animator->speed = speed;
  return Token([animator = Ref<Animator>(animator)] {
    if (animator) animator->speed = 1;
  });
}

// The direction from the fighters to the camera, which stays on the side from which the player has seen the
// fight.
constexpr Vector3 toCamera{0, 0, -1};

// Returns where the leader stands: on its side of the boss, as in the fight, but farther before it.
Vector3 placeOfWinner(const CharacterInstance& leader, const CharacterInstance& boss) {
  constexpr float aside = 1.1f, before = 0.5f;  // as shares of the distance in the fight
  const Vector3 fought = placeAgainstBoss(leader, boss) - boss.position();
  return boss.position() + Vector3{aside * fought.x, fought.y, fought.z} +
         toCamera * (before * length(fought));
}

// Lets a monster stand at this place, and turn to the camera. Turns it at once: the clip of an attack could
// turn the monster's back to the camera.
Ref<CharacterView> placeBeforeCamera(Vector3 place, CharacterInstance& member) {
  CmdInterruptCharacter(member, true);  // a skill would carry it back to the boss
  SceneObject& body = member.PhysicsBody->object();
  body.setPosition(nearestWalkablePoint(body.scene(), place));
  body.setRotation(Quaternion::looking(toCamera));
  CmdSetCharacterVelocityAndFacing(member, {}, toCamera);
  const auto view = viewOf(member);
  if (view) view->turnAtOnce(toCamera);
  return view;
}

// The leader stands beside the boss, and the others behind it. Nobody cheers before the boss lies.
void letSquadWatchBossFall(const CharacterInstance& boss) {
  for (auto& member : player().squad.CharacterInstances) {
    if (member->IsDead) continue;
    const bool leads = member == activeMonster();
    const auto view =
        placeBeforeCamera(leads ? placeOfWinner(*member, boss) : placeAgainstBoss(*member, boss), *member);
    if (view && view->Animation) view->Animation->blendToResetState();
  }
}

// Lets the boss's treasure burst out of it, and its chest, if the server has granted one. Returns the effect.
Ref<PoolableParticleSystem> letTreasureBurstOut(CharacterInstance& boss) {
  constexpr float cameraKick = 7, kickSeconds = 0.5f;
  const auto view = viewOf(boss);
  if (!view) return {};
  camera().shakeCamera(cameraKick, kickSeconds);
  const Vector3 seen = camera().MainCamera->toViewport(view->topOfMovingHead());
  if (hud().TaskPanel) hud().TaskPanel->letBossChestComeFrom({seen.x, seen.y});
  return PlayerView::Binder::EffectSystem->playNamed("boss_pays", view->object().world());
}

// Heals the squad, and lets the leader leap for joy.
void letLeaderCheer() {
  constexpr float leapSeconds = 0.5f;
  healSquadWhereItStands();
  const auto leader = activeMonster();
  const auto winner = viewOf(leader);
  if (!winner) return;
  winner->leap(leapSeconds, BossFightEnding::leapOfWinner * winner->heightAt(winner->size()));
  winner->playCheer();
  // Otherwise, the leader cheers aloud during the fanfare. A frenzy has none.
  if (player().squad.BerserkActive) PlayMonsterVictory(leader->Prefab());
  PlayerView::Binder::EffectSystem->playEffectStatic(leader->getHeadLevelWorldPos(),
                                                     data::EffectType::ConfettiExplosion, 2);
}

// Lets the others leap to the ground before the leader and the boss.
void letOthersCheer(const CharacterInstance& boss) {
  // How far they stand before the leader, as a share of the height of both: tall monsters would otherwise
  // hide the boss.
  constexpr float before = 0.65f;
  // Where they stand, as shares of the way across the street from the boss to the leader.
  constexpr float places[] = {-0.15f, 0.72f};
  const auto leader = activeMonster();
  const auto winner = viewOf(leader);
  if (!winner) return;
  const float height = winner->heightAt(winner->size());
  const float* next = places;
  for (auto& member : player().squad.CharacterInstances) {
    if (member == leader || next == std::end(places)) continue;
    const auto view = viewOf(member);
    const float both = height + (view ? view->heightAt(view->size()) : 0);
    Vector3 place = leader->position() + toCamera * (before * both);
    place.x = std::lerp(boss.position().x, leader->position().x, *next++);
    placeBeforeCamera(place, *member);
    if (!view) continue;
    view->playLeapToNewPosition();
    view->playCheer();
  }
}

// A frenzy has its own light, also during a boss fight.
void endLightOfBoss() {
  if (!player().squad.BerserkActive) camera().PopBossMoodTransition();
}

bool isSceneShown() {
  return PlayerView::Binder::RoomView && activeRoom() &&
         camera().VirtualCameraController->isDeathCameraActive();
}

// Cuts to the camera of the street. Hides dead bosses, because this camera may stand where they lie.
void returnToStreet() {
  if (!isSceneShown()) return;
  hideDeadBossesExcept({});
  camera().VirtualCameraController->stopDeathCamera();
  for (auto& member : player().squad.CharacterInstances) {
    if (const auto view = viewOf(member)) view->standOnGround();
  }
}
}  // namespace

// A tap can end the scene early, but not before the squad cheers. If the player has beaten the boss before,
// the scene ends without cheers. The camera then stays where it is until the next transition calls
// leaveFallenBoss().
Routine<> TransitionSystem::celebrateVictory() {
  const Fighter boss = fallenBoss();
  if (!boss) co_return;
  const Token freeView = closeBottomPanel();  // the panel would hide the cheering squad
  const bool isKnown = wasBeatenBefore(*boss);
  Token chestWaits = isKnown ? Token() : holdBackBossChest();
  const Fall& fall = isKnown ? fallOfKnownBoss : fallOfNewBoss;
  startSlowMotion(fall);
  hideDeadBossesExcept(boss);  // its clones could lie in front of it
  letSquadWatchBossFall(*boss);
  endingCamera().showFallingBoss(*boss);
  if (const auto view = viewOf(boss)) view->turnAtOnce(toCamera);
  co_await nextFrame();
  Token isHastened = hastenFall(boss, fall.bossSpeed);
  co_await seconds(fall.lasts);
  isHastened.release();

  if (boss) letTreasureBurstOut(*boss);
  chestWaits.release();
  if (!isKnown) {
    stageScreen().announceVictory();
    // The new chest flies to the panel. After a victory in a frenzy, it comes when the frenzy ends.
    const bool getsChest = hud().TaskPanel && !player().squad.BerserkActive;
    const Token panel = getsChest ? hud().TaskPanel->ForceOn() : Token();
    const double end = clock().time + cheers();
    letLeaderCheer();
    co_await seconds(othersWait);
    if (boss) {
      letOthersCheer(*boss);
      endingCamera().showCheeringSquad(*boss, cameraMoves);
    }
    co_await skippableByTap(until([this, end] { return clock().time >= end; }), shortestCheer);
  }
  endLightOfBoss();
}

// Whether the squad fights on while the boss still falls: after a boss that the player has beaten before,
// unless other streets must be loaded.
bool TransitionSystem::fightsOnWhileBossFalls() {
  const Fighter boss = fallenBoss();
  return boss && wasBeatenBefore(*boss) && !mustLoadStreetsFor(player().progress.getCurrentFloor());
}

// The squad fights on at once, so the camera shows the falling boss only for a moment, and returns earlier if
// the monster runs out of the picture. If another city comes next, its name appears above the boss, and the
// camera returns to the streets of that city. It waits until the next district has begun: before, the old
// streets would be shown again, for example while the server's answer is late.
Routine<> TransitionSystem::glanceAtFallenBoss() {
  const Fighter boss = fallenBoss();
  if (!boss) co_return;
  endLightOfBoss();
  startSlowMotion(fallOfKnownBoss);
  if (const auto view = viewOf(boss)) view->turnTowardsCamera();
  endingCamera().showFallingBoss(*boss);
  const int next = player().progress.getCurrentFloor();
  stageScreen().endBossBanner();
  stageScreen().announceCity(next);
  const Token thenStreet([] {
    if (!isSceneShown()) return;
    returnToStreet();
    stageScreen().endDistrictBanner();  // it would cover the monster's head
    changeStreetsAtCut();
  });
  const double lands = clock().time + fallOfKnownBoss.lasts, end = clock().time + glance;
  co_await nextFrame();
  const Token isHastened = hastenFall(boss, fallOfKnownBoss.bossSpeed);
  co_await until([this, lands] { return clock().time >= lands || endingCamera().isMonsterNearEdge(); });
  const auto treasure = boss ? letTreasureBurstOut(*boss) : Ref<PoolableParticleSystem>();
  const Token thenNoTreasure([treasure] {
    if (treasure)
      treasure->SetForceKill();  // its glow would fill the picture: it is near the street's camera
  });
  co_await until([this, end, next] {
    const bool hasNextBegun = !activeRun() || activeRun()->Floor >= next;
    return hasNextBegun && (clock().time >= end || endingCamera().isMonsterNearEdge());
  });
}

void changeStreetsAtCut() {
  const auto city = PlayerView::Binder::System<CityView>;
  if (city && city->changeStreets())
    camera().ApplyMood(player().squad.BerserkActive ? RoomCamera::frenzyMood : activeRun()->MoodId);
}

void leaveFallenBoss() {
  if (!isSceneShown()) return;
  hideSquadExceptLeader();
  returnToStreet();
}
}  // namespace PlayerView
