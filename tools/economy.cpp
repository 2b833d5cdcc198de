// Plays the economy through 200 districts by the game's own tables and formulas, and prints how long
// districts take, what a player can afford and what is new to him. He buys the cheapest stat as soon as he
// can, and levels one monster.
//   tools/build release economy && build/release/economy gorilla
#include <algorithm>
#include <cstdio>
#include <set>

#include "data/balance/curves.h"
#include "data/characters/enemies.h"
#include "data/characters/monsters.h"
#include "data/economy/prestige.h"
#include "data/economy/squad.h"
#include "data/tables/database_system.h"
#include "data/world/maps.h"
#include "engine/content/resources.h"

using namespace data;

namespace {
// What the tables do not say: how a fight goes. The real one, with the same upgrades, takes a tenth longer.
constexpr double walkSeconds = 4;      // to each group
constexpr double hitBySplash = 1.2;    // defenders beside the one who is hit
constexpr double skillsASecond = 0.5;  // times skill damage, of all three together
constexpr double hitBySkills = 2.5;
constexpr double shooting = 0.7;  // share of a group that has somebody to shoot at
constexpr int housesSmashed = 8, propsSmashed = 20;

struct Player {
  double coins = 0, squad[3] = {0, 0, 0};
  int potions = 3, rank = 1, xp = 0, level = 0, step = 1, materials = 0;
};
constexpr BaseStat squadStats[] = {BaseStat::AttackDamage, BaseStat::SkillDamage, BaseStat::MaxHealth};

class Economy {
 public:
  Economy(DatabaseSystem& tables, const MonsterData& monster) : tables(tables), monster(monster) {}

  void run() {
    std::printf(
        "district  boss          minutes  total  income   next level  squad        rank  level  step  "
        "lost  new\n");
    double total = 0, lastNews = 0, longestQuiet = 0;
    for (int district = 1; district <= 200; ++district) {
      const double seconds = play(district);
      total += seconds / 60;
      const double earned = income(district);
      player.coins += earned;
      spend();
      longestQuiet = std::max(longestQuiet, total - lastNews);
      if (look(district)) lastNews = total;
      if (district <= 12 || district % 5 == 0) print(district, seconds, total, earned);
    }
    std::printf("At most %.0f minutes pass without anything new.\n", longestQuiet);
  }

 private:
  template <class Table>
  const Table& get() const {
    return tables.GetDatabase<Table>();
  }

  double stat(BaseStat which) const {
    const auto squad = std::ranges::find(squadStats, which);
    const double levelled = squad == std::end(squadStats)
                                ? 1
                                : get<SquadStatLevelDatabase>().GetStatIncrease(
                                      which, static_cast<int>(player.squad[squad - squadStats]));
    return levelled * monsterStat(monster, which, get<MonsterEvoDatabase>().step(player.step),
                                  get<MonsterLevelDatabase>().GetMonsterLevelData(player.level), 0);
  }

  double damageASecond() const {
    const double blow = stat(BaseStat::AttackDamage) *
                        (1 + monster.m_critChance * (monster.m_critDamage - 1)) *
                        (1 + monster.m_splashDamage * hitBySplash);
    return blow * monster.m_attackSpeed + stat(BaseStat::SkillDamage) * skillsASecond * hitBySkills;
  }

  // Seconds that a district takes. What the monster loses meanwhile is remembered.
  double play(int district) {
    const MapData& map = *get<MapDatabase>().GetNextMap(district);
    const auto& growth = get<EnemyLevelDatabase>();
    const double health = growth.GetStatIncrease(BaseStat::MaxHealth, district) * map.m_difficultyMultiplier;
    const double damage =
        growth.GetStatIncrease(BaseStat::AttackDamage, district) * map.m_difficultyMultiplier;
    double seconds = 0, suffered = 0;
    for (int killed = 0, group = 0; killed < map.m_groupsRequiredToProgress; ++group) {
      const auto& id = map.m_groupIds[group % map.m_groupIds.size()];
      double toughness = 0, fire = 0;
      for (auto& member : get<EnemyGroupsDatabase>().GetDefinitionByStringId(id)->m_groups) {
        const EnemyData& enemy = *get<EnemyDatabase>().GetDefinitionByStringId(member.m_enemyType);
        toughness += member.m_enemyQuantity * enemy.m_maxHealth * health;
        fire += member.m_enemyQuantity * enemy.m_attackDamage * enemy.m_attackSpeed * damage;
        killed += member.m_enemyQuantity;
      }
      const double fight = std::max(1.0, toughness / damageASecond());
      seconds += walkSeconds + fight;
      suffered += fire * shooting * fight / 2;  // they fall one after the other
    }
    boss = "";
    if (map.m_isBossLevel) seconds += fightBoss(district, suffered);
    lost = suffered / stat(BaseStat::MaxHealth);
    return seconds;
  }

