#pragma once
#include "data/economy/missions.h"

namespace data {
// Returns the mission with this name; if the name is empty, the one at index `place`. Null if there is none.
const MissionSetsData::MissionRewardData* findMission(const MissionSetsData&, std::string_view name,
                                                      int place);

// Returns the number that completes the mission: the current one or, if lower and not 0, `oldRequirement`.
int requirementAtMost(const MissionsData&, int oldRequirement);
}  // namespace data
