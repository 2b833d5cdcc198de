#pragma once
#include "data/economy/missions.h"

namespace data {
// Finds a mission in the set by its name, because its index may have changed since the profile was saved.
// Only old profiles have no name: then `place`, the index, is used. Returns null if the set no longer has the
// mission.
const MissionSetsData::MissionRewardData* findMission(const MissionSetsData&, std::string_view name,
                                                      int place);

// Returns the number that the player must reach to complete the mission. `oldRequirement` is the number that
// was valid when he got the mission; 0: unknown. If the content has changed the number since then, the lower
// one counts.
int requirementAtMost(const MissionsData&, int oldRequirement);
}  // namespace data
