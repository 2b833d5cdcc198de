#include "data/tables/database_system.h"

#include "data/characters/enemies.h"
#include "data/characters/limits.h"
#include "data/characters/pets.h"
#include "data/economy/items.h"
#include "data/economy/missions.h"
#include "data/economy/offers.h"
#include "data/economy/prestige.h"
#include "data/economy/soft_currency.h"
#include "data/economy/squad.h"
#include "data/economy/summons.h"
#include "data/looks/menus.h"
#include "data/skills/skill_tables.h"
#include "data/skills/upgrades.h"
#include "data/world/boss_hunts.h"
#include "data/world/maps.h"
#include "engine/content/check.h"
#include "engine/content/resources.h"

namespace data {
namespace {
template <class... Tables>
struct TableList {};

using AllTables = TableList<
    // characters
    MonsterCategoryDatabase, MonsterDatabase, MonsterEvoDatabase, MonsterLevelDatabase, MonsterSkillDatabase,
    PetDatabase, PetEvoDatabase, PetSkillDatabase, EnemyDatabase, EnemyGroupsDatabase, EnemyLevelDatabase,
    EnemySkillDatabase, RulesEnemyDatabase, RulesDungeonDatabase, ProjectileDatabase, DebuffCapDatabase,
    CharacterAgentDatabase,
    // skills
    SkillEffectDatabase, SkillTagDatabase, PerkSkillDatabase, EventRuleEffectDatabase, SkillUpgradeDatabase,
    AugmentationDatabase,
    // the campaign, the tutorial, boss hunts
    MapDatabase, BossListDatabase, CitiesDatabase, Tutorial_MapDatabase, Tutorial_BossListDatabase,
    Tutorial_CitiesDatabase, BossHunt_MapDatabase, BossHunt_BossListDatabase, BossHuntCitiesDatabase,
    BossHuntDetailsDatabase, BossHuntMilestonesDatabase, BossHuntBuffValuesDatabase,
    BossHuntBuffGachaPoolDatabase,
    // the city
    BuildingHealthDatabase, BuildingDatabase, BuildingPropDatabase, CityBlockDatabase, DistrictDatabase,
    DistrictTypeDefinitionDatabase, GroundTileDatabase, MoodDatabase, StreetPropDatabase,
    // what is earned and paid
    CostDatabase, RewardsDatabase, OneOffRewardDatabase, CraftingDatabase, DistrictSoftCurrencyDatabase,
    SquadStatLevelDatabase, SquadStatUpgradeDatabase, PlayerLevelDatabase, GachaBracketDatabase,
    GachaContentsMonstersDatabase, LimitedTimeOfferDatabase, LocalOfferDatabase, GameplayBonusDatabase,
    MissionsDatabase, MissionSetsDatabase, PrestigeLevelDatabase, PrestigeDistrictMilestoneDatabase,
    PrestigeMissionMilestoneDatabase, PrestigeBuffValuesDatabase, PrestigeBuffOrderDatabase,
    PrestigeBuffCostDatabase, ItemsWeaponDatabase, ItemsArmorDatabase, ItemsCloakDatabase,
    // screens
    MenuDatabase, CreditsDatabase>;

// The content check reads them too, and knows the rows that others name.
template <class... Tables>
bool describeAll(TableList<Tables...>) {
  (describeTable<typename Tables::RowType>(Tables::table), ...);
  return true;
}
const bool described = describeAll(AllTables());

template <class Table>
bool hasRow(std::string_view id) {
  return Table(resources().table<typename Table::RowType>(Table::table)).GetDefinitionByStringId(id);
}
const bool resolvesCharacters = resolveNames("character", [](std::string_view id) {
  return hasRow<EnemyDatabase>(id) || hasRow<MonsterDatabase>(id);
});

template <class Story, class Tutorial, class BossHunt>
const Story& tableOf(const DatabaseSystem& tables, Campaign campaign) {
  if (campaign == Campaign::Tutorial) return tables.GetDatabase<Tutorial>();
  if (campaign == Campaign::BossHunt) return tables.GetDatabase<BossHunt>();
  return tables.GetDatabase<Story>();
}
}  // namespace

size_t DatabaseSystem::newSlot() {
  static size_t slots = 0;
  return slots++;
}

DatabaseSystem::DatabaseSystem(Resources& resources) {
  [&]<class... Tables>(TableList<Tables...>) {
    m_tables.resize(std::max({slot<Tables>()...}) + 1);
    ((m_tables[slot<Tables>()] =
          std::make_shared<const Tables>(resources.table<typename Tables::RowType>(Tables::table))),
     ...);
  }(AllTables());
}

const MapDatabase& DatabaseSystem::GetMapDatabase(Campaign campaign) const {
  return tableOf<MapDatabase, Tutorial_MapDatabase, BossHunt_MapDatabase>(*this, campaign);
}
const BossListDatabase& DatabaseSystem::GetBossListDatabase(Campaign campaign) const {
  return tableOf<BossListDatabase, Tutorial_BossListDatabase, BossHunt_BossListDatabase>(*this, campaign);
}
const CitiesDatabase& DatabaseSystem::GetCitiesDatabase(Campaign campaign) const {
  return tableOf<CitiesDatabase, Tutorial_CitiesDatabase, BossHuntCitiesDatabase>(*this, campaign);
}
}  // namespace data
