#include "data/characters/skill_break.h"

#include "data/tables/find.h"
#include "engine/content/check.h"

namespace data {
namespace {
const bool described = describeRecord<SkillBreakConfig>(SkillBreakConfig::resource);
}

const SkillBreakConfig::CharacterTimes& SkillBreakConfig::GetCharacterTimes(std::string_view id,
                                                                            bool isMonster) const {
  const auto& times = isMonster ? m_monsterTimes : m_mechTimes;
  const auto* found = findBy(times, &CharacterTimes::Id, id);
  return found ? *found : times.at(0);
}
}  // namespace data
