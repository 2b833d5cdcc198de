#include "data/skills/skill_tables.h"

#include <algorithm>
#include <type_traits>

namespace data {
namespace {
std::string upperCase(std::string text) {
  std::ranges::transform(text, text.begin(), [](char c) { return c >= 'a' && c <= 'z' ? c - 'a' + 'A' : c; });
  return text;
}

// DINO_SKILL_0_BASE_NAME, DINO_SKILL_0_NODE_2_DESC: a monster's texts follow from where they stand.
void nameTexts(CharacterSkillData& monster) {
  const auto name = [](SkillTexts& texts, const std::string& place) {
    texts.m_translateStringIdName = place + "_NAME";
    texts.m_translateStringIdDescription = place + "_DESC";
  };
  for (size_t s = 0; s < monster.m_skills.size(); ++s) {
    SkillData& skill = monster.m_skills[s];
    const std::string key = upperCase(monster.m_id) + "_SKILL_" + std::to_string(s);
    name(skill, key + "_BASE");
    for (size_t n = 0; n < skill.m_skillTree.size(); ++n)
      name(skill.m_skillTree[n], key + "_NODE_" + std::to_string(n));
  }
}

template <class Row>
std::vector<Row> checked(std::vector<Row> rows) {
  for (auto& row : rows) {
    if constexpr (std::is_same_v<Row, MonsterSkillData>) nameTexts(row);
    try {
      if constexpr (std::is_base_of_v<SkillData, Row>)
        checkChanges(row);
      else
        std::ranges::for_each(row.m_skills, checkChanges);
    } catch (const std::runtime_error& error) {
      throw std::runtime_error(std::string(Row::table) + ": " + row.m_id + ": " + error.what());
    }
  }
  return rows;
}
}  // namespace

template <class Row>
CharacterSkillDatabase<Row>::CharacterSkillDatabase(std::vector<Row> rows)
    : TypedDatabase<Row>(checked(std::move(rows))) {}
template class CharacterSkillDatabase<MonsterSkillData>;
template class CharacterSkillDatabase<EnemySkillData>;
template class CharacterSkillDatabase<PetSkillData>;

PerkSkillDatabase::PerkSkillDatabase(std::vector<PerkSkillData> rows)
    : TypedDatabase(checked(std::move(rows))) {}
}  // namespace data
