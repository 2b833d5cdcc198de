#include "player/profile/online_save_load_helper.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "data/characters/monsters.h"
#include "data/economy/mission_names.h"
#include "data/economy/missions.h"
#include "data/economy/prestige.h"
#include "data/enums/potion_type.h"
#include "data/skills/skill_tables.h"
#include "engine/fields/sanitise.h"
#include "engine/formats/json_records.h"
#include "engine/system/log.h"
#include "online/records/reward_parts.h"
#include "player/binder.h"
#include "player/fight_link.h"
#include "player/missions/missions.h"
#include "player/profile/hero_stats.h"
#include "player/profile/possessions.h"
#include "player/rewards/coins.h"
#include "player/tables/database.h"
#include "player/time/server_time.h"

namespace GameLogic::OnlineSaveLoadHelper {
using data::PotionType, data::ResourceType;

namespace {
// The offers in the store of boosts, and the last purchase there. The profile contains them as a JSON text.
struct PrestigeBuffStoreData {
  FreeText lastPurchaseId;
  int lastPurchaseLevel = 0;
  std::vector<FreeText> storeBuffs;
  std::vector<int> storeBuffLevels;  // the level of each boost in storeBuffs, in the same order
  FIELDS(lastPurchaseId, lastPurchaseLevel, storeBuffs, storeBuffLevels)
  void sanitise() { clampFromZeroTo(100, storeBuffs, storeBuffLevels); }
};

// From this level of a boost on, one level is as large as two levels of earlier versions.
constexpr int firstLargeLevel = 21;
// A profile whose boosts include this one counts large levels as PrestigeBuffValuesDatabase does now. Earlier
// versions keep boosts that they do not know, so the mark survives if the player also has a phone without the
// update.
constexpr std::string_view largeLevelsMark = "large_levels";

bool countsLevelsAsEarlier(const std::vector<online::BuffData>& boosts) {
  return std::ranges::none_of(boosts, [](auto& boost) { return boost.BuffID == largeLevelsMark; }) &&
         std::ranges::any_of(boosts, [](auto& boost) { return boost.BuffLevel >= firstLargeLevel; });
}

// Returns the present number of a boost's level from an earlier version. A player who had bought only the
// first of two levels that are one now gets the whole level.
int currentBoostLevel(int earlierLevel) {
  return earlierLevel < firstLargeLevel ? earlierLevel
                                        : firstLargeLevel + (earlierLevel - firstLargeLevel) / 2;
}

// Profiles count the levels of squad stats as earlier versions do, of whose levels four are one now. So
// nothing is lost if the player also has a phone without the update.
constexpr int savedPerSquadLevel = 4;

// Parses a part of the profile. If it is damaged, returns an empty value, so that the player can still play.
Json parseOrLogError(const std::string& text, std::string_view what) {
  if (text.empty()) return {};
  try {
    return readJson(text, what);
  } catch (const std::runtime_error& damage) {
    logError(damage.what());
    return {};
  }
}

// ---- Skill trees in the profile
// Returns the name under which the server stores the bought levels of this node: "tree/node".
std::string nodeId(const SkillTree& tree, const SkillTreeNode& node) {
  return tree.Identifier + "/" + node.ID;
}
// Returns the number that the server stores for the whole tree: the sum of all nodes' levels, plus one per
// unlocked node.
int pointsStoredFor(const SkillTree& tree) {
  int points = 0;
  for (auto& node : tree.Nodes) points += node.Unlocked + node.UnlockedLevelIndex;
  return points;
}

// Spends points on the tree's nodes in order: one to unlock a node, one for each of its levels.
int spendPointsAndReturnRest(SkillTree& tree, const data::SkillData& skill, int points) {
  for (size_t i = 0; i < tree.Nodes.size() && points > 0; ++i) {
    const int levels = std::min(points - 1, static_cast<int>(skill.m_skillTree[i].m_levels.size()));
    tree.Nodes[i].Unlocked = true;
    tree.Nodes[i].UnlockedLevelIndex = levels;
    points -= 1 + levels;
  }
  return std::max(points, 0);
}

// Restores the monster's skill trees. Points spent on what the tables no longer have go back to the player.
void LoadMonsterSkillTree(MonsterInstanceData& monster, const online::PlayerMonsterSkillData& remote) {
  monster.SkillPoints = remote.AvailablePoints;
  monster.HasUsedRespec = remote.SkillResets == 0;
  std::map<std::string, int> levels;
  for (auto& part : remote.SkillTrees) levels.emplace(part.TreeId, part.Level);
  const auto take = [&levels](const std::string& id) {
    const auto saved = levels.extract(id);
    return saved ? saved.mapped() : 0;
  };
  const auto hasNodes = [&levels](const std::string& tree) {
    const auto next = levels.lower_bound(tree + "/");
    return next != levels.end() && next->first.starts_with(tree + "/");
  };
  for (auto& part : remote.SkillTrees) {
    // If the profile lists single nodes of this tree, ignore its entry for the whole tree.
    if (hasNodes(part.TreeId)) levels.erase(part.TreeId);
  }
  for (size_t i = 0; i < monster.SkillTreeProgress.size(); ++i) {
    SkillTree& tree = monster.SkillTreeProgress[i];
    const auto& skill = monster.MonsterSkills.m_skills[i];
    const bool isExact = hasNodes(tree.Identifier);
    monster.SkillPoints += spendPointsAndReturnRest(tree, skill, take(tree.Identifier));
    for (size_t n = 0; isExact && n < tree.Nodes.size(); ++n) {
      SkillTreeNode& node = tree.Nodes[n];
      const int learned = std::max(take(nodeId(tree, node)), 0);
      node.UnlockedLevelIndex = std::min(learned, static_cast<int>(skill.m_skillTree[n].m_levels.size()));
      node.Unlocked = node.UnlockedLevelIndex > 0;
      monster.SkillPoints += learned - node.UnlockedLevelIndex;
    }
  }
  for (auto& [id, points] : levels) monster.SkillPoints += std::max(points, 0);
}
}  // namespace

// ---- Loading the profile
int squadLevelOf(const online::SquadUpgradeStats& saved) {
  return (saved.Upgrades + savedPerSquadLevel - 1) / savedPerSquadLevel;
}

void LoadMonsters(Player& player, const std::vector<online::RemoteMonster>& monsters) {
  for (auto& remote : monsters) {
    const auto* species = tableRow<data::MonsterDatabase>(remote.ID);
    if (!species) {
      logWarning("the profile has a monster '" + remote.ID +
                 "' that MonsterDatabase lacks; it is kept for newer versions");
      player.collection.UnknownMonsters.push_back(remote);
      continue;
    }
    if (player.collection.GetOwnedMonsterById(remote.ID)) {
      logWarning("the profile has the monster '" + remote.ID + "' twice; the second one is left out");
      continue;
    }
    auto& monster = player.collection.MonsterCollection.emplace_back(*species);
    monster.Level = std::max(1, remote.Level.Level) - 1;
    // The first call limits a damaged value. The second one also allows the steps after MAX_EVO_ENHANCEMENT.
    monster.SetEnhancements(remote.Level.Enhancements);
    monster.SetEvoEnhancementLevel(remote.Level.Enhancements);
    if (remote.SkillData) LoadMonsterSkillTree(monster, *remote.SkillData);
    auto& materials = player.wallet.MonsterEvoMaterials[remote.ID];
    for (const auto tier : data::EvoMaterials::tiers) materials[tier] = remote.Wallet[tier];
  }
}

void LoadMonsterSquad(Player& player, const online::GameProgressData& remote) {
  Squad& squad = player.squad;
  for (auto& id : remote.MonsterSquadData.SquadIDs) {
    if (player.collection.GetOwnedMonsterById(id) && !squad.Loadout.contains(id) &&
        !squad.Loadout.HasAllSlotsFilled())
      squad.Loadout.MonsterIds.push_back(id);
    else
      logWarning("the squad in the profile has '" + id +
                 "', which is left out: it is unknown, there twice, or one too many");
  }
  // A newer version may have saved a squad of unknown monsters. Then the player's first monster fights.
  const auto& monsters = player.collection.MonsterCollection;
  if (squad.Loadout.MonsterIds.empty() && !monsters.empty())
    squad.Loadout.MonsterIds.push_back(monsters.front().Id());
  if (squad.Loadout.MonsterIds.empty())
    throw std::runtime_error("the profile has no monster that could fight");
  const auto& ids = remote.MonsterSquadData.SquadIDs;
  const auto selected = static_cast<size_t>(remote.MonsterSquadData.SelectedIndex);
  const auto place = selected < ids.size() ? std::ranges::find(squad.Loadout.MonsterIds, ids[selected])
                                           : squad.Loadout.MonsterIds.end();
  const bool goesAlong = place != squad.Loadout.MonsterIds.end();
  squad.ActiveCharacterIndex = goesAlong ? size_t(place - squad.Loadout.MonsterIds.begin()) : 0;

  for (auto& upgrade : remote.SquadUpgradeStats) {
    if (const auto* strength = data::squadStatOf(upgrade.UpgradeType))
      squad.Stats.SetStatLevel(strength->stat, squadLevelOf(upgrade));
  }
  for (auto& perk : remote.Perks) squad.Perks.push_back({perk.PerkId, perk.Level});
}

namespace {
// Returns the player's statistics: HighestFloor, BossesKilled and CityBossesKilled from `counted`, all others
// from the JSON `saved`.
HeroStats JsonToHeroStats(const Json& saved, std::string_view name, const auto& counted) {
  auto stats = fromJsonLenient<HeroStats>(saved, name, logWarning);
  stats.HighestFloor = counted.HighestFloorReached;
  stats.BossesKilled = counted.TotalBossesKilled;
  stats.CityBossesKilled = counted.CityBossesKilled;
  return stats;
}
}  // namespace

Json lifetimeStatisticsOf(const online::RemotePlayerData& remote) {
  return parseOrLogError(remote.User.LifetimeStats.JsonDump, "LifetimeStats");
}

void LoadPlayerGameProgress(Progress& progress, const online::RemotePlayerData& remote,
                            const Json& statistics) {
  progress.Rank = std::max(1, remote.Level.Level);
  progress.LastCompletedDistrict = std::max(1, remote.Progress.CurrentFloor) - 2;
  progress.MinionsKilledSinceLastRoomCompletion = remote.Progress.MinionsKilledOnFloor;

  const auto& life = remote.User.LifetimeStats;
  progress.PrestigeLevel = life.TotalPrestiges;
  *progress.CumulativeHeroStats = JsonToHeroStats(statistics, "LifetimeStats", life);
  if (progress.CumulativeHeroStats->CreationTimestamp == 0)
    progress.CumulativeHeroStats->CreationTimestamp = serverTime();

  const auto& run = remote.Progress.GameProgressStats;
  const Json ofRun = parseOrLogError(run.JsonDump, "GameProgressStats");
  progress.CompletedZQTMissions = run.MissionsCompleted;
  *progress.NonCumulativeHeroStats = JsonToHeroStats(ofRun, "GameProgressStats", run);
  // Profiles of earlier versions have the remaining seconds of a frenzy in the lifetime statistics.
  const double before = statistics.get<double>(online::frenzySecondsKey).value_or(0);
  fightLink().setFrenzySeconds(ofRun.get<double>(online::frenzySecondsKey).value_or(before));

  progress.CompletedTutorials.assign(remote.User.CompletedTutorials.begin(),
                                     remote.User.CompletedTutorials.end());
  LoadMissionData(progress, remote.MissionCollection);
}

void LoadPlayerWallet(Wallet& wallet, const online::RemotePlayerData& remote) {
  for (auto& part : online::rewardParts()) {
    const double amount = online::amountInProfile(remote, part);
    if (const auto* currency = std::get_if<ResourceType>(&part.kind))
      wallet.setResourceAmount(*currency, amount);
    else
      wallet.setPotionAmount(std::get<PotionType>(part.kind), static_cast<int>(amount));
  }
}

void LoadPlayerData(Player& player, const online::PlayerData& remote) {
  player.shop.NextGachaTimeStamp = remote.NextGachaTimeStamp;
  player.shop.IVIState = remote.UserIVIState;
  player.shop.FOMOState = remote.UserFOMOState;
  player.shop.LTOState = remote.UserLTOState;

  constexpr std::string_view name = "PrestigeBuffStore";
  const auto store = fromJsonLenient<PrestigeBuffStoreData>(parseOrLogError(remote.PrestigeBuffStore, name),
                                                            name, logWarning);
  const bool isEarlier = countsLevelsAsEarlier(remote.PrestigeBuffs);
  for (auto& buff : remote.PrestigeBuffs) {
    if (buff.BuffID == largeLevelsMark) continue;
    const int level = isEarlier ? currentBoostLevel(buff.BuffLevel) : buff.BuffLevel;
    auto& levels = player.collection.PrestigeBuffs[buff.BuffID];
    if (isEarlier && std::ranges::count(levels, level, &PrestigeBuff::Level)) continue;
    const float value =
        database<data::PrestigeBuffValuesDatabase>().GetPrestigeBuffValueFromBuffId(buff.BuffID, level);
    levels.push_back({level, std::max(0.f, value)});
  }
  if (isEarlier) return;  // GenerateNewPrestigeBuffOffers() makes new offers
  player.shop.LastPurchasedPrestigeBuff = {store.lastPurchaseId, store.lastPurchaseLevel};
  for (size_t i = 0; i < std::min(store.storeBuffs.size(), store.storeBuffLevels.size()); ++i) {
    player.shop.PrestigeBuffOffers.push_back({store.storeBuffs[i], store.storeBuffLevels[i]});
  }
}

void LoadMissionData(Progress& progress, const online::RemoteMissionCollectionData& remote) {
  progress.MissionSetDuration = remote.CollectionDuration;
  progress.CurrentMissionSet.reset();
  const auto* definition = tableRow<data::MissionSetsDatabase>(remote.SetId);
  if (!definition) return;
  auto& set = progress.CurrentMissionSet.emplace();
  set.Id = remote.SetId;
  set.MissionType = remote.MissionType;
  set.EndTime = std::floor(remote.RefreshTimeStamp);
  set.StartTime = set.EndTime - remote.CollectionDuration;
  static constexpr double countsFromNowOn = -1;
  for (auto& chosen : remote.Missions) {
    const auto* row = findMission(*definition, chosen.MissionName, chosen.MissionId);
    if (!row) {
      logWarning("the mission set " + set.Id + " lacks a mission of the profile, '" + chosen.MissionName +
                 "'; it is left out");
      continue;
    }
    auto& mission = addMission(set, *progress.CumulativeHeroStats, *row, chosen.MissionId);
    mission.RewardClaimed = chosen.Claimed;
    if (chosen.StartValue != countsFromNowOn) mission.StartValue = chosen.StartValue;
  }
}

// ---- Saving the profile

namespace {
online::RemoteMonster LocalCharacterInstanceToRemoteMonster(const Player& player,
                                                            const MonsterInstanceData& monster) {
  online::PlayerMonsterSkillData skills{.SkillResets = !monster.HasUsedRespec,
                                        .AvailablePoints = monster.SkillPoints};
  for (auto& tree : monster.SkillTreeProgress) {
    skills.SkillTrees.push_back({tree.Identifier, pointsStoredFor(tree)});
    if (pointsStoredFor(tree) == 0) continue;
    for (auto& node : tree.Nodes) skills.SkillTrees.push_back({nodeId(tree, node), node.UnlockedLevelIndex});
  }
  online::PlayerMonsterWallet materials;
  for (const auto tier : data::EvoMaterials::tiers)
    materials[tier] = player.wallet.GetMonsterEvoMaterials(monster.Id(), tier);
  return {.ID = monster.Id(),
          .Level = {monster.Level + 1, monster.EvoEnhancement()},
          .Wallet = materials,
          .SkillData = skills};
}

void storeWallet(online::RemotePlayerData& remote, const Wallet& wallet) {
  for (auto& part : online::rewardParts()) {
    const auto* currency = std::get_if<ResourceType>(&part.kind);
    setAmountInProfile(remote, part,
                       currency ? wallet.getResourceAmount(*currency)
                                : wallet.getPotionAmount(std::get<PotionType>(part.kind)));
  }
}

online::RemoteMissionCollectionData LocalMissionDataToRemoteMissionData(const Progress& progress) {
  online::RemoteMissionCollectionData remote;
  if (!progress.CurrentMissionSet) return remote;
  const MissionSet& set = *progress.CurrentMissionSet;
  remote.SetId = set.Id;
  remote.MissionType = set.MissionType;
  remote.RefreshTimeStamp = set.EndTime;
  remote.CollectionDuration = set.EndTime - set.StartTime;
  for (auto& mission : set.Instances) {
    remote.Missions.push_back({mission.MissionIdentifier, mission.Mission->m_goalID,
                               GetMissionProgress(progress, mission).done, mission.RewardClaimed,
                               mission.StartValue});
  }
  return remote;
}

online::PlayerData toRemoteUser(const Player& player) {
  const HeroStats& life = *player.progress.CumulativeHeroStats;
  Json statistics = toJson(life);
  statistics[online::possessionsKey] = profileExtrasOf(player);
  // The server multiplies the coins in some rewards by one of these two factors.
  statistics[online::coinBonusKey] = coinFactorWithoutSkillEffects(player);
  statistics[online::storyCoinBonusKey] = coinFactorForStoryRewards(player);
  const Shop& shop = player.shop;
  online::PlayerData user;
  user.LifetimeStats = {.HighestFloorReached = life.HighestFloor,
                        .TotalPrestiges = player.progress.PrestigeLevel,
                        .TotalBossesKilled = life.BossesKilled,
                        .CityBossesKilled = life.CityBossesKilled,
                        .JsonDump = statistics.text()};
  user.NextGachaTimeStamp = shop.NextGachaTimeStamp;
  for (auto& [id, levels] : player.collection.PrestigeBuffs) {
    for (auto& buff : levels) user.PrestigeBuffs.push_back({id, buff.Level});
  }
  // Mark the profile one level earlier than necessary: the server adds the next one before the game saves
  // again.
  const auto isNearlyLarge = [](auto& boost) { return boost.BuffLevel >= firstLargeLevel - 1; };
  if (std::ranges::any_of(user.PrestigeBuffs, isNearlyLarge))
    user.PrestigeBuffs.push_back({std::string(largeLevelsMark), 1});
  user.UserIVIState = shop.IVIState;
  user.UserFOMOState = shop.FOMOState;
  user.UserLTOState = shop.LTOState;
  const auto& tutorials = player.progress.CompletedTutorials;
  user.CompletedTutorials.assign(tutorials.begin(), tutorials.end());
  PrestigeBuffStoreData store{
      shop.LastPurchasedPrestigeBuff.BuffId, shop.LastPurchasedPrestigeBuff.Level, {}, {}};
  for (auto& offer : shop.PrestigeBuffOffers) {
    store.storeBuffs.push_back(offer.BuffId);
    store.storeBuffLevels.push_back(offer.Level);
  }
  user.PrestigeBuffStore = toJson(store).text();
  return user;
}

online::GameProgressData toRemoteProgress(const Player& player) {
  const Progress& progress = player.progress;
  const HeroStats& run = *progress.NonCumulativeHeroStats;
  Json statistics = toJson(run);
  if (const auto left = fightLink().frenzySeconds()) statistics[online::frenzySecondsKey] = *left;
  const auto& squad = player.squad.Loadout.MonsterIds;
  return {
      .CurrentFloor = progress.getCurrentFloor() + 1,
      .MinionsKilledOnFloor = progress.MinionsKilledSinceLastRoomCompletion,
      .GameProgressStats = {.HighestFloorReached = run.HighestFloor,
                            .TotalBossesKilled = run.BossesKilled,
                            .CityBossesKilled = run.CityBossesKilled,
                            .MissionsCompleted = progress.CompletedZQTMissions,
                            .JsonDump = statistics.text()},
      .SquadUpgradeStats = LocalSquadUpgradeToRemoteSquadUpgrades(player.squad.Stats),
      .MonsterSquadData = {{squad.begin(), squad.end()}, static_cast<int>(player.squad.ActiveCharacterIndex)},
      .Perks = LocalPerksToRemotePerks(player.squad.Perks)};
}
}  // namespace

online::RemotePlayerData LocalDataToRemoteData(const Player& player) {
  online::RemotePlayerData remote;
  remote.User = toRemoteUser(player);
  remote.Progress = toRemoteProgress(player);
  remote.Level.Level = player.progress.Rank;
  storeWallet(remote, player.wallet);
  for (auto& monster : player.collection.MonsterCollection)
    remote.Monsters.push_back(LocalCharacterInstanceToRemoteMonster(player, monster));
  const auto& others = player.collection.UnknownMonsters;
  remote.Monsters.insert(remote.Monsters.end(), others.begin(), others.end());
  remote.MissionCollection = LocalMissionDataToRemoteMissionData(player.progress);
  return remote;
}

online::PlayerCurrencyWalletData LocalWalletToRemoteWallet(const Wallet& wallet) {
  online::RemotePlayerData remote;
  storeWallet(remote, wallet);
  return remote.Wallet;
}

std::vector<online::SquadUpgradeStats> LocalSquadUpgradeToRemoteSquadUpgrades(const SquadStats& stats) {
  std::vector<online::SquadUpgradeStats> remote;
  for (auto& strength : data::squadStats)
    remote.push_back({strength.type, savedPerSquadLevel * stats.GetStatLevel(strength.stat)});
  return remote;
}

int LocalPotionTypeToRemotePotionType(PotionType type) {
  const int number = static_cast<int>(type) + 1;
  return type != PotionType::Boss && online::findPotionByNumber(number) ? number : 0;
}

std::vector<online::PerkData> LocalPerksToRemotePerks(const std::vector<SquadPerk>& perks) {
  std::vector<online::PerkData> remote;
  for (auto& perk : perks) remote.push_back({perk.Id, perk.Level});
  return remote;
}

online::RemoteMonster LocalCharacterInstanceToRemotePet(const PetInstanceData& pet) {
  return {.ID = pet.Id(), .Level = {pet.Level + 1, pet.EvoEnhancement()}, .Wallet = {}, .SkillData = {}};
}
}  // namespace GameLogic::OnlineSaveLoadHelper
