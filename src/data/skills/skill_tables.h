#pragma once
#include "data/skills/skill_data.h"
#include "data/tables/ids.h"

namespace data {
// Rows that are skills or hold some. What skill trees change and actions name is checked when they are read.
template <class Row>
class SkillDatabase : public TypedDatabase<Row> {
 public:
  SkillDatabase() = default;
  explicit SkillDatabase(std::vector<Row> rows);
};

// The skills of a character, by the character's id, which must be one.
struct CharacterSkillData {
  FreeText m_id;
  std::vector<SkillData> m_skills;
  WORDS(m_id)
  LINES(m_skills)
  FIELDS(m_id, m_skills)
};
struct MonsterSkillData : CharacterSkillData {
  static constexpr std::string_view table = "Data/DatabaseObjects/MonsterSkillDatabase";
  void checkContent() const;
};
struct EnemySkillData : CharacterSkillData {
  static constexpr std::string_view table = "Data/DatabaseObjects/EnemySkillDatabase";
  void checkContent() const;
};
struct PetSkillData : CharacterSkillData {
  static constexpr std::string_view table = "Data/DatabaseObjects/PetSkillDatabase";
  void checkContent() const;
};
using MonsterSkillDatabase = SkillDatabase<MonsterSkillData>;
using EnemySkillDatabase = SkillDatabase<EnemySkillData>;
using PetSkillDatabase = SkillDatabase<PetSkillData>;

// The squad's perks: each is a skill with one node in its tree, whose levels are the perk's.
struct PerkSkillData : SkillData {
  static constexpr std::string_view table = PerkId::nameKind();
  void checkContent() const;
};
using PerkSkillDatabase = SkillDatabase<PerkSkillData>;

// The rules of events, carried out by a skill.
struct EventRuleEffectData : SkillData {
  static constexpr std::string_view table = "Data/DatabaseObjects/EventRuleEffectDatabase";
};
using EventRuleEffectDatabase = SkillDatabase<EventRuleEffectData>;
}  // namespace data
