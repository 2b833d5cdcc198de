#pragma once
#include "data/economy/missions.h"

namespace data {
// Returns the mission with this name or, if it is empty, the one at `place`.
const MissionSetsData::MissionRewardData* findMission(const MissionSetsData&, std::string_view name,
                                                      int place);

// Returns what the mission requires, or `oldRequirement` if that is lower and not 0.
int requirementAtMost(const MissionsData&, int oldRequirement);
}  // namespace data
