// What happens after the player has won a district.
#include <algorithm>

#include "data/enums/effect_type.h"
#include "fight/commands/character_control.h"
#include "flow/staging.h"
#include "flow/transition_system.h"
#include "online/game/online_service_manager.h"
#include "player/commands/ask.h"
#include "player/commands/execute.h"
#include "player/commands/save.h"
#include "player/prestige/prestige.h"
#include "view/characters/character_view.h"
#include "view/effects/effect_system.h"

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

Fighter fallenBoss() {
  const auto& all = activeRoom()->ActiveCharacters;
  const auto found =
      std::ranges::find_if(all, [](auto& one) { return one && one->IsBoss && !one->IsBossClone; });
  return found == all.end() ? Fighter() : *found;
}

// Throws the squad back: monsters that have just struck stand partly in the boss, and would hide its fall.
void pushSquadOutOfBoss() {
  constexpr float speed = 25;
  const auto boss = fallenBoss();
  if (!boss) return;
  for (auto& member : player().squad.CharacterInstances)
    execute(CmdPushCharacter(member, groundDirection(boss->position(), member->position()) * speed));
}

void letSquadLeapToBoss() {
  const auto boss = fallenBoss();
  if (!boss) return;
  const float eye = camera().MainCamera->object().position().z;
  placeHealedSquadInFrontOf(*boss, {0, 0, eye < boss->position().z ? -1.f : 1.f});
  for (auto& member : player().squad.CharacterInstances) {
    const bool isLeader = member == activeMonster();
    const float height = isLeader ? camera().VirtualCameraController->heightOfCheeringLeader() : 0;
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
  pushSquadOutOfBoss();
  co_await seconds(VirtualCameraController::bossFalls);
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
  if (activeRoom()->MainBossSummoned && !player().squad.BerserkActive) co_await celebrateVictory();
  co_await waitWithOverlay(std::move(isAnswered));
  if (player().squad.BerserkActive) {
    co_await berserkFloorTransitionRoutine();
  } else {
    enqueueCriticalTransition(districtTransitionRoutine());
  }
}
}  // namespace PlayerView
