#pragma once
#include <map>
#include <string>
#include <vector>

#include "data/enums/characters.h"
#include "data/enums/growing.h"

namespace data {
struct SkillData;
}

namespace GameLogic {
// What the player has done: once for the whole life, once since the last prestige. Missions, achievements and
// tutorials count by it. It is saved as a text whose members are the fields below.
struct HeroStats {
  int64_t CreationTimestamp = 0;  // server time; 0: before anybody wrote it down
  int64_t SecondsPlayedActive = 0;

  // Districts
  int HighestFloor = 0;  // counted from 1
  int FloorsCompleted = 0;
  int BuildingsDestroyed = 0;
  int FirstBossSummonCount = 0;  // bosses met in the third district
  double DungeonBoostBoxesDestroyed = 0;

  // Fights
  double DamageDealt = 0;
  double HighestCriticalHit = 0;
  int CriticalHitsPerformed = 0;
  double MonstersKilled = 0;       // everybody who fell, bosses too
  double MultikilledMonsters = 0;  // those of them who fell at one blow with others
  int HighestMultikill = 0;
  std::map<int, int> MultikillsBySize;  // blows that felled several, by how many
  int MinionsKilledDuringFrenzy = 0;
  int FrenzyActivations = 0;
  int SkillKills = 0, WalkingKills = 0;
  int BossesKilled = 0, CityBossesKilled = 0, EliteBossesBeat = 0;
  int EnemiesFrozen = 0, EnemiesPoisoned = 0, EnemiesStunned = 0;
  int AlliesSummoned = 0;
  int UsedBossTickets = 0, CompletedBossTickets = 0;
  double OfflineKills = 0;
  std::map<data::CharacterType, int> CharacterTypeKillCounts;  // also says who was met
  std::map<FreeText, int> SkillActivationCounts, SkillMinionKills, SkillDungeonBoostBoxDestructionCounts;
  std::map<FreeText, double> SkillDamageCounts;  // all by the skill's id

  // What was earned and bought
  double CoinsEarned = 0, TokensEarned = 0;
  double HighestTokenMultiplier = 0;
  double HighestTokenGainWithRetirement = 0;
  double ItemsUnlocked = 0;
  double ItemUpgrades = 0;  // levels of squad stats
  double ChampionUpgrades = 0;
  std::map<int, int> ItemsGainedByRarity;
  int GoldChestsOpened = 0, SilverChestsOpened = 0;
  std::map<data::ChestType, int> ChestsByType;  // whatever a reward came in
  std::map<FreeText, int> InspectionsByItem;
  int PerkUpgrades = 0;
  int RankUps = 0;
  int MonsterLevelUps = 0, MonsterEnhancements = 0, MaterialsCrafted = 0, SkillPointsUsed = 0;
  int GatchasOpened = 0;
  int GachasSinceLastJackpot = 10;
  int MissionsStarted = 0, MissionsCompleted = 0, TotalMissionSetsCompleted = 0;
  int MissionBigPrizesOpened = 0;
  int FreeGiftsClaimed = 0, FOMOPurchases = 0;
  int TutorialVersion = 0;
  std::map<FreeText, int> AchievementTiers;  // the highest that was claimed
  std::map<FreeText, int> NotifiedTiers;     // and of which the player was told

  FIELDS(CreationTimestamp, SecondsPlayedActive, HighestFloor, FloorsCompleted, BuildingsDestroyed,
         FirstBossSummonCount, DungeonBoostBoxesDestroyed, DamageDealt, HighestCriticalHit,
         CriticalHitsPerformed, MonstersKilled, MultikilledMonsters, HighestMultikill, MultikillsBySize,
         MinionsKilledDuringFrenzy, FrenzyActivations, SkillKills, WalkingKills, BossesKilled,
         CityBossesKilled, EliteBossesBeat, EnemiesFrozen, EnemiesPoisoned, EnemiesStunned, AlliesSummoned,
         UsedBossTickets, CompletedBossTickets, OfflineKills, CharacterTypeKillCounts, SkillActivationCounts,
         SkillMinionKills, SkillDungeonBoostBoxDestructionCounts, SkillDamageCounts, CoinsEarned,
         TokensEarned, HighestTokenMultiplier, HighestTokenGainWithRetirement, ItemsUnlocked, ItemUpgrades,
         ChampionUpgrades, ItemsGainedByRarity, GoldChestsOpened, SilverChestsOpened, ChestsByType,
         InspectionsByItem, PerkUpgrades, RankUps, MonsterLevelUps, MonsterEnhancements, MaterialsCrafted,
         SkillPointsUsed, GatchasOpened, GachasSinceLastJackpot, MissionsStarted, MissionsCompleted,
         TotalMissionSetsCompleted, FreeGiftsClaimed, FOMOPurchases, TutorialVersion, AchievementTiers,
         NotifiedTiers, MissionBigPrizesOpened)

  // What another record counts as well. The collection's growth is counted once for the player, and stays.
  void add(const HeroStats&);
  void copyFrom(const HeroStats&);  // all else that it counts

  data::CharacterType getMostKilledEnemy() const;   // none of them: the first value
  const data::SkillData* getMostUsedSkill() const;  // of the monsters'; none: no skill
  const data::SkillData* getMostDeadlySkill() const;
};

// The statistics as a list: what is counted, and how much of it, ready to be shown.
struct StatisticsRow {
  std::string label, value;
};
std::vector<StatisticsRow> statisticsRows(const HeroStats&, int prestiges);
std::vector<StatisticsRow> statisticsRows(const HeroStats&);  // since the last prestige
}  // namespace GameLogic
