#pragma once
#include "data/economy/missions.h"

namespace data {
// Returns the mission with this name; if the name is empty, the one at `indexIfUnnamed`. Null if there is
// none.
const MissionSetsData::MissionRewardData* findMission(const MissionSetsData&, std::string_view name,
                                                      int indexIfUnnamed);

// Returns how much the mission requires now, or `oldRequirement` if that is less. An `oldRequirement` of 0 is
// ignored.
int lowerRequirement(const MissionsData&, int oldRequirement);
}  // namespace data