  double fightBoss(int district, double& suffered) {
    int before = 0;
    for (int d = 0; d < district; ++d) before += get<MapDatabase>().GetNextMap(d)->m_isBossLevel;
    const auto& cities = get<CitiesDatabase>();
    const CitiesData& city = *cities.GetCitiesDataForBossKills(before);
    const bool holdsCity = cities.IsCityBossDistrict(before);
    const BossData& traits =
        holdsCity ? static_cast<const BossData&>(city)
                  : get<BossListDatabase>().GetNextBoss(before - cities.GetCitiesCompleted(before));
    boss = holdsCity ? std::string(city.BossMonster(0))
                     : std::string(static_cast<const BossListData&>(traits).m_id);
    const StatData* stats = get<MonsterDatabase>().GetDefinitionByStringId(boss);
    if (!stats) stats = get<EnemyDatabase>().GetDefinitionByStringId(boss);

    const int level = district + traits.m_bossLevel;
    const auto& growth = get<EnemyLevelDatabase>();
    const auto& evo = get<MonsterEvoDatabase>().step(traits.m_bossEvo * 5 - 4);
    const auto grown = [&](BaseStat which) {
      return stats->stat(which) * growth.GetStatIncrease(which, level) *
             (holdsCity ? 1 + evo.increase(which) : 1);
    };
    const double seconds = grown(BaseStat::MaxHealth) * traits.m_bossHealthMultiplier / damageASecond();
    suffered +=
        grown(BaseStat::AttackDamage) * stats->m_attackSpeed * traits.m_bossDamageMultiplier * seconds;
    take(*get<RewardsDatabase>().GetDefinitionByStringId(traits.m_bossRewardId), district);
    return seconds;
  }

  double coinsOf(int kills, int district) const {
    return kills * std::floor(2 * monster.m_softCurrencyForDestroying *
                              MinionCoinDropCurve(get<DistrictSoftCurrencyDatabase>(), district));
  }
  double income(int district) const {
    using enum DistrictSoftCurrencyData::IncreaseType;
    const auto& coins = get<DistrictSoftCurrencyDatabase>();
    return coinsOf(get<MapDatabase>().GetNextMap(district)->m_groupsRequiredToProgress, district) +
           housesSmashed * coins.GetStatIncrease(Building, district) +
           propsSmashed * coins.GetStatIncrease(Prop, district + 1);
  }

  void take(const RewardsData& reward, int district) {
    player.coins += coinsOf(reward.m_currencySquadStatsEnemyCount, district);
    player.potions += reward.m_potionXp;
    player.xp += reward.m_playerXp;
    player.materials += 2;  // from missions meanwhile
  }

  void spend() {
    const auto price = [&](double level) {
      return get<SquadStatLevelDatabase>().GetStatIncrease(BaseStat::Cost, static_cast<int>(level) + 1);
    };
    for (auto cheapest = std::ranges::min_element(player.squad); player.coins >= price(*cheapest);
         cheapest = std::ranges::min_element(player.squad)) {
      player.coins -= price(*cheapest);
      ++*cheapest;
    }
    nextPrice = price(*std::ranges::min_element(player.squad));

    const auto& ranks = get<PlayerLevelDatabase>();
    while (player.rank < ranks.Levels() &&
           player.xp >= ranks.GetDefinitionByIndex(player.rank)->m_xpRequired) {
      player.xp -= ranks.GetDefinitionByIndex(player.rank)->m_xpRequired;
      player.potions += get<RewardsDatabase>()
                            .GetDefinitionByStringId(ranks.GetDefinitionByIndex(player.rank)->m_rewardId)
                            ->m_potionXp;
      ++player.rank;
    }
    const auto& levels = get<MonsterLevelDatabase>();
    while (player.level + 1 < player.rank && player.level + 1 < levels.Levels()) {
      const auto& next = levels.GetMonsterLevelData(player.level + 1);
      const int potions = get<CostDatabase>().GetDefinitionByStringId(next.m_costId)->m_potionXp;
      if (player.potions < potions) break;
      player.potions -= potions;
      ++player.level;
    }
    while (player.step < get<MonsterEvoDatabase>().Count()) {
      const auto& next = get<MonsterEvoDatabase>().step(player.step + 1);
      const int needed = get<CostDatabase>().GetDefinitionByStringId(next.m_costId)->m_evoMaterialMonster;
      if (player.materials < needed) break;
      player.materials -= needed;
      ++player.step;
    }
  }

  // Whether the player meets somebody for the first time, or can do something that he could not do before.
  bool look(int district) {
    const size_t before = known.size();
    for (auto& group : get<MapDatabase>().GetNextMap(district)->m_groupIds) {
      for (auto& member : get<EnemyGroupsDatabase>().GetDefinitionByStringId(group)->m_groups)
        known.insert(member.m_enemyType);
    }
    if (!boss.empty()) known.insert(boss);
    for (auto& perk : get<SquadStatUpgradeDatabase>()) {
      if (player.squad[int(perk.m_statType)] + 1 >= perk.m_unlockLevelStory) known.insert(perk.m_id);
    }
    const int tier = get<MonsterEvoDatabase>().step(player.step).m_evoTier;
    known.insert("evolution " + std::to_string(tier));
    for (auto& level : get<PrestigeLevelDatabase>()) {
      if (district >= level.m_districtRequired) known.insert("prestige " + level.m_id);
    }
    return known.size() > before;
  }

  void print(int district, double seconds, double total, double earned) {
    std::printf("%8d  %-12.12s  %7.1f  %5.0f  %7.3g  %10.3g  %3.0f %3.0f %3.0f  %4d  %5d  %4d  %4.1f  %3zu\n",
                district, boss.c_str(), seconds / 60, total, earned, nextPrice, player.squad[0],
                player.squad[1], player.squad[2], player.rank, player.level, player.step, lost,
                known.size() - printed);
    printed = known.size();
  }

  DatabaseSystem& tables;
  const MonsterData& monster;
  Player player;
  std::string boss;
  double lost = 0, nextPrice = 0;
  std::set<std::string> known;
  size_t printed = 0;
};
}  // namespace

int main(int count, char** words) {
  Resources content({"content"});
  DatabaseSystem tables(content);
  const auto* monster =
      tables.GetDatabase<MonsterDatabase>().GetDefinitionByStringId(count > 1 ? words[1] : "dino");
  if (!monster) return std::fprintf(stderr, "there is no such monster\n"), 2;
  Economy(tables, *monster).run();
}
