#include "player/profile/possessions.h"

#include <algorithm>

#include "data/characters/pets.h"
#include "data/enums/growing.h"
#include "data/enums/resource_type.h"
#include "engine/fields/sanitise.h"
#include "engine/formats/json_records.h"
#include "engine/system/log.h"
#include "online/packed.h"
#include "online/records/reward_parts.h"
#include "player/characters/character.h"
#include "player/fight_link.h"
#include "player/items/owned_items.h"
#include "player/items/owned_runestones.h"
#include "player/profile/player.h"
#include "player/tables/database.h"
#include "player/time/server_time.h"

namespace GameLogic {
using data::PotionType, data::ResourceType;

namespace {
struct StoredItem {
  FreeText Id;
  int Level = 1, Rank = 0, EvolveRank = 0, RerollCount = 0;
  bool Unlocked = false, InspectedByPlayer = false, IsWorn = false;
  PerkContainer Perks;
  FreeText DropVersion;  // the version of the game that created the item; empty in older saves
  FIELDS(Id, Level, Rank, EvolveRank, RerollCount, Unlocked, InspectedByPlayer, IsWorn, Perks, DropVersion)
  void sanitise() { clampFromZeroTo(10'000, Level, Rank, EvolveRank, RerollCount); }
};
struct StoredPet {
  FreeText Id, Skin;
  int Level = 0, Enhancements = 0;
  bool InspectedByPlayer = false;
  FIELDS(Id, Skin, Level, Enhancements, InspectedByPlayer)
  void sanitise() { clampFromZeroTo(10'000, Level, Enhancements); }
};
struct Possessions {
  std::map<ResourceType, double> Resources;
  std::map<PotionType, int> Potions;

  // The player's items. They are stored without the names of their members, which would be most of the saved
  // text.
  online::Packed<std::vector<StoredItem>> Equipment;
  // Older saves have the items here, and not in Equipment.
  std::vector<StoredItem> Items;
  std::map<FreeText, int> ItemShards, Materials;
  std::vector<RunestoneState> Runestones;
  std::vector<RunestoneSelection> SelectedRunestones;
  std::vector<StoredPet> Pets;  // the active pet comes first, if there is one
  std::vector<FreeText> Skins;
  // Summoned monsters that the player has looked at; others are new. Older saves have NewMonsters instead.
  std::optional<std::vector<FreeText>> SeenMonsters;
  // Monsters that the player has not looked at. Only older saves have this list; newer ones have
  // SeenMonsters.
  std::vector<FreeText> NewMonsters;
  FIELDS(Resources, Potions, Equipment, Items, ItemShards, Materials, Runestones, SelectedRunestones, Pets,
         Skins, SeenMonsters, NewMonsters)
};

// Returns the parts of the player whose FIELDS are saved. To save another member, add it to the FIELDS of its
// struct.
template <class AnyPlayer>  // `Player` or `const Player`
auto savedRecords(AnyPlayer& player) {
  return std::tie(player.settings, player.progress, player.shop, player.wallet);
}

// Returns the currencies, or the potions, that have no field in the server's records. `Kind` says which of
// the two.
template <class Kind>
std::vector<Kind> kindsNotInServerRecords() {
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

// ---- Saving the player's possessions

// Removes members that have their default value: they get it anyway when the text is loaded.
void removeDefaults(const Json& defaults, Json& record) {
  std::erase_if(*record.as<Json::Object>(), [&](auto& member) {
    const Json* assumed = defaults.find(member.first);
    return assumed && *assumed == member.second;
  });
}
template <class Record>
void removeDefaultsFromAll(Json& records) {
  static const Json defaults = toJson(Record{});
  for (Json& record : *records.as<Json::List>()) removeDefaults(defaults, record);
}

StoredItem storedItem(const Player& player, const ItemInstance& item) {
  return {.Id = item.Item.Data->m_id,
          .Level = item.Level,
          .Rank = item.Rank,
          .EvolveRank = item.EvolveRank,
          .RerollCount = item.RerollCount,
          .Unlocked = item.Unlocked,
          .InspectedByPlayer = item.InspectedByPlayer,
          .IsWorn = isItemInstanceEquipped(player, item),
          .Perks = item.Perks,
          .DropVersion = item.DropVersion};
}

void storeCollection(Possessions& kept, const Player& player) {
  const Collection& collection = player.collection;
  for (auto& item : collection.Items) kept.Equipment.record.push_back(storedItem(player, item));
  kept.ItemShards.insert(collection.ItemShards.begin(), collection.ItemShards.end());
  kept.Materials.insert(collection.Materials.begin(), collection.Materials.end());
  const auto& stones = collection.Runestones;
  kept.Runestones.assign(stones.RunestoneInstances.begin(), stones.RunestoneInstances.end());
  kept.SelectedRunestones = stones.SelectedRunestones;
  for (auto& pet : collection.PetCollection) {
    kept.Pets.push_back(
        {pet.Id(), pet.ActiveCharacterSkinId, pet.Level, pet.EvoEnhancement(), pet.InspectedByPlayer});
  }
  const std::string selected = fightLink().activePetId(player);
  std::ranges::stable_partition(kept.Pets, [&](const StoredPet& pet) { return pet.Id == selected; });
  kept.Skins.assign(collection.CharacterSkins.Instances.begin(), collection.CharacterSkins.Instances.end());
  auto& seen = kept.SeenMonsters.emplace();
  for (auto& monster : collection.MonsterCollection) {
    if (monster.IsSummoned() && !monster.IsNewSummon) seen.emplace_back(monster.Id());
  }
}

// Joins all saved records of the player in one JSON object. Throws if two have a member of the same name.
Json mergeRecords(const Player& player, const Possessions& kept) {
  Json all = toJson(kept);
  const auto add = [&all](const Json& members) {
    for (auto& [name, value] : *members.as<Json::Object>()) {
      if (all.find(name))
        throw std::logic_error("two records of the player have a member '" + name +
                               "', and only one can be saved");
      all[name] = value;
    }
  };
  std::apply([&](auto&... records) { (add(toJson(records)), ...); }, savedRecords(player));
  return all;
}

// ---- Loading the player's possessions

void restore(Player& player, const StoredItem& from) {
  const Item kind = findItem(from.Id);
  if (!kind.Data)
    return logWarning("the profile has an item '" + std::string(from.Id) +
                      "' that no table has; it is left out");
  ItemInstance& item = player.collection.Items.emplace_back(kind);
  item.Level = from.Level;
  item.Rank = from.Rank;
  item.EvolveRank = from.EvolveRank;
  item.RerollCount = from.RerollCount;
  item.Unlocked = from.Unlocked;
  item.InspectedByPlayer = from.InspectedByPlayer;
  item.Perks = from.Perks;
  if (!from.DropVersion.empty()) item.DropVersion = from.DropVersion;
  enforcePerkLegality(player, item);
  if (from.IsWorn) player.squad.Items.at(slotOf(kind.Type)) = item;
}

void restore(Player& player, const StoredPet& from) {
  const auto* species = tableRow<data::PetDatabase>(from.Id);
  if (!species)
    return logWarning("the profile has a pet '" + std::string(from.Id) +
                      "' that PetDatabase lacks; it is left out");
  auto& pet = player.collection.PetCollection.emplace_back(*species);
  pet.SetLevel(from.Level);
  pet.SetEnhancements(from.Enhancements);
  pet.ActiveCharacterSkinId = from.Skin;
  pet.InspectedByPlayer = from.InspectedByPlayer;
}

void restoreCollection(Player& player, const Possessions& kept) {
  Collection& collection = player.collection;
  const auto& items = kept.Items.empty() ? kept.Equipment.record : kept.Items;
  if (!items.empty()) collection.Items.clear();
  for (auto& item : items) restore(player, item);
  collection.ItemShards.insert(kept.ItemShards.begin(), kept.ItemShards.end());
  collection.Materials.insert(kept.Materials.begin(), kept.Materials.end());
  auto& stones = collection.Runestones;
  for (auto& stone : kept.Runestones) stones.RunestoneInstances.emplace_back(stone);
  stones.SelectedRunestones = kept.SelectedRunestones;
  repairRunestones(player);
  if (!kept.Pets.empty()) collection.PetCollection.clear();
  for (auto& pet : kept.Pets) restore(player, pet);
  collection.CharacterSkins.Instances.assign(kept.Skins.begin(), kept.Skins.end());
  const auto isNew = [&kept](const std::string& id) {
    return kept.SeenMonsters ? std::ranges::count(*kept.SeenMonsters, id) == 0
                             : std::ranges::count(kept.NewMonsters, id) > 0;
  };
  for (auto& monster : collection.MonsterCollection)
    monster.IsNewSummon = monster.IsSummoned() && isNew(monster.Id());
}
}  // namespace

// ---- Profile data as JSON

Json profileExtrasOf(const Player& player) {
  Possessions kept;
  const Wallet& wallet = player.wallet;
  for (auto type : kindsNotInServerRecords<ResourceType>())
    kept.Resources[type] = wallet.getResourceAmount(type);
  for (auto type : kindsNotInServerRecords<PotionType>()) kept.Potions[type] = wallet.getPotionAmount(type);
  storeCollection(kept, player);
  Json text = mergeRecords(player, kept);
  removeDefaultsFromAll<RunestoneState>(text["Runestones"]);
  removeDefaultsFromAll<StoredPet>(text["Pets"]);
  static const Json defaults = mergeRecords(Player(), {});
  removeDefaults(defaults, text);
  return text;
}

void restoreProfileExtras(Player& player, const Json& text) {
  const auto kept = fromJsonLenient<Possessions>(text, "Possessions", logWarning);
  Wallet& wallet = player.wallet;
  for (auto type : kindsNotInServerRecords<ResourceType>()) {
    if (kept.Resources.contains(type)) wallet.setResourceAmount(type, kept.Resources.at(type));
  }
  // Older saves list potions here that the wallet already has from the server. Use the higher amount.
  for (auto& [type, amount] : kept.Potions)
    wallet.setPotionAmount(type, std::max(wallet.getPotionAmount(type), amount));
  const auto restore = [&text](auto& record) {
    fromJsonLenient(text, &record, typeOf<std::remove_reference_t<decltype(record)>>(), "Possessions",
                    logWarning);
  };
  std::apply([&](auto&... records) { (restore(records), ...); }, savedRecords(player));
  // Restore the items after the player's skills: an item loses perks for skills that he has not unlocked.
  restoreCollection(player, kept);
  const auto sanitise = [now = serverTime()](int64_t& begun) { begun = std::min(begun, now); };
  // A saved time can lie in the future, if the device's clock was wrong. Replace it by the present time.
  sanitise(wallet.EnergyTimestamp);
  for (auto& [type, begun] : wallet.BoostStartTimestamps) sanitise(begun);
}
}  // namespace GameLogic
