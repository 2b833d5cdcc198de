#pragma once
#include "data/enums/characters.h"
#include "data/enums/mission_type.h"
#include "online/records/rewards.h"

// What the game server stores of a player. Here, districts and the levels of monsters and pets count from 1.
namespace online {
constexpr int maxDistrict = 5000;  // the last district: coins grow with each one, and must fit into a double

// Key for the id of the profile's version, in PlayerStats::JsonDump. By this id, the server recognises
// outdated copies.
constexpr std::string_view saveName = "Save";
// Key in PlayerStats::JsonDump for the id of the last transaction. If there was no transaction since the last
// save, the id is missing.
constexpr std::string_view transactionKey = "Deed";

struct PlayerStats {  // statistics since the account was created
  int HighestFloorReached = 0;
  int TotalPrestiges = 0;
  int TotalBossesKilled = 0, CityBossesKilled = 0;
  int MissionsCompleted = 0;
  FreeText JsonDump;  // as JSON: all lifetime statistics, and other data such as the player's equipment
  int TotalMissionSetsCompleted = 0;
  FIELDS(HighestFloorReached, TotalPrestiges, TotalBossesKilled, CityBossesKilled, MissionsCompleted,
         JsonDump, TotalMissionSetsCompleted)
  void sanitise();
};

struct BuffData {
  FreeText BuffID;
  int BuffLevel = 0;
  FIELDS(BuffID, BuffLevel)
  void sanitise();
};

struct PlayerData {
  bool IsBanned = false;
  PlayerStats LifetimeStats;
  double NextGachaTimeStamp = 0;  // when the next free summon is available, in seconds since 1970
  std::vector<BuffData> PrestigeBuffs;
  UserIVIStateData UserIVIState;
  UserFOMOStateData UserFOMOState;
  std::vector<FreeText> CompletedTutorials;
  // The boosts that are on sale, and the one that the player bought last, as JSON. Empty in a new profile.
  FreeText PrestigeBuffStore;
  Reserved Unused;
  UserLTOStateData UserLTOState;
  int64_t UserID = 0;
  FIELDS(IsBanned, LifetimeStats, NextGachaTimeStamp, PrestigeBuffs, UserIVIState, UserFOMOState,
         CompletedTutorials, PrestigeBuffStore, Unused, UserLTOState, UserID)
  void sanitise();
};

struct GameProgressStats {  // statistics since the last prestige or, in a hunt, since the hunt began
  int HighestFloorReached = 0;
  int TotalBossesKilled = 0, CityBossesKilled = 0;
  int MissionsCompleted = 0;
  FreeText JsonDump;
  FIELDS(HighestFloorReached, TotalBossesKilled, CityBossesKilled, MissionsCompleted, JsonDump)
  void sanitise();
};

struct SquadUpgradeStats {
  data::SquadUpgradeStatType UpgradeType{};
  int Upgrades = 0;
  FIELDS(UpgradeType, Upgrades)
  void sanitise();
};

struct MonsterSquadData {
  std::vector<FreeText> SquadIDs;
  int SelectedIndex = 0;
  FIELDS(SquadIDs, SelectedIndex)
  void sanitise();
};

struct PerkData {
  FreeText PerkId;
  int Level = 0;
  FIELDS(PerkId, Level)
  void sanitise();
};

struct GameProgressData {
  int CurrentFloor = 0;
  int MinionsKilledOnFloor = 0;  // killed defenders that count towards completing the current district
  online::GameProgressStats GameProgressStats;
  std::vector<online::SquadUpgradeStats> SquadUpgradeStats;
  online::MonsterSquadData MonsterSquadData;
  std::vector<PerkData> Perks;
  FIELDS(CurrentFloor, MinionsKilledOnFloor, GameProgressStats, SquadUpgradeStats, MonsterSquadData, Perks)
  void sanitise();
};

struct PlayerLevelData {
  int Level = 0;
  double XP = 0;
  FIELDS(Level, XP)
  void sanitise();
};

struct PlayerCurrencyWalletData {
  double SoftCurrency = 0, PremiumCurrency = 0, PrestigeCurrency = 0, PerkCurrency = 0;
  FIELDS(SoftCurrency, PremiumCurrency, PrestigeCurrency, PerkCurrency)
  void sanitise();
};

struct PlayerItemWalletData {
  int RevivePotions = 0, FrenzyPotions = 0, XPPotions = 0, BossTickets = 0;
  FIELDS(RevivePotions, FrenzyPotions, XPPotions, BossTickets)
  void sanitise();
};

struct PlayerMonsterLevel {
  int Level = 0;
  int Enhancements = 0;
  FIELDS(Level, Enhancements)
  void sanitise();
};

struct PlayerMonsterWallet {  // how many materials of each rarity the player has for one monster
  int Material1Upgrades = 0, Material2Upgrades = 0, Material3Upgrades = 0, Material4Upgrades = 0,
      Material5Upgrades = 0;
  FIELDS(Material1Upgrades, Material2Upgrades, Material3Upgrades, Material4Upgrades, Material5Upgrades)
  void sanitise();

