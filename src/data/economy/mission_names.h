#pragma once
#include "data/economy/missions.h"

namespace data {
// Returns the mission of the set that has this name, wherever it is in the table now. `place` is used only if
// `name` is empty, as in old profiles. Null if the set no longer has this mission.
const MissionSetsData::MissionRewardData* findMission(const MissionSetsData&, std::string_view name,
                                                      int place);

// Returns how much the mission asks of a player. `whenItCame` is the number that he was given with the
// mission (0: unknown): if the content asks for more since then, the old number counts.
int requirementOf(const MissionsData&, int whenItCame);
}  // namespace data
