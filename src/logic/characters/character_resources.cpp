#include "logic/characters/character_resources.h"

#include <stdexcept>

#include "data/characters/limits.h"
#include "logic/tables/database.h"

namespace GameLogic {
using data::AiBehaviourType, data::CharacterPrefab, data::CharacterType;

namespace {
constexpr std::string_view bossSuffix = "_boss";

CharacterPrefab templateOf(const std::string& id) {
  const auto prefab = data::prefabOf(id);
  if (prefab == CharacterPrefab::UNSPECIFIED) throw std::runtime_error("no template shows the monster " + id);
  return prefab;
}
}  // namespace

const data::StatData& Character::Stats() const {
  if (MonsterData) return *MonsterData;
  if (PetData) return *PetData;
  return *EnemyData;
}

CharacterResources::CharacterResources() {
  for (auto& row : database<data::MonsterDatabase>()) {
    Character& monster = add(row.m_id);
    monster.Prefab = templateOf(row.m_id);
    monster.Type = CharacterType::Player;
    monster.CoreAiBehaviour = AiBehaviourType::HeroMelee;
    monster.MonsterData = &row;
  }
  for (auto& row : database<data::EnemyDatabase>()) {
    Character& defender = add(row.m_id);
    defender.Prefab = data::prefabOf(row.m_id);
    if (defender.Prefab == CharacterPrefab::UNSPECIFIED) defender.Prefab = CharacterPrefab::Skeleton;
    defender.Type = CharacterType::Skeleton;
    defender.CoreAiBehaviour = row.isMelee() ? AiBehaviourType::MonsterMelee : AiBehaviourType::MonsterRanged;
    defender.EnemyData = &row;
  }
  for (auto& row : database<data::MonsterDatabase>()) {
    Character& boss = add(row.m_id + std::string(bossSuffix));
    boss.Prefab = templateOf(row.m_id);
    boss.Type = CharacterType::Skeleton;
    boss.CoreAiBehaviour = AiBehaviourType::MonsterMelee;
    boss.MonsterData = &row;
  }
  for (auto& row : database<data::PetDatabase>()) {
    Character& pet = add(row.m_id);
    pet.Prefab = CharacterPrefab::Comet;
    pet.Type = CharacterType::Pet;
    pet.CoreAiBehaviour = row.m_coreBehaviour;
    pet.PetData = &row;
  }
}

Character& CharacterResources::add(std::string id) {
  const auto [place, isNew] = m_resources.try_emplace(id);
  if (!isNew) throw std::runtime_error("two characters have the id " + id);
  place->second.Id = std::move(id);
  return place->second;
}

const Character* CharacterResources::getResource(std::string_view id) const {
  const auto found = m_resources.find(id);
  return found == m_resources.end() ? nullptr : &found->second;
}

const Character* CharacterResources::getBoss(std::string_view id) const {
  const auto* asDefender = getResource(std::string(id) + std::string(bossSuffix));
  return asDefender ? asDefender : getResource(id);
}
}  // namespace GameLogic
