#include "player/profile/progress.h"

#include <algorithm>

#include "data/config/app.h"
#include "data/enums/skill_type.h"
#include "engine/fields/sanitise.h"
#include "online/records/profile.h"
#include "player/profile/hero_stats.h"

namespace GameLogic {
Progress::Progress() = default;
Progress::Progress(const Progress&) = default;
Progress::~Progress() = default;

void Progress::sanitise() {
  for (int* district : {&BossTrain.ActivationFloor, &BossTrain.PendingJumpToFloorWithBoss,
                        &BossTrain.NumBossFloorsCompleted, &LastStartingFloor, &DistrictInCity})
    *district = std::min(*district, online::maxDistrict);
  clampFromZeroTo(1000, NumPendingRankUpCeremonies, BossTrain.ChargesRemaining, BossTrain.ChargesTotal);
}

bool Progress::hasCompletedTutorial(std::string_view id) const {
  return App::ConfigApp::CHEAT_SKIP_TUTORIALS || std::ranges::count(CompletedTutorials, id) > 0;
}
bool Progress::hasCompletedAllTutorialsInCategory(std::span<const std::string_view> ids) const {
  return std::ranges::all_of(ids, [&](std::string_view id) { return hasCompletedTutorial(id); });
}

bool Progress::hasExploredDungeon(const std::string& dungeonId) const {
  return std::ranges::count(DungeonExplored, dungeonId) > 0;
}
bool Progress::hasUnlockedSkill(data::SkillType skill) const {
  return skill == data::SkillType::NONE || std::ranges::count(UnlockedSkills, skill) > 0;
}
bool Progress::hasEncounteredCharacterType(data::CharacterType type) const {
  return type == data::CharacterType::UNSPECIFIED ||
         CumulativeHeroStats->CharacterTypeKillCounts.contains(type);
}

int Progress::getHighestFloorReached() const { return CumulativeHeroStats->HighestFloor; }
void Progress::recordReachedDistrict(int district) {
  for (auto* stats : {&*CumulativeHeroStats, &*NonCumulativeHeroStats})
    stats->HighestFloor = std::max(stats->HighestFloor, district + 1);
}
}  // namespace GameLogic
