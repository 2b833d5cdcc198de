#include "player/profile/hero_stats.h"

#include <algorithm>
#include <optional>

#include "core/numbers/math_util.h"
#include "data/config/ui.h"
#include "data/localisation/big_number_formatter.h"
#include "data/localisation/localisation_utility.h"
#include "data/skills/skill_tables.h"
#include "player/tables/database.h"
#include "player/time/server_time.h"

namespace GameLogic {
using data::L;

namespace {
constexpr int HeroStats::*summed[] = {&HeroStats::FloorsCompleted,
                                      &HeroStats::CriticalHitsPerformed,
                                      &HeroStats::MinionsKilledDuringFrenzy,
                                      &HeroStats::FrenzyActivations,
                                      &HeroStats::SkillKills,
                                      &HeroStats::WalkingKills,
                                      &HeroStats::BossesKilled,
                                      &HeroStats::CityBossesKilled,
                                      &HeroStats::EliteBossesBeat,
                                      &HeroStats::EnemiesFrozen,
                                      &HeroStats::EnemiesPoisoned,
                                      &HeroStats::EnemiesStunned,
                                      &HeroStats::AlliesSummoned,
                                      &HeroStats::UsedBossTickets,
                                      &HeroStats::CompletedBossTickets,
                                      &HeroStats::GoldChestsOpened,
                                      &HeroStats::SilverChestsOpened,
                                      &HeroStats::PerkUpgrades,
                                      &HeroStats::RankUps,
                                      &HeroStats::MonsterEnhancements,
                                      &HeroStats::MaterialsCrafted,
                                      &HeroStats::SkillPointsUsed,
                                      &HeroStats::MissionsStarted,
                                      &HeroStats::MissionsCompleted,
                                      &HeroStats::MissionBigPrizesOpened,
                                      &HeroStats::FOMOPurchases};
constexpr double HeroStats::*summedAmounts[] = {&HeroStats::DungeonBoostBoxesDestroyed,
                                                &HeroStats::DamageDealt,
                                                &HeroStats::MonstersKilled,
                                                &HeroStats::MultikilledMonsters,
                                                &HeroStats::OfflineKills,
                                                &HeroStats::CoinsEarned,
                                                &HeroStats::TokensEarned,
                                                &HeroStats::ItemsUnlocked,
                                                &HeroStats::ItemUpgrades,
                                                &HeroStats::ChampionUpgrades};
constexpr int HeroStats::*highest[] = {&HeroStats::HighestFloor, &HeroStats::FirstBossSummonCount,
                                       &HeroStats::HighestMultikill};
constexpr double HeroStats::*highestAmounts[] = {&HeroStats::HighestCriticalHit,
                                                 &HeroStats::HighestTokenMultiplier,
                                                 &HeroStats::HighestTokenGainWithRetirement};

constexpr std::map<FreeText, int> HeroStats::*countsOfSkills[] = {
    &HeroStats::SkillActivationCounts, &HeroStats::SkillMinionKills,
    &HeroStats::SkillDungeonBoostBoxDestructionCounts};

template <class Counts>
void addCounts(Counts& counts, const Counts& others) {
  for (auto& [key, count] : others) counts[key] += count;
}

template <class Count>
const data::SkillData* skillWithHighestCount(const std::map<FreeText, Count>& counts) {
  const data::SkillData* first = nullptr;
  Count highest = 0;
  for (auto& monster : database<data::MonsterSkillDatabase>()) {
    for (auto& skill : monster.m_skills) {
      const auto found = counts.find(skill.m_id);
      if (found == counts.end() || found->second <= highest) continue;
      first = &skill;
      highest = found->second;
    }
  }
  return first;
}
}  // namespace

void HeroStats::copyFrom(const HeroStats& from) {
  const HeroStats own = *this;
  *this = from;
  for (auto field : {&HeroStats::TutorialVersion, &HeroStats::BuildingsDestroyed, &HeroStats::MonsterLevelUps,
                     &HeroStats::GatchasOpened, &HeroStats::GachasSinceLastJackpot,
                     &HeroStats::TotalMissionSetsCompleted, &HeroStats::FreeGiftsClaimed})
    this->*field = own.*field;
}

void HeroStats::add(const HeroStats& other) {
  SecondsPlayedActive += other.SecondsPlayedActive;
  for (auto count : summed) this->*count += other.*count;
  for (auto amount : summedAmounts) this->*amount += other.*amount;
  for (auto count : highest) this->*count = std::max(this->*count, other.*count);
  for (auto amount : highestAmounts) this->*amount = std::max(this->*amount, other.*amount);
  addCounts(MultikillsBySize, other.MultikillsBySize);
  addCounts(CharacterTypeKillCounts, other.CharacterTypeKillCounts);
  for (auto counts : countsOfSkills) addCounts(this->*counts, other.*counts);
  addCounts(SkillDamageCounts, other.SkillDamageCounts);
  addCounts(ItemsGainedByRarity, other.ItemsGainedByRarity);
  addCounts(ChestsByType, other.ChestsByType);
  addCounts(InspectionsByItem, other.InspectionsByItem);
}

data::CharacterType HeroStats::getMostKilledEnemy() const {
  const auto& counts = CharacterTypeKillCounts;
  const auto found = std::ranges::max_element(counts, {}, [](auto& counted) { return counted.second; });
  return found == counts.end() ? data::CharacterType{} : found->first;
}
const data::SkillData* HeroStats::getMostUsedSkill() const {
  return skillWithHighestCount(SkillActivationCounts);
}
const data::SkillData* HeroStats::getMostDeadlySkill() const {
  return skillWithHighestCount(SkillDamageCounts);
}

namespace {
std::string hoursAndMinutes(int64_t seconds) {
  return std::to_string(seconds / 3600) + L("UNIT_HOURS_SHORT") + " " + std::to_string(seconds % 3600 / 60) +
         L("UNIT_MINUTES_SHORT");
}
std::string nameOrDash(const std::string& key) { return key.empty() ? "-" : L(key); }
std::string nameOrDash(const data::SkillData* skill) {
  return skill ? L(skill->m_translateStringIdName) : "-";
}
std::string multiplierText(double value) {
  std::string text = std::to_string(MathUtil::RoundToNumDecimals(static_cast<float>(value), 2));
  text.erase(text.find_last_not_of('0') + 1);
  if (text.back() == '.') text.pop_back();
  return "x" + text;
}

std::vector<StatisticsRow> makeStatisticsRows(const HeroStats& stats, std::optional<int> prestiges) {
  const auto big = [](double value) { return BigNumberFormatter::NumberToString(value, 0, true); };
  const bool isDated = stats.CreationTimestamp > 0;
  return {{L("HEROSTATS_HIGHEST_FLOOR"), std::to_string(stats.HighestFloor)},
          {L("HEROSTATS_FLOORS_COMPLETED"), std::to_string(stats.FloorsCompleted)},
          {L("HEROSTATS_TIME_PLAYED"), hoursAndMinutes(stats.SecondsPlayedActive)},
          {L("HEROSTATS_TIME_SINCE_INSTALL"),
           isDated ? hoursAndMinutes(serverTime() - stats.CreationTimestamp) : "-"},
          {L("HEROSTATS_DAMAGE_DEALT"), big(stats.DamageDealt)},
          {L("HEROSTATS_ENEMIES_KILLED"), big(stats.MonstersKilled)},
          {L("HEROSTATS_HIGHEST_MULTIKILL"), std::to_string(stats.HighestMultikill)},
          {L("HEROSTATS_HIGHEST_CRITICAL_HIT"), big(stats.HighestCriticalHit)},
          {L("HEROSTATS_MOST_KILLED_ENEMY"),
           nameOrDash(App::ConfigUi::CHARACTER_TYPE_NAME(stats.getMostKilledEnemy()))},
          {L("HEROSTATS_MOST_USED_SKILL"), nameOrDash(stats.getMostUsedSkill())},
          {L("HEROSTATS_MOST_DEADLY_SKILL"), nameOrDash(stats.getMostDeadlySkill())},
          {L("HEROSTATS_COINS_EARNED"), big(stats.CoinsEarned)},
          {L("HEROSTATS_ITEMS_UNLOCKED"), big(stats.ItemsUnlocked)},
          {L("HEROSTATS_ITEMS_UPGRADED"), big(stats.ItemUpgrades)},
          {L("HEROSTATS_CHAMPION_UPGRADED"), big(stats.ChampionUpgrades)},
          {L("HEROSTATS_CHESTS_OPENED"), std::to_string(stats.GoldChestsOpened + stats.SilverChestsOpened)},
          {L("HEROSTATS_TIMES_ASCENDED"), prestiges ? std::to_string(*prestiges) : "-"},
          {L("HEROSTATS_TOKENS_EARNED"), big(stats.TokensEarned)},
          {L("HEROSTATS_HIGHEST_TOKEN_MULTIPLIER"), multiplierText(stats.HighestTokenMultiplier)},
          {L("HEROSTATS_DUNGEON_BOOST_BOXES_DESTROYED"), big(stats.DungeonBoostBoxesDestroyed)}};
}
}  // namespace

std::vector<StatisticsRow> statisticsRows(const HeroStats& stats, int prestiges) {
  return makeStatisticsRows(stats, prestiges);
}
std::vector<StatisticsRow> statisticsRows(const HeroStats& stats) { return makeStatisticsRows(stats, {}); }
}  // namespace GameLogic
