#include "player/commands/runestones.h"

#include <algorithm>

#include "engine/system/log.h"
#include "player/binder.h"
#include "player/events/collection_events.h"
#include "player/items/owned_runestones.h"
#include "player/profile/player.h"
#include "player/profile/save_service.h"

namespace GameLogic {
bool CmdGainRunestone(const std::string& runestoneId) {
  if (!App::ConfigRunestones::GetRunestoneData(runestoneId)) return false;
  Player& player = GameLogic::player();
  std::erase(player.progress.PendingRankUpRunestoneUnlocks, runestoneId);
  if (auto* known = getRunestoneInstance(player, runestoneId)) {
    CmdRankUpRunestone(*known);
    while (known->canEvolve()) CmdEvolveRunestone(*known);
    return true;
  }
  auto& stone = player.collection.Runestones.RunestoneInstances.emplace_back(
      RunestoneState{.Id = runestoneId, .Unlocked = true});
  saveSoon();
  collectionEvents().RunestoneGained(stone);
  return true;
}

void CmdRankUpRunestone(RunestoneInstance& stone) {
  if (stone.isAtMaxLevel())
    return logWarning("Runestone already at max level, cannot rank-up: " + std::string(stone.Id));
  ++stone.Rank;
  saveSoon();
  collectionEvents().RunestoneRankUpped(stone);
}

void CmdEvolveRunestone(RunestoneInstance& stone) {
  if (stone.isAtMaxLevel()) return;
  if (stone.getCompletedRankUpsForNextEvolve() >= stone.getRequiredRankUpsForNextEvolve()) ++stone.Level;
  saveSoon();
  collectionEvents().RunestoneLevelUpped(stone);
}

void CmdUnlockRunestone(RunestoneInstance& stone) {
  if (std::exchange(stone.Unlocked, true)) return;
  saveSoon();
  collectionEvents().RunestoneUnlocked(stone);
}

void CmdSelectRunestone(data::SkillType skill, RunestoneSelectionSource source,
                        Ref<RunestoneInstance> stone) {
  auto& chosen = player().collection.Runestones.SelectedRunestones;
  std::erase_if(chosen, [&](auto& one) {
    const auto* kind = App::ConfigRunestones::GetRunestoneData(one.Id);
    return one.Source == source && kind && kind->LinkedToSkill == skill;
  });
  if (stone) chosen.push_back({stone->Id, source});
  saveSoon();
  collectionEvents().RunestoneSelected(stone);
}

void CmdInspectRunestone(RunestoneInstance& stone) {
  stone.InspectedByPlayer = true;
  saveSoon();
  collectionEvents().RunestoneInspected(stone);
}
}  // namespace GameLogic
