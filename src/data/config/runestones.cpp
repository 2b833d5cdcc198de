#include "data/config/runestones.h"

#include <algorithm>

#include "core/numbers/lang_util.h"
#include "data/tables/find.h"
#include "engine/content/check.h"
#include "engine/content/resources.h"

namespace App::ConfigRunestones {
namespace {
const bool registeredAtStart = registerTableToCheck<SharedData>(SharedData::table);
}

const std::vector<SharedData>& RUNESTONES() {
  static const auto runestones = resources().table<SharedData>(SharedData::table);
  return runestones;
}

const SharedData* GetRunestoneData(std::string_view id) { return findBy(RUNESTONES(), &SharedData::Id, id); }

std::vector<const SharedData*> GetRunestonesForSkillType(SkillType skill) {
  std::vector<const SharedData*> found;
  for (auto& runestone : RUNESTONES()) {
    if (runestone.LinkedToSkill == skill) found.push_back(&runestone);
  }
  std::ranges::stable_sort(found, {}, &SharedData::UnlockRank);
  return found;
}

int GetRunestoneOrderNumberForSkillType(std::string_view id, SkillType skill) {
  const auto runestones = GetRunestonesForSkillType(skill);
  const auto found = std::ranges::find_if(runestones, [&](auto* one) { return one->Id == id; });
  return found == runestones.end() ? -1 : static_cast<int>(found - runestones.begin());
}

const SharedData* GetRandomRunestoneOfRarity(int rarity) {
  std::vector<const SharedData*> found;
  for (auto& runestone : RUNESTONES()) {
    if (runestone.Rarity == rarity) found.push_back(&runestone);
  }
  return LangUtil::GetRandomValueFromList(found);
}
}  // namespace App::ConfigRunestones
