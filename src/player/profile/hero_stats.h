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
// Counts of what the player has done. Saved profiles contain the names of the members: do not rename them.
struct HeroStats {
  // The server time at which this record began, for example with a prestige; 0: not known.
  int64_t CreationTimestamp = 0;
  int64_t SecondsPlayedActive = 0;

  // ---- What the player has done in districts
  int HighestFloor = 0;  // the highest district that the player has reached, counted from 1; 0: none yet
  int FloorsCompleted = 0;
  int BuildingsDestroyed = 0;
  // Despite its name, counts every boss that appears in the third district. Nothing reads this yet.
  int FirstBossSummonCount = 0;
  double DungeonBoostBoxesDestroyed = 0;

  // ---- Fights and kills
  double DamageDealt = 0;
  double HighestCriticalHit = 0;
  int CriticalHitsPerformed = 0;
  double MonstersKilled = 0;       // despite its name: defenders and bosses killed by the player's side
  double MultikilledMonsters = 0;  // despite its name: enemies killed in multikills
  int HighestMultikill = 0;
  // How often the player has got a multikill bonus. The key is the number of enemies killed at once.
  std::map<int, int> MultikillsBySize;
  int MinionsKilledDuringFrenzy = 0;
  int FrenzyActivations = 0;
  int SkillKills = 0, WalkingKills = 0;
  int BossesKilled = 0, CityBossesKilled = 0, EliteBossesBeat = 0;
  int EnemiesFrozen = 0, EnemiesPoisoned = 0, EnemiesStunned = 0;
  int AlliesSummoned = 0;
  int UsedBossTickets = 0, CompletedBossTickets = 0;
  double OfflineKills = 0;
  // How often the player's side has killed each type of character. A type without kills is missing.
  std::map<data::CharacterType, int> CharacterTypeKillCounts;
  std::map<FreeText, int> SkillActivationCounts, SkillMinionKills, SkillDungeonBoostBoxDestructionCounts;
  std::map<FreeText, double> SkillDamageCounts;  // the damage that each skill has dealt, by the skill's id

  // ---- Earnings, upgrades, missions and other progress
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
  // The highest tier of each achievement that the player has claimed, by the achievement's id.
  std::map<FreeText, int> AchievementTiers;
  // The highest tier of each achievement that the player has had a notification for, by the achievement's id.
  std::map<FreeText, int> NotifiedTiers;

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

  // ---- Adding, copying and comparing counts
  // Adds most of another record's counts, but keeps the higher one of values such as HighestFloor. Only tests
  // use it.
  void add(const HeroStats&);
  // Copies another record, except for some values such as BuildingsDestroyed. Only tests use this yet.
  void copyFrom(const HeroStats&);

  // Returns the type of character that the player's side has killed most often; `UNSPECIFIED` if it has
  // killed none.
  data::CharacterType getMostKilledEnemy() const;
  const data::SkillData* getMostUsedSkill() const;    // null if no skill was used
  const data::SkillData* getMostDeadlySkill() const;  // the skill with the most damage; null if there is none
};

// One of the player's statistics, with its name. Both texts are ready to be shown.
struct StatisticsRow {
  std::string label, value;
};
std::vector<StatisticsRow> statisticsRows(const HeroStats&, int prestiges);
// Returns the rows for statistics since the last prestige. The number of prestiges would always be 0, so its
// row shows "-".
std::vector<StatisticsRow> statisticsRows(const HeroStats&);
}  // namespace GameLogic
