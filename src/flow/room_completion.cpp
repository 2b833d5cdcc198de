// A district is won.
#include <algorithm>

#include "data/enums/effect_type.h"
#include "flow/staging.h"
#include "flow/transition_system.h"
#include "logic/commands/ask.h"
#include "logic/commands/execute.h"
#include "logic/commands/save.h"
#include "logic/player/prestige.h"
#include "online/game/online_service_manager.h"
#include "view/characters/character_view.h"
#include "view/effects/effect_system.h"

namespace PlayerView {
using namespace GameLogic;

namespace {
// The server keeps how far the player has come, and the city's gifts for it. The fight waits for it only
// behind the overlay, which comes when it takes longer. It hears of it before any save can say that the
// player is in the next district, or it would count that one. The profile follows at once: who is cut off
// before that meets the boss again.
std::function<bool()> tellServer() {
  if (player().squad.BerserkActive) return [] { return true; };
  const auto told = GameLogic::tellServer(online::requests::CompleteFloor{});
  execute(CmdSavePlayerDataToOnlineStorage());
  return [told] { return told.IsComplete(); };
}

Ref<CharacterView> viewOf(Fighter member) {
  return PlayerView::Binder::RoomView->getCharacterViewForCharacter(member);
}

void leapBeforeBoss() {
  const auto& others = activeRoom()->ActiveCharacters;
  const auto boss =
      std::ranges::find_if(others, [](auto& one) { return one && one->IsBoss && !one->IsBossClone; });
  if (boss == others.end()) return;
  const float eye = camera().MainCamera->object().position().z;
  CallSquadBefore(**boss, {0, 0, eye < (*boss)->position().z ? -1.f : 1.f});
  for (auto& member : player().squad.CharacterInstances) {
    if (const auto view = viewOf(member)) view->leapToBody();
  }
}

void cheer() {
  for (auto& member : player().squad.CharacterInstances) {
    if (const auto view = viewOf(member)) view->celebrate();
  }
  PlayerView::Binder::EffectSystem->playEffectStatic(activeMonster()->getHeadLevelWorldPos(),
                                                     data::EffectType::ConfettiExplosion, 2);
}
}  // namespace

// The boss falls. The squad leaps over him, who would hide it from the player, and cheers. Who helps
// leaves, and the street is there again. The server has all that time to answer.
Routine<> TransitionSystem::triumph() {
  constexpr double falls = 1.1, cheers = 0.5;
  co_await seconds(falls);
  leapBeforeBoss();
  cheer();
  co_await orTapped(until([] { return !camera().VirtualCameraController->ShowsFallen(); }), cheers);
  camera().PopBossMoodTransition();
}

Routine<> TransitionSystem::roomCompletionRoutine() { return leaveDistrict(tellServer()); }

Routine<> TransitionSystem::leaveDistrict(std::function<bool()> isTold) {
  UpgradeDistrictMilestone(player());
  if (activeRoom()->MainBossSummoned && !player().squad.BerserkActive) co_await triumph();
  co_await behindOverlay(std::move(isTold));
  if (player().squad.BerserkActive) {
    co_await berserkFloorTransitionRoutine();
  } else {
    enqueueCriticalTransition(districtTransitionRoutine());
  }
  freePlace();
}
}  // namespace PlayerView
