// What happens after the player has won a district.
#include <algorithm>

#include "data/enums/effect_type.h"
#include "fight/characters/physics_body.h"
#include "fight/commands/character_control.h"
#include "fight/dungeon/boss_fight.h"
#include "flow/staging.h"
#include "flow/transition_system.h"
#include "online/game/online_service_manager.h"
#include "player/commands/ask.h"
#include "player/commands/execute.h"
#include "player/commands/save.h"
#include "player/prestige/prestige.h"
#include "view/characters/character_view.h"
#include "view/effects/effect_system.h"
#include "view/room/boss_fight_ending.h"

namespace PlayerView {
using namespace GameLogic;

namespace {
// Reports the victory to the server. The returned function returns false while the game has to wait for the
// answer.
std::function<bool()> reportVictory() {
  // The districts of a frenzy are reported to the server together, when the frenzy ends.
  if (player().squad.BerserkActive) return [] { return true; };
  const auto told = GameLogic::sendInBackground(online::requests::CompleteFloor{});
  // Save the next district only after the request CompleteFloor: at this request, the server counts the last
  // saved district as won.
  execute(CmdSavePlayerDataToOnlineStorage());
  return [told] { return told.IsComplete(); };
}

Ref<CharacterView> viewOf(Fighter member) {
  return PlayerView::Binder::RoomView->getCharacterViewForCharacter(member);
}

// Returns the defeated boss that the player sees. If there were several bosses, the others are hidden.
Fighter fallenBoss() {
  const auto& all = activeRoom()->ActiveCharacters;
  const auto found = std::ranges::find_if(all, [](auto& one) {
    const auto view = one && one->IsBoss ? viewOf(one) : nullptr;
    return view && !view->IsHidden;
  });
  return found == all.end() ? Fighter() : *found;
}

// After a victory, a camera shows how the boss falls. Returns the direction along the street from the boss to
// this camera.
Vector3 directionToCamera() {
  return {0, 0, camera().VirtualCameraController->m_bossDeathCamera->offset.z < 0 ? -1.f : 1.f};
}

// Places the squad behind the falling boss, with the leader beside its shoulder. The camera has just cut to
// the boss's other side: monsters that stayed there would fill the foreground with their backs.
void letSquadWatchBossFall() {
  const auto boss = fallenBoss();
  if (!boss) return;
  const Vector3 place = boss->position(), toCamera = directionToCamera();
  float side = place.x > 0 ? -1.f : 1.f;  // where the street has more space
  const auto placeBehind = [&](CharacterInstance& member) {
    if (member.IsDead) return;
    CmdInterruptCharacter(member, true);  // a skill would carry it back to the boss
    const float apart = boss->Radius() + member.Radius();
    SceneObject& body = member.PhysicsBody->object();
    body.setPosition(
        nearestWalkablePoint(body.scene(), place + Vector3{side * apart, 0, 0} - toCamera * apart));
    body.setRotation(Quaternion::looking(toCamera));
    CmdSetCharacterVelocityAndFacing(member, {}, toCamera);
    if (const auto view = viewOf(member)) view->turnAtOnce(toCamera);
    side = -side;
  };
  const auto leader = activeMonster();
  if (leader) placeBehind(*leader);
  for (auto& member : player().squad.CharacterInstances) {
    if (member != leader) placeBehind(*member);
  }
}

void letSquadLeapToBoss() {
  const auto boss = fallenBoss();
  if (!boss) return;
  placeHealedSquadInFrontOf(*boss, directionToCamera());
  for (auto& member : player().squad.CharacterInstances) {
    const bool isLeader = member == activeMonster();
    const float height = isLeader ? BossFightEnding::heightOfCheeringLeader() : 0;
    if (const auto view = viewOf(member)) view->playLeapToNewPosition(height);
  }
}

void cheer() {
  for (auto& member : player().squad.CharacterInstances) {
    if (const auto view = viewOf(member)) view->playCheer();
  }
  PlayerView::Binder::EffectSystem->playEffectStatic(activeMonster()->getHeadLevelWorldPos(),
                                                     data::EffectType::ConfettiExplosion, 2);
}
}  // namespace

// Shows how the squad cheers after a victory over a boss. A tap can end the scene early.
Routine<> TransitionSystem::celebrateVictory() {
  constexpr double cheers = 0.5;
  const Token freeView = closeBottomPanel();  // the panel would hide the cheering squad
  letSquadWatchBossFall();
  co_await seconds(BossFightEnding::bossFalls);
  // Let the squad leap in front of the fallen boss: behind the boss, the camera would not see the squad.
  letSquadLeapToBoss();
  cheer();
  co_await skippableByTap(until([] { return !camera().VirtualCameraController->isDeathCameraActive(); }),
                          cheers);
  camera().PopBossMoodTransition();
}

Routine<> TransitionSystem::roomCompletionRoutine() { return leaveCompletedDistrict(reportVictory()); }

Routine<> TransitionSystem::leaveCompletedDistrict(std::function<bool()> isAnswered) {
  UpgradeDistrictMilestone(player());
  if (isBossFight() && !player().squad.BerserkActive) co_await celebrateVictory();
  co_await waitWithOverlay(std::move(isAnswered));
  if (player().squad.BerserkActive) {
    co_await berserkFloorTransitionRoutine();
  } else {
    enqueueCriticalTransition(districtTransitionRoutine());
  }
}
}  // namespace PlayerView
