#pragma once
#include <map>
#include <string>
#include <vector>

#include "data/enums/characters.h"
#include "data/enums/skills.h"

namespace GameLogic {
// What the player has done: once for the whole life, once since the last prestige. Missions, achievements and
// tutorials count by it. It is saved as a text whose members are the fields below.
struct HeroStats {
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
  int Multikills = 0;  // blows that felled several
  int MinionsKilledDuringFrenzy = 0;
  int SkillKills = 0, WalkingKills = 0;
  int BossesKilled = 0, CityBossesKilled = 0, EliteBossesBeat = 0;
  int EnemiesFrozen = 0, EnemiesPoisoned = 0, EnemiesStunned = 0;
  int AlliesSummoned = 0;
  int UsedBossTickets = 0, CompletedBossTickets = 0;
  double OfflineKills = 0;

  // What was earned and bought
  double CoinsEarned = 0, TokensEarned = 0;
  double ItemUpgrades = 0;  // levels of squad stats
  int PerkUpgrades = 0;
  int RankUps = 0;
  int MonsterLevelUps = 0, MonsterEnhancements = 0, MaterialsCrafted = 0, SkillPointsUsed = 0;
  int GatchasOpened = 0;
  int GachasSinceLastJackpot = 10;
  int MissionsStarted = 0, MissionsCompleted = 0, TotalMissionSetsCompleted = 0;
  int FreeGiftsClaimed = 0, FOMOPurchases = 0;
  int TutorialVersion = 0;
  std::map<FreeText, int> AchievementTiers;  // the highest that was claimed

  // What was met
  std::vector<data::CharacterType> EncounteredCharacterTypes;

  FIELDS(SecondsPlayedActive, HighestFloor, FloorsCompleted, BuildingsDestroyed, FirstBossSummonCount,
         DungeonBoostBoxesDestroyed, DamageDealt, HighestCriticalHit, CriticalHitsPerformed, MonstersKilled,
         MultikilledMonsters, HighestMultikill, Multikills, MinionsKilledDuringFrenzy, SkillKills,
         WalkingKills, BossesKilled, CityBossesKilled, EliteBossesBeat, EnemiesFrozen, EnemiesPoisoned,
         EnemiesStunned, AlliesSummoned, UsedBossTickets, CompletedBossTickets, OfflineKills, CoinsEarned,
         TokensEarned, ItemUpgrades, PerkUpgrades, RankUps, MonsterLevelUps, MonsterEnhancements,
         MaterialsCrafted, SkillPointsUsed, GatchasOpened, GachasSinceLastJackpot, MissionsStarted,
         MissionsCompleted, TotalMissionSetsCompleted, FreeGiftsClaimed, FOMOPurchases, TutorialVersion,
         AchievementTiers, EncounteredCharacterTypes)
};
}  // namespace GameLogic
