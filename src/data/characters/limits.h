#pragma once
#include "data/enums/characters.h"
#include "data/tables/typed_database.h"

namespace data {
enum class CharacterPrefab : int;
// For each stat, the share from 0 to 1 that debuffs from one kind of source, such as perks, cannot take away.
struct DebuffCapData {
  static constexpr std::string_view table = "Data/DatabaseObjects/DebuffCapDatabase";
  FreeText m_id;  // "player": for characters that fight on the player's side; "enemy": for all others
  float m_attack_damage = 0, m_attack_speed = 0, m_splash_damage = 0, m_splash_damage_radius = 0;
  float m_crit_chance = 0, m_crit_damage = 0, m_skill_damage = 0, m_skill_armour = 0, m_max_health = 0;
  float m_movement_speed = 0, m_footstep_damage = 0, m_agro = 0, m_dodge_chance = 0;
  float m_soft_currency_for_destroying_enemies = 0;

  // Returns the share of a stat that debuffs from one kind of source, such as perks, cannot take away.
  float minDebuffFactor(BaseStat) const;
  WORDS(m_id)
  FIELDS(m_id, m_attack_damage, m_attack_speed, m_splash_damage, m_splash_damage_radius, m_crit_chance,
         m_crit_damage, m_skill_damage, m_skill_armour, m_max_health, m_movement_speed, m_footstep_damage,
         m_agro, m_dodge_chance, m_soft_currency_for_destroying_enemies)
};
using DebuffCapDatabase = TypedDatabase<DebuffCapData>;

// Returns the factor by which these changes multiply a stat. Debuffs cannot lower it below `minDebuffFactor`.
double combinedBuffFactor(const std::vector<double>& changes, double minDebuffFactor);

// How a character moves and finds its way. The ids are "Monster", "Boss", "Soldier" and "Default".
struct CharacterAgentData {
  static constexpr std::string_view table = "Data/DatabaseObjects/CharacterAgentDatabase";
  FreeText m_id;
  // The character makes way for others whose number is the same or lower.
  int m_avoidencePriority = 0;
  float m_stoppingDistance = 0;  // the character stops this many metres before its destination
  float m_acceleration = 0;
  float m_angularSpeed = 0;  // how fast the character turns, in degrees a second
  WORDS(m_id)
  FIELDS(m_id, m_avoidencePriority, m_stoppingDistance, m_acceleration, m_angularSpeed)
};
using CharacterAgentDatabase = TypedDatabase<CharacterAgentData>;

std::string_view sharedRowIdOf(CharacterPrefab);
}  // namespace data
