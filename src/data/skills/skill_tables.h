#pragma once
#include "data/skills/skill_data.h"
#include "data/tables/ids.h"

namespace data {
// The skills of a character, by the character's id.
struct CharacterSkillData {
  FreeText m_id;
  std::vector<SkillData> m_skills;
  WORDS(m_id)
  LINES(m_skills)
  FIELDS(m_id, m_skills)
};
template <class Row>
class CharacterSkillDatabase : public TypedDatabase<Row> {
 public:
  CharacterSkillDatabase() = default;
  explicit CharacterSkillDatabase(std::vector<Row> rows);  // checks what the skill trees change
};

struct MonsterSkillData : CharacterSkillData {
  static constexpr std::string_view table = "Data/DatabaseObjects/MonsterSkillDatabase";
};
struct EnemySkillData : CharacterSkillData {
  static constexpr std::string_view table = "Data/DatabaseObjects/EnemySkillDatabase";
};
struct PetSkillData : CharacterSkillData {
  static constexpr std::string_view table = "Data/DatabaseObjects/PetSkillDatabase";
};
using MonsterSkillDatabase = CharacterSkillDatabase<MonsterSkillData>;
using EnemySkillDatabase = CharacterSkillDatabase<EnemySkillData>;
using PetSkillDatabase = CharacterSkillDatabase<PetSkillData>;

// The squad's perks: each is a skill with one node in its tree, whose levels are the perk's.
struct PerkSkillData : SkillData {
  static constexpr std::string_view table = PerkId::whatItNames();
};
class PerkSkillDatabase : public TypedDatabase<PerkSkillData> {
 public:
  PerkSkillDatabase() = default;
  explicit PerkSkillDatabase(std::vector<PerkSkillData>);
};

// The rules of events, carried out by a skill.
struct EventRuleEffectData : SkillData {
  static constexpr std::string_view table = "Data/DatabaseObjects/EventRuleEffectDatabase";
};
using EventRuleEffectDatabase = TypedDatabase<EventRuleEffectData>;
}  // namespace data
