#pragma once
#include "data/economy/missions.h"

namespace data {
// Returns the mission of the set that has this name, even if its index has changed. `place` is its old index,
// and is used only if `name` is empty, as in old profiles. Null if the set no longer has this mission.
const MissionSetsData::MissionRewardData* findMission(const MissionSetsData&, std::string_view name,
                                                      int place);

// Returns how much the mission requires of a player. `whenItCame` is what it required when he got it (0:
// unknown). If the content requires more since then, the old number counts.
int requirementOf(const MissionsData&, int whenItCame);
}  // namespace data
