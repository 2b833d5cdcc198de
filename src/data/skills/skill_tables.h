#pragma once
#include "data/skills/skill_data.h"
#include "data/tables/ids.h"

namespace data {
// A table of skills. Its constructor fills in values that content leaves out, and throws if a skill is wrong.
template <class Row>
class SkillDatabase : public TypedDatabase<Row> {
 public:
  SkillDatabase() = default;
  explicit SkillDatabase(std::vector<Row> rows);
};

// The skills of one character. m_id is the id of the character.
struct ICharacterSkillData {
  FreeText m_id;
  std::vector<SkillData> m_skills;
  WORDS(m_id)
  LINES(m_skills)
  FIELDS(m_id, m_skills)
};
struct MonsterSkillData : ICharacterSkillData {
  static constexpr std::string_view table = "Data/DatabaseObjects/MonsterSkillDatabase";
  void checkContent() const;
};
struct EnemySkillData : ICharacterSkillData {
  static constexpr std::string_view table = "Data/DatabaseObjects/EnemySkillDatabase";
  void checkContent() const;
};
struct PetSkillData : ICharacterSkillData {
  static constexpr std::string_view table = "Data/DatabaseObjects/PetSkillDatabase";
  void checkContent() const;
};
using MonsterSkillDatabase = SkillDatabase<MonsterSkillData>;
using EnemySkillDatabase = SkillDatabase<EnemySkillData>;
using PetSkillDatabase = SkillDatabase<PetSkillData>;

// A skill that works by itself, such as a squad perk. The fields describe level 1, and `m_skillTree` the
// higher levels.
struct PerkSkillData : SkillData {
  static constexpr std::string_view table = PerkId::referencedKind();
  void checkContent() const;
};
using PerkSkillDatabase = SkillDatabase<PerkSkillData>;

// A rule that a boss hunt adds to the fight. It works like a skill.
struct EventRuleEffectData : SkillData {
  static constexpr std::string_view table = "Data/DatabaseObjects/EventRuleEffectDatabase";
};
using EventRuleEffectDatabase = SkillDatabase<EventRuleEffectData>;
}  // namespace data
