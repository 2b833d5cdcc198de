#pragma once
#include "data/economy/missions.h"

namespace data {
// Returns the mission with this name or, if it is empty, the one at `place`.
const MissionSetsData::MissionRewardData* findMission(const MissionSetsData&, std::string_view name,
                                                      int place);

// Returns the mission's requirement, at most `oldRequirement` unless that is 0.
int requirementAtMost(const MissionsData&, int oldRequirement);
}  // namespace data
