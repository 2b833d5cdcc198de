// Checks that monsters, pets and defenders have all that they need, and that players can get each monster.
#include <algorithm>
#include <set>
#include <stdexcept>

#include "data/characters/bodies.h"
#include "data/characters/enemies.h"
#include "data/characters/limits.h"
#include "data/characters/pets.h"
#include "data/characters/prefabs.h"
#include "data/economy/rewards.h"
#include "data/economy/summons.h"
#include "data/looks/assets.h"
#include "data/looks/monster_art.h"
#include "data/looks/reward_art.h"
#include "data/looks/sounds.h"
#include "data/skills/skill_tables.h"
#include "data/world/hunt_calendar.h"
#include "engine/content/check.h"
#include "engine/content/resources.h"
#include "engine/formats/utf8.h"

namespace data {
namespace {
constexpr std::string_view prefabs = "member of CharacterPrefab (data/characters/prefabs.h)",
                           monsterArt = "ArtResourceObjects/RewardItemResources/Monsters",
                           petArt = "ArtResourceObjects/RewardItemResources/Pets";
const bool prefabsRegistered = registerNameCheck(
    prefabs, [](std::string_view id) { return prefabOf(id) != CharacterPrefab::UNSPECIFIED; });

// Adds to `needed` what the content must have for a character's body: a template, and a row in
// Data/Config/Bodies.
void addBody(std::vector<KindAndName>& needed, CharacterPrefab prefab) {
  needed.push_back({"resource", templateOf(prefab)});
  needed.push_back({BodyData::table, std::string(sharedRowIdOf(prefab))});
}

// Adds the sounds that a monster must have. Sounds/names.txt can give it the recordings of another monster.
void addSounds(std::vector<KindAndName>& needed, std::string_view monster) {
  const std::string name(monster);
  for (auto* moment : {"Step", "Swing", "Hit", "HitCrit", "HitHeavy", "Skill_01", "Skill_02", "Skill_03",
                       "Pain01", "Pain02", "Death", "Entrance", "Cheer"})
    needed.push_back({SoundKey::referencedKind(), "SfxGameplay_" + name + moment});
  needed.push_back({SoundKey::referencedKind(), "SfxUi_" + name + "Vox"});
  needed.push_back({SoundKey::referencedKind(), "SfxUi_RewardMonsterNew" + name});
}

// Whether a monster or defender with this behaviour shoots, and so needs a projectile.
bool shoots(AiBehaviourType type) {
  using enum AiBehaviourType;
  return type == HeroRanged || type == CompanionRanged || type == SupportRangedAtk || type == MonsterRanged ||
         type == MonsterRangedToMelee;
}

// Throws if players should be able to own a monster, but no summon, hunt, city or reward contains it.
void checkMonstersCanBeWon(Resources& content) {
  std::set<std::string> won;
  for (auto& row : content.table<GachaContentsMonstersData>(GachaContentsMonstersData::table))
    if (row.m_isUsed) won.insert(row.m_id);
  for (auto& hunt : content.table<HuntCalendarData>(HuntCalendarData::table)) won.insert(hunt.m_monsterId);
  for (auto& city : content.table<CitiesData>(CitiesData::table))
    won.insert(city.m_monsterIds.begin(), city.m_monsterIds.end());
  for (auto& reward : content.table<RewardsData>(RewardsData::table)) won.insert(reward.m_monsterId);
  for (auto& monster : content.table<MonsterData>(MonsterData::table)) {
    if (monster.m_canBeOwned && monster.m_isUsed && !won.contains(monster.m_id))
      throw std::runtime_error("nobody can win " + monster.m_id +
                               ": no summon, hunt, city or reward names it");
  }
}

void checkAnyMonsterIsSummonable(Resources& content) {
  if (std::ranges::none_of(content.table<GachaContentsMonstersData>(GachaContentsMonstersData::table),
                           &GachaContentsMonstersData::m_isUsed))
    throw ContentWarning("no monster can be summoned: m_isUsed is off in all rows");
}

void checkSkillIcons(Resources& content) {
  const auto art = content.load<MonsterPortraitResources>(MonsterPortraitResources::resource);
  for (auto& monster : content.table<MonsterSkillData>(MonsterSkillData::table)) {
    const auto* pictures = art.GetResource(monster.m_id);
    if (pictures && pictures->SkillIcons.size() < monster.m_skills.size())
      throw std::runtime_error(monster.m_id + " has more skills than SkillIcons in " +
                               std::string(MonsterPortraitResources::resource));
  }
}

const bool registeredAtStart =
    registerTableRule(MonsterData::table, checkMonstersCanBeWon) &&
    registerTableRule(GachaContentsMonstersData::table, checkAnyMonsterIsSummonable) &&
    registerTableRule(MonsterSkillData::table, checkSkillIcons);
}  // namespace

void MonsterData::checkContent() const {
  if (m_maxHealth <= 0) throw std::runtime_error("m_maxHealth must be more than 0");
  std::vector<KindAndName> needed{
      {prefabs, m_id},    {MonsterSkillData::table, m_id}, {MonsterPortraitResources::resource, m_id},
      {monsterArt, m_id}, {"effect", m_id + "_blows"},     {"text", "MONSTER_" + upperCase(m_id) + "_NAME"}};
  const auto prefab = prefabOf(m_id);
  if (prefab != CharacterPrefab::UNSPECIFIED) {
    addBody(needed, prefab);
    addSounds(needed, nameOf(prefab));
  }
  checkNamesExist(needed);
}

void PetData::checkContent() const { checkNamesExist({{PetSkillData::table, m_id}, {petArt, m_id}}); }

void EnemyData::checkContent() const {
  if (m_maxHealth <= 0) throw std::runtime_error("m_maxHealth must be more than 0");
  const auto prefab = prefabOf(*this);
  if (prefab == CharacterPrefab::UNSPECIFIED)
    throw std::runtime_error("no template has this name: m_prefab must say whom it looks like");
  if (shoots(coreBehaviour()) && m_projectileId.empty())
    throw std::runtime_error("its behaviour shoots: m_projectileId must say with what");
  std::vector<KindAndName> needed;
  addBody(needed, prefab);
  checkNamesExist(needed);
}
}  // namespace data