  static constexpr int PlayerMonsterWallet::*tiers[] = {
      &PlayerMonsterWallet::Material1Upgrades, &PlayerMonsterWallet::Material2Upgrades,
      &PlayerMonsterWallet::Material3Upgrades, &PlayerMonsterWallet::Material4Upgrades,
      &PlayerMonsterWallet::Material5Upgrades};
  int& operator[](data::EvoMaterialType tier) { return this->*tiers[static_cast<int>(tier) - 1]; }
  int operator[](data::EvoMaterialType tier) const { return this->*tiers[static_cast<int>(tier) - 1]; }
};

struct RemoteSkillTree {
  FreeText TreeId;
  int Level = 0;
  FIELDS(TreeId, Level)
  void sanitise();
};

struct PlayerMonsterSkillData {
  // How often the player can still reset this monster's skills for free. Each new tier sets this to 1.
  int SkillResets = 0;
  int AvailablePoints = 0;
  std::vector<RemoteSkillTree> SkillTrees;
  FIELDS(SkillResets, AvailablePoints, SkillTrees)
  void sanitise();
};

struct RemoteMonster {
  FreeText ID;
  PlayerMonsterLevel Level;
  PlayerMonsterWallet Wallet;
  std::optional<PlayerMonsterSkillData> SkillData;  // none for pets
  FIELDS(ID, Level, Wallet, SkillData)
};

struct RemoteMissionData {
  int MissionId = 0;  // identifies the mission within the player's set of missions
  FreeText MissionName;
  double MissionProgress = 0;
  bool Claimed = false;
  // The player's count when the mission began, such as 480 killed defenders: only later ones count. -1: his
  // count when the game loads the profile.
  double StartValue = 0;
  FIELDS(MissionId, MissionName, MissionProgress, Claimed, StartValue)
  void sanitise();
};

struct RemoteMissionCollectionData {
  FreeText SetId;
  data::MissionType MissionType{};
  std::vector<RemoteMissionData> Missions;
  double RefreshTimeStamp = 0;
  double CollectionDuration = 0;  // how long the set of missions lasts, in seconds
  FIELDS(SetId, MissionType, Missions, RefreshTimeStamp, CollectionDuration)
  void sanitise();
};

struct RemotePlayerData {
  PlayerData User;
  GameProgressData Progress;
  PlayerLevelData Level;
  PlayerCurrencyWalletData Wallet;
  std::vector<RemoteMonster> Monsters;
  std::vector<RemoteRewardData> UnclaimedRewards;
  PlayerItemWalletData Items;
  RemoteMissionCollectionData MissionCollection;
  FIELDS(User, Progress, Level, Wallet, Monsters, UnclaimedRewards, Items, MissionCollection)
  void sanitise();
};
}  // namespace online
