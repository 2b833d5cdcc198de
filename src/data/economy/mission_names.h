#pragma once
#include "data/economy/missions.h"

namespace data {
// The mission of a set that a profile calls so, wherever it stands by now. Its place counts only where the
// profile has no name for it. None if it is not there any more.
const MissionSetsData::MissionRewardData* findMission(const MissionSetsData&, std::string_view name,
                                                      int place);

// What is asked of somebody who has this mission: never more than when it came, whatever is sent meanwhile.
int requirementOf(const MissionsData&, int whenItCame);
}  // namespace data
