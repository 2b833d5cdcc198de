#include "player/commands/rank_up.h"

#include <algorithm>

#include "data/config/skills.h"
#include "data/economy/squad.h"
#include "data/enums/resource_type.h"
#include "player/commands/resources.h"
#include "player/events/player_events.h"
#include "player/fight_link.h"
#include "player/game_state.h"
#include "player/profile/player.h"
#include "player/profile/ranks.h"
#include "player/tables/database.h"

namespace GameLogic {
namespace {
// Adds the skill that the player's new rank unlocks to `PendingSkillUnlocks`. Returns false if there is none.
bool addPendingSkillUnlock(Progress& progress) {
  for (const auto skill : App::ConfigSkills::ALL_HERO_SKILLS) {
    if (App::ConfigSkills::SHARED_DATA(skill).UnlockRank != progress.Rank) continue;
    if (std::ranges::count(progress.PendingSkillUnlocks, skill) || progress.hasUnlockedSkill(skill)) continue;
    progress.PendingSkillUnlocks.push_back(skill);
    return true;
  }
  return false;
}
}  // namespace

void CmdUnlockSkill(data::SkillType type) {
  Progress& progress = player().progress;
  std::erase(progress.PendingSkillUnlocks, type);
  if (!std::ranges::count(progress.UnlockedSkills, type)) progress.UnlockedSkills.push_back(type);
  fightLink().teachActiveMonster(type);
}

void CmdRankUpPlayer() {
  if (isAtMaxRank(player())) return;
  Progress& progress = player().progress;
  CmdGainResources(data::ResourceType::Xp, -xpCostOfNextRank(player()));
  ++progress.Rank;
  if (!addPendingSkillUnlock(progress)) ++progress.NumPendingRankUpCeremonies;
  playerEvents().PlayerRankUpped();
}

int takeUnseenRanksAndUnlockSkills() {
  Progress& progress = player().progress;
  const auto skills = progress.PendingSkillUnlocks;
  for (const auto skill : skills) CmdUnlockSkill(skill);
  return std::exchange(progress.NumPendingRankUpCeremonies, 0) + int(skills.size());
}

void RankSystem::enabled() { on(playerEvents().ResourcesGained, &RankSystem::onResourcesGained); }

void RankSystem::onResourcesGained(const ResourceGain& gain) {
  if (gain.type != data::ResourceType::Xp || gain.amount <= 0) return;
  while (canRankUp(player())) CmdRankUpPlayer();
}
}  // namespace GameLogic
