#include "logic/player/possessions.h"

#include <algorithm>

#include "data/characters/pets.h"
#include "data/enums/potion_type.h"
#include "data/enums/resource_type.h"
#include "data/enums/skill_type.h"
#include "engine/formats/json_records.h"
#include "engine/system/log.h"
#include "logic/characters/character.h"
#include "logic/characters/character_instance.h"
#include "logic/items/owned_items.h"
#include "logic/items/owned_runestones.h"
#include "logic/player/player.h"
#include "logic/tables/database.h"
#include "logic/time/server_time.h"
#include "online/records/reward_parts.h"

namespace GameLogic {
using data::PotionType, data::ResourceType;

namespace {
struct StoredItem {
  FreeText Id;
  int Level = 1, Rank = 0, EvolveRank = 0, RerollCount = 0;
  bool Unlocked = false, InspectedByPlayer = false, IsWorn = false;
  PerkContainer Perks;
  FIELDS(Id, Level, Rank, EvolveRank, RerollCount, Unlocked, InspectedByPlayer, IsWorn, Perks)
};
struct StoredPet {
  FreeText Id, Skin;
  int Level = 0, Enhancements = 0;
  bool InspectedByPlayer = false;
  FIELDS(Id, Skin, Level, Enhancements, InspectedByPlayer)
};
struct Possessions {
  std::map<ResourceType, double> Resources;
  std::map<PotionType, int> Potions;
  int64_t EnergyTimestamp = 0;
  std::map<data::BoostType, int64_t> BoostStartTimestamps;

  std::vector<StoredItem> Items;
  std::map<FreeText, int> ItemShards, Materials;
  std::vector<RunestoneState> Runestones;
  std::vector<RunestoneSelection> SelectedRunestones;
  std::vector<StoredPet> Pets;  // the one that goes along first
  std::vector<FreeText> Skins;

  std::vector<data::SkillType> UnlockedSkills, PendingSkillUnlocks;
  std::map<data::SkillType, int> SkillRanks;
  std::vector<FreeText> PendingRankUpRunestoneUnlocks;
  int NumPendingRankUpCeremonies = 0;
  bool PendingPostRetirementBoost = false;
  int LastStartingFloor = 0;

