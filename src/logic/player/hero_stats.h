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
// Counts of what the player has done. Do not rename them: profiles use the names.
struct HeroStats {
  int64_t CreationTimestamp = 0;  // the server time at which this record began; 0: not known
  int64_t SecondsPlayedActive = 0;

  // ---- What the player has done in districts
  int HighestFloor = 0;  // the highest district that the player has reached, counted from 1; 0: none yet
  int FloorsCompleted = 0;
  int BuildingsDestroyed = 0;
  int FirstBossSummonCount = 0;  // despite its name: bosses that have appeared in the third district
  double DungeonBoostBoxesDestroyed = 0;

  // ---- What the player has done in fights
  double DamageDealt = 0;
  double HighestCriticalHit = 0;
  int CriticalHitsPerformed = 0;
  double MonstersKilled = 0;       // despite its name: defenders and bosses killed by the player's side
  double MultikilledMonsters = 0;  // despite its name: defenders killed in multikills
  int HighestMultikill = 0;
  std::map<int, int> MultikillsBySize;  // how often the player has killed this many defenders at once
  int MinionsKilledDuringFrenzy = 0;
  int FrenzyActivations = 0;
  int SkillKills = 0, WalkingKills = 0;
  int BossesKilled = 0, CityBossesKilled = 0, EliteBossesBeat = 0;
  int EnemiesFrozen = 0, EnemiesPoisoned = 0, EnemiesStunned = 0;
  int AlliesSummoned = 0;
  int UsedBossTickets = 0, CompletedBossTickets = 0;
  double OfflineKills = 0;
  std::map<data::CharacterType, int> CharacterTypeKillCounts;  // kills by the player's side
  std::map<FreeText, int> SkillActivationCounts, SkillMinionKills, SkillDungeonBoostBoxDestructionCounts;
  std::map<FreeText, double> SkillDamageCounts;  // the damage that each skill has dealt, by the skill's id

  // ---- What the player has earned, bought and done outside fights
  double CoinsEarned = 0, TokensEarned = 0;
  double HighestTokenMultiplier = 0;
  double HighestTokenGainWithRetirement = 0;
  double ItemsUnlocked = 0;
  double ItemUpgrades = 0;  // despite its name: levels of squad stats that the player has gained
  double ChampionUpgrades = 0;
  std::map<int, int> ItemsGainedByRarity;
  int GoldChestsOpened = 0, SilverChestsOpened = 0;
  std::map<data::ChestType, int> ChestsByType;  // opened chests, by type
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
  std::map<FreeText, int> AchievementTiers;  // the highest claimed tier, by the achievement's id
  std::map<FreeText, int> NotifiedTiers;     // the highest tier with a notification, by the achievement's id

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

  // Adds the counts of another record. Only tests use it.
  void add(const HeroStats&);
  // Copies another record, but keeps some of its own counts. Only tests use it.
  void copyFrom(const HeroStats&);

  data::CharacterType getMostKilledEnemy() const;     // UNSPECIFIED if there is none
  const data::SkillData* getMostUsedSkill() const;    // null if no skill was used
  const data::SkillData* getMostDeadlySkill() const;  // the skill with the most damage; null if there is none
};

// One of the player's statistics, with its name. Both texts are ready to be shown.
struct StatisticsRow {
  std::string label, value;
};
std::vector<StatisticsRow> statisticsRows(const HeroStats&, int prestiges);
// Returns the player's statistics since his last prestige, without the number of prestiges.
std::vector<StatisticsRow> statisticsRows(const HeroStats&);
}  // namespace GameLogic
