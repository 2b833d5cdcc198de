#include "data/skills/skill_tables.h"

#include <algorithm>
#include <type_traits>

#include "data/skills/skill_texts.h"
#include "engine/content/check.h"
#include "engine/formats/utf8.h"

namespace data {
namespace {
void setTextKeys(SkillTexts& texts, const std::string& keyPrefix) {
  texts.m_translateStringIdName = keyPrefix + "_NAME";
  texts.m_translateStringIdDescription = keyPrefix + "_DESC";
}

// Sets the text keys of a monster's skills, such as DINO_SKILL_0_BASE_NAME and DINO_SKILL_0_NODE_2_DESC.
void setAllTextKeys(MonsterSkillData& monster) {
  for (size_t s = 0; s < monster.m_skills.size(); ++s) {
    SkillData& skill = monster.m_skills[s];
    const std::string key = upperCase(monster.m_id) + "_SKILL_" + std::to_string(s);
    setTextKeys(skill, key + "_BASE");
    for (size_t n = 0; n < skill.m_skillTree.size(); ++n) {
      setTextKeys(skill.m_skillTree[n], key + "_NODE_" + std::to_string(n));
    }
  }
}
// Sets the keys of a perk's texts, such as PERK_ATK_INCREASE_ATTACK_DAMAGE_1_NAME.
void setAllTextKeys(PerkSkillData& perk) {
  // Only perks that the player buys have texts, not those that the game gives every squad.
  if (perk.m_id.starts_with("perk_")) setTextKeys(perk, upperCase(perk.m_id));
}
template <class Row>
void setAllTextKeys(Row&) {}

// Throws if a description names a part or a field that the skill does not have.
void checkNumbersInTexts(const SkillData& skill) {
  const auto check = [&](const SkillTexts& texts) {
    for (auto& value : texts.m_translatedStringVals) numbersOf(value, skill, {}, {});
  };
  check(skill);
  for (auto& node : skill.m_skillTree) check(node);
}

// Fills in the values that content leaves out. Throws if a skill is wrong.
template <class Row>
std::vector<Row> completeSkills(std::vector<Row> rows) {
  const auto check = [](SkillData& skill, const std::string& place) {
    fillMissingValues(skill);
    try {
      checkSkill(skill);
      for (auto& node : skill.m_skillTree) interpolateMissingLevels(node.m_levels);
      checkNumbersInTexts(skill);
    } catch (const std::runtime_error& error) {
      throw std::runtime_error(place + skill.m_id + ": " + error.what());
    }
  };
  for (auto& row : rows) {
    setAllTextKeys(row);
    if constexpr (std::is_base_of_v<SkillData, Row>) {
      check(row, "");
    } else {
      for (auto& skill : row.m_skills) check(skill, row.m_id + ": ");
    }
  }
  return rows;
}

bool changesNothing(const SkillTreeNodeLevelData& level) { return level.m_changes.empty(); }
}  // namespace

void MonsterSkillData::checkContent() const {
  for (const auto& skill : m_skills) {
    if (skill.m_skillTree.empty())
      throw std::runtime_error("m_skillTree: nothing can be learnt for " + m_id + "'s " + skill.m_id);
    for (const auto& node : skill.m_skillTree)
      if (node.m_levels.empty() || std::ranges::any_of(node.m_levels, changesNothing))
        throw std::runtime_error("m_skillTree: a level of " + skill.m_id + "'s " + node.m_id +
                                 " is missing, or changes nothing");
  }
  if (m_skills.size() != 3) throw std::runtime_error(m_id + " must have three skills, one for each button");
  std::vector<KindAndName> needed{{MonsterId::referencedKind(), m_id}};
  const auto texts = [&](const SkillTexts& of) {
    for (const auto& key : {of.m_translateStringIdName, of.m_translateStringIdDescription}) {
      needed.push_back({"text", key});
    }
  };
  MonsterSkillData named = *this;
  setAllTextKeys(named);
  for (const auto& skill : named.m_skills) {
    texts(skill);
    for (const auto& node : skill.m_skillTree) texts(node);
  }
  checkNamesExist(needed);
}
void PerkSkillData::checkContent() const {
  PerkSkillData named = *this;
  setAllTextKeys(named);
  if (!named.m_translateStringIdName.empty())
    checkNamesExist(
        {{"text", named.m_translateStringIdName}, {"text", named.m_translateStringIdDescription}});
}
void EnemySkillData::checkContent() const { checkNamesExist({{CharacterId::referencedKind(), m_id}}); }
void PetSkillData::checkContent() const { checkNamesExist({{PetId::referencedKind(), m_id}}); }

template <class Row>
SkillDatabase<Row>::SkillDatabase(std::vector<Row> rows)
    : TypedDatabase<Row>(completeSkills(std::move(rows))) {}
template class SkillDatabase<MonsterSkillData>;
template class SkillDatabase<EnemySkillData>;
template class SkillDatabase<PetSkillData>;
template class SkillDatabase<PerkSkillData>;
template class SkillDatabase<EventRuleEffectData>;
}  // namespace data