  FreeText Name;
  bool HasGivenCustomName = false, ShowInLocalLeaderboards = false, AutoSummonBosses = false;
  int HeroNamingCount = 0;
  int MysteryChestsWithCoinsConsumed = 0;
  bool HasPurchasedStarterBundle = false;
  FIELDS(Resources, Potions, EnergyTimestamp, BoostStartTimestamps, Items, ItemShards, Materials, Runestones,
         SelectedRunestones, Pets, Skins, UnlockedSkills, PendingSkillUnlocks, SkillRanks,
         PendingRankUpRunestoneUnlocks, NumPendingRankUpCeremonies, PendingPostRetirementBoost,
         LastStartingFloor, Name, HasGivenCustomName, ShowInLocalLeaderboards, AutoSummonBosses,
         HeroNamingCount, MysteryChestsWithCoinsConsumed, HasPurchasedStarterBundle)
};

// Those that the server's records do not hold.
template <class Kind>
std::vector<Kind> kindsWithoutPlace() {
  std::vector<Kind> kinds;
  for (auto& [name, value] : namesOf(Kind{})) {
    const auto kind = static_cast<Kind>(value);
    const auto hasPlace = [&](auto& part) {
      return part.inProfile && part.kind == online::RewardPart::Kind(kind);
    };
    if (std::ranges::none_of(online::rewardParts(), hasPlace)) kinds.push_back(kind);
  }
  return kinds;
}

// ---- out

// A profile must fit into one answer of the server, so nothing is written that reading assumes anyway.
template <class Record>
void leaveOutDefaults(Json& record) {
  static const Json usual = toJson(Record{});
  std::erase_if(*record.as<Json::Object>(), [](auto& member) {
    const Json* assumed = usual.find(member.first);
    return assumed && *assumed == member.second;
  });
}
template <class Record>
void leaveOutDefaultsOfAll(Json& records) {
  for (Json& record : *records.as<Json::List>()) leaveOutDefaults<Record>(record);
}

StoredItem stored(const Player& player, const ItemInstance& item) {
  return {.Id = item.Item.Data->m_id,
          .Level = item.Level,
          .Rank = item.Rank,
          .EvolveRank = item.EvolveRank,
          .RerollCount = item.RerollCount,
          .Unlocked = item.Unlocked,
          .InspectedByPlayer = item.InspectedByPlayer,
          .IsWorn = isItemInstanceEquipped(player, item),
          .Perks = item.Perks};
}

void keepCollection(Possessions& kept, const Player& player) {
  const Collection& collection = player.collection;
  for (auto& item : collection.Items) kept.Items.push_back(stored(player, item));
  kept.ItemShards.insert(collection.ItemShards.begin(), collection.ItemShards.end());
  kept.Materials.insert(collection.Materials.begin(), collection.Materials.end());
  const auto& stones = collection.Runestones;
  kept.Runestones.assign(stones.RunestoneInstances.begin(), stones.RunestoneInstances.end());
  kept.SelectedRunestones = stones.SelectedRunestones;
  for (auto& pet : collection.PetCollection) {
    kept.Pets.push_back(
        {pet.Id(), pet.ActiveCharacterSkin, pet.Level, pet.EvoEnhancement(), pet.InspectedByPlayer});
  }
  const auto& along = player.squad.ActivePet;
  const std::string selected = along && along->Character ? std::string(along->Character->Id) : std::string();
  std::ranges::stable_partition(kept.Pets, [&](const StoredPet& pet) { return pet.Id == selected; });
  kept.Skins.assign(collection.CharacterSkins.Instances.begin(), collection.CharacterSkins.Instances.end());
}

void keepProgress(Possessions& kept, const Player& player) {
  const Progress& progress = player.progress;
  kept.UnlockedSkills = progress.UnlockedSkills;
  kept.PendingSkillUnlocks = progress.PendingSkillUnlocks;
  kept.SkillRanks = progress.SkillRanks;
  kept.PendingRankUpRunestoneUnlocks.assign(progress.PendingRankUpRunestoneUnlocks.begin(),
                                            progress.PendingRankUpRunestoneUnlocks.end());
  kept.NumPendingRankUpCeremonies = progress.NumPendingRankUpCeremonies;
  kept.PendingPostRetirementBoost = progress.PendingPostRetirementBoost;
  kept.LastStartingFloor = progress.LastStartingFloor;
}

void keepSettings(Possessions& kept, const Player& player) {
  const Settings& settings = player.settings;
  kept.Name = settings.Name;
  kept.HasGivenCustomName = settings.HasGivenCustomName;
  kept.ShowInLocalLeaderboards = settings.ShowInLocalLeaderboards;
  kept.AutoSummonBosses = settings.AutoSummonBosses;
  kept.HeroNamingCount = settings.HeroNamingCount;
  kept.MysteryChestsWithCoinsConsumed = player.shop.MysteryChestsWithCoinsConsumed;
  kept.HasPurchasedStarterBundle = player.shop.HasPurchasedStarterBundle;
}

// ---- and back

void restore(Player& player, const StoredItem& from) {
  const Item kind = getItem(from.Id);
  if (!kind.Data) return logWarning("the player has an item '" + std::string(from.Id) + "' that is unknown");
  ItemInstance& item = player.collection.Items.emplace_back(kind);
  item.Level = from.Level;
  item.Rank = from.Rank;
  item.EvolveRank = from.EvolveRank;
  item.RerollCount = from.RerollCount;
  item.Unlocked = from.Unlocked;
  item.InspectedByPlayer = from.InspectedByPlayer;
  item.Perks = from.Perks;
  enforcePerkLegality(player, item);
  if (from.IsWorn) player.squad.Items.at(slotOf(kind.Type)) = item;
}

void restore(Player& player, const StoredPet& from) {
  const auto* species = tableRow<data::PetDatabase>(from.Id);
  if (!species) return logWarning("the player has a pet '" + std::string(from.Id) + "' that is unknown");
  auto& pet = player.collection.PetCollection.emplace_back(*species);
  pet.SetLevel(from.Level);
  pet.SetEvoEnhancementLevel(from.Enhancements);
  pet.ActiveCharacterSkin = from.Skin;
  pet.InspectedByPlayer = from.InspectedByPlayer;
}

void restoreCollection(Player& player, const Possessions& kept) {
  Collection& collection = player.collection;
  if (!kept.Items.empty()) collection.Items.clear();
  for (auto& item : kept.Items) restore(player, item);
  collection.ItemShards.insert(kept.ItemShards.begin(), kept.ItemShards.end());
  collection.Materials.insert(kept.Materials.begin(), kept.Materials.end());
  auto& stones = collection.Runestones;
  for (auto& stone : kept.Runestones) stones.RunestoneInstances.emplace_back(stone);
  stones.SelectedRunestones = kept.SelectedRunestones;
  repairRunestones(player);
  if (!kept.Pets.empty()) collection.PetCollection.clear();
  for (auto& pet : kept.Pets) restore(player, pet);
  collection.CharacterSkins.Instances.assign(kept.Skins.begin(), kept.Skins.end());
}

void restoreProgress(Progress& progress, const Possessions& kept) {
  progress.UnlockedSkills = kept.UnlockedSkills;
  progress.PendingSkillUnlocks = kept.PendingSkillUnlocks;
  progress.SkillRanks = kept.SkillRanks;
  progress.PendingRankUpRunestoneUnlocks.assign(kept.PendingRankUpRunestoneUnlocks.begin(),
                                                kept.PendingRankUpRunestoneUnlocks.end());
  progress.NumPendingRankUpCeremonies = kept.NumPendingRankUpCeremonies;
  progress.PendingPostRetirementBoost = kept.PendingPostRetirementBoost;
  progress.LastStartingFloor = kept.LastStartingFloor;
}

void restoreSettings(Player& player, const Possessions& kept) {
  Settings& settings = player.settings;
  if (!kept.Name.empty()) settings.Name = kept.Name;
  settings.HasGivenCustomName = kept.HasGivenCustomName;
  settings.ShowInLocalLeaderboards = kept.ShowInLocalLeaderboards;
  settings.AutoSummonBosses = kept.AutoSummonBosses;
  settings.HeroNamingCount = kept.HeroNamingCount;
  player.shop.MysteryChestsWithCoinsConsumed = kept.MysteryChestsWithCoinsConsumed;
  player.shop.HasPurchasedStarterBundle = kept.HasPurchasedStarterBundle;
}
}  // namespace

Json PossessionsOf(const Player& player) {
  Possessions kept;
  const Wallet& wallet = player.wallet;
  for (auto type : kindsWithoutPlace<ResourceType>()) kept.Resources[type] = wallet.getResourceAmount(type);
  for (auto type : kindsWithoutPlace<PotionType>()) kept.Potions[type] = wallet.getPotionAmount(type);
  kept.EnergyTimestamp = wallet.EnergyTimestamp;
  kept.BoostStartTimestamps = wallet.BoostStartTimestamps;
  keepCollection(kept, player);
  keepProgress(kept, player);
  keepSettings(kept, player);
  Json text = toJson(kept);
  leaveOutDefaultsOfAll<StoredItem>(text["Items"]);
  leaveOutDefaultsOfAll<RunestoneState>(text["Runestones"]);
  leaveOutDefaultsOfAll<StoredPet>(text["Pets"]);
  leaveOutDefaults<Possessions>(text);
  return text;
}

void LoadPossessions(Player& player, const Json& text) {
  const auto kept = whatFits<Possessions>(text, "Possessions", logWarning);
  Wallet& wallet = player.wallet;
  for (auto type : kindsWithoutPlace<ResourceType>()) {
    if (kept.Resources.contains(type)) wallet.setResourceAmount(type, kept.Resources.at(type));
  }
  for (auto type : kindsWithoutPlace<PotionType>()) {
    if (kept.Potions.contains(type)) wallet.setPotionAmount(type, kept.Potions.at(type));
  }
  wallet.EnergyTimestamp = std::min(kept.EnergyTimestamp, serverTime());  // a clock was wrong once
  wallet.BoostStartTimestamps = kept.BoostStartTimestamps;
  restoreCollection(player, kept);
  restoreProgress(player.progress, kept);
  restoreSettings(player, kept);
}
}  // namespace GameLogic
