#include "data/characters/skill_break.h"

#include <stdexcept>

#include "data/tables/find.h"

namespace data {
namespace {
constexpr const char *monsters = "m_monsterTimes", *mechs = "m_mechTimes";
}

SkillBreakConfig::SkillBreakConfig(std::vector<SkillBreakData> rows) : TypedDatabase(std::move(rows)) {
  for (const char* list : {monsters, mechs}) {
    const auto* row = GetDefinitionByStringId(list);
    if (!row || row->m_times.empty())
      throw std::runtime_error(std::string(list) + " needs at least one line");
  }
}

const SkillBreakData::CharacterTimes& SkillBreakConfig::GetCharacterTimes(
    std::string_view lowerCaseTemplateName, bool isMonsterNotMachine) const {
  const auto& times = GetDefinitionByStringId(isMonsterNotMachine ? monsters : mechs)->m_times;
  const auto* found = findBy(times, &SkillBreakData::CharacterTimes::Id, lowerCaseTemplateName);
  return found ? *found : times.front();
}
}  // namespace data
