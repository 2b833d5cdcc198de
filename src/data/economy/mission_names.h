#pragma once
#include "data/economy/missions.h"

namespace data {
// Returns the mission with this name or, if the name is empty, the one at index `place`. Returns null if the
// set has no such mission.
const MissionSetsData::MissionRewardData* findMission(const MissionSetsData&, std::string_view name,
                                                      int place);

// Returns the number that completes the mission: the current one, or the player's `oldRequirement` if that is
// lower. 0: he has none.
int requirementAtMost(const MissionsData&, int oldRequirement);
}  // namespace data
