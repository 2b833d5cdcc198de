#pragma once
#include "data/economy/missions.h"

namespace data {
// Returns the mission with this name; if the name is empty, the one at `indexIfUnnamed`. Null if there is
// none.
const MissionSetsData::MissionRewardData* findMission(const MissionSetsData&, std::string_view name,
                                                      int indexIfUnnamed);
}  // namespace data
