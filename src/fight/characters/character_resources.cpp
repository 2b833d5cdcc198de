#include "fight/characters/character_resources.h"

#include <algorithm>
#include <stdexcept>

#include "core/numbers/lang_util.h"
#include "data/characters/enemies.h"
#include "data/characters/prefabs.h"
#include "data/enums/ai_behaviour_type.h"
#include "engine/formats/utf8.h"
#include "fight/characters/timed_effects.h"
#include "fight/dungeon/dungeon_resources.h"
#include "player/profile/player.h"
#include "player/tables/database.h"

namespace GameLogic {
using data::AiBehaviourType, data::CharacterPrefab, data::CharacterType;

namespace {
constexpr std::string_view bossSuffix = "_boss", monsterAvatar = "uiz_sprite_hero";

std::string monsterNameKey(std::string_view id) { return "MONSTER_" + upperCase(id) + "_NAME"; }

CharacterPrefab prefabOfMonster(const std::string& id) {
  const auto prefab = data::prefabOf(id);
  if (prefab == CharacterPrefab::UNSPECIFIED)
    throw std::runtime_error("there is no CharacterPrefab for the monster " + id);
  return prefab;
}
}  // namespace

const data::IStatData& Character::Stats() const {
  static const data::EnemyData none;
  if (MonsterData) return *MonsterData;
  if (PetData) return *PetData;
  return EnemyData ? *EnemyData : none;
}

CharacterResources::CharacterResources() {
  const auto addMonster = [this](const data::MonsterData& row, std::string id, CharacterType type,
                                 AiBehaviourType behaviour) {
    Character& monster = add(std::move(id));
    monster.Prefab = prefabOfMonster(row.m_id);
    monster.Type = type;
    monster.CoreAiBehaviour = behaviour;
    monster.MonsterData = &row;
    monster.Name = monsterNameKey(row.m_id);
    monster.AvatarSprite = monsterAvatar;
  };
  for (auto& row : database<data::MonsterDatabase>())
    addMonster(row, row.m_id, CharacterType::Player, AiBehaviourType::HeroMelee);
  for (auto& row : database<data::EnemyDatabase>()) {
    Character& defender = add(row.m_id);
    defender.Prefab = data::prefabOf(row);
    if (defender.Prefab == CharacterPrefab::UNSPECIFIED) defender.Prefab = CharacterPrefab::Skeleton;
    defender.LimitedLifetimeSeconds = row.m_limitedLifetimeSeconds;
    defender.Type = CharacterType::Skeleton;
    defender.CoreAiBehaviour = row.coreBehaviour();
    defender.BossAiBehaviour = row.m_bossBehaviour;
    defender.BossAiParameters = row.m_bossAiParameters;
    defender.EnemyData = &row;
    defender.Name = row.m_id;
    defender.Rarity = 1;
    defender.RangedProjectileId = row.m_projectileId;
  }
  for (auto& row : database<data::MonsterDatabase>())
    addMonster(row, row.m_id + std::string(bossSuffix), CharacterType::Skeleton,
               AiBehaviourType::MonsterMelee);
  for (auto& row : database<data::PetDatabase>()) {
    Character& pet = add(row.m_id);
    pet.Prefab = CharacterPrefab::Comet;
    pet.Type = CharacterType::Pet;
    pet.CoreAiBehaviour = row.m_coreBehaviour;
    pet.PetData = &row;
    pet.Name = row.m_id;
    pet.AvatarSprite = "uiz_sprite_pet";
    pet.RangedProjectileId = row.m_projectileId;
  }
}

Character& CharacterResources::add(std::string id) {
  Character& added = m_inOrder.emplace_back();
  added.Id = std::move(id);
  m_resources.try_emplace(added.Id, &added);
  return added;
}

const Character* CharacterResources::getResource(std::string_view id) const {
  const auto found = m_resources.find(id);
  return found == m_resources.end() ? nullptr : found->second;
}

const Character* CharacterResources::getBoss(std::string_view id) const {
  const auto* asDefender = getResource(std::string(id) + std::string(bossSuffix));
  return asDefender ? asDefender : getResource(id);
}

Sprite CharacterResources::CharacterPrefabToAvatarSpriteId(CharacterPrefab prefab) const {
  const auto found = std::ranges::find(m_inOrder, prefab, &Character::Prefab);
  return found == m_inOrder.end() ? Sprite() : found->AvatarSprite;
}

std::vector<const Character*> CharacterResources::minions(CharacterType type, data::DamageType how) const {
  std::vector<const Character*> found;
  for (auto& one : m_inOrder) {
    const bool strikes = one.RangedProjectileId.empty();
    if (one.Type == type && strikes == (how == data::DamageType::Melee)) found.push_back(&one);
  }
  return found;
}
bool CharacterResources::HasMinionCharacterIds(CharacterType type, data::DamageType how) const {
  return !minions(type, how).empty();
}

std::string CharacterResources::GetRandomMinionCharacterId(data::DamageType how, CharacterType type,
                                                           data::DungeonThemeType theme) const {
  auto found = minions(type, how);
  for (const auto other : Binder::DungeonResources->getMinionCharacterTypes(theme)) {
    if (found.empty()) found = minions(other, how);
  }
  return found.empty() ? std::string() : std::string(LangUtil::GetRandomValueFromList(found)->Id);
}

double CharacterResources::GetPetDamageMultiplier(const Character& pet) const {
  const auto* owned = player().collection.getOwnedPetById(pet.Id);
  return (owned ? owned->GetPermanentStat(data::BaseStat::AttackDamage) : 1) * pet.MainHeroDamagePerHitPct;
}

double CharacterResources::GetPetDamagePerHit(const Character& pet, bool includeBuffs) const {
  const auto leader = activeMonster();
  if (!leader || !leader->Data()) return 0;
  const auto damage = data::BaseStat::AttackDamage;
  return leader->Data()->GetFinalStat(damage, GetSummedBuffs(*leader, damage), includeBuffs) *
         GetPetDamageMultiplier(pet);
}
}  // namespace GameLogic
