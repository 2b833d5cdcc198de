#include "logic/player/equipment_file.h"

#include <filesystem>
#include <optional>

#include "core/files/persistent_storage.h"
#include "data/balance/config_meta.h"
#include "engine/formats/json_records.h"
#include "engine/system/log.h"
#include "logic/items/owned_items.h"
#include "logic/items/owned_runestones.h"
#include "logic/player/player.h"

namespace GameLogic {
namespace {
struct StoredItem {
  FreeText Id;
  int Level = 1, Rank = 0, EvolveRank = 0, RerollCount = 0;
  bool Unlocked = false, InspectedByPlayer = false, IsWorn = false;
  PerkContainer Perks;
  FIELDS(Id, Level, Rank, EvolveRank, RerollCount, Unlocked, InspectedByPlayer, IsWorn, Perks)
};
struct Equipment {
  std::vector<StoredItem> Items;
  std::vector<RunestoneState> Runestones;
  std::vector<RunestoneSelection> SelectedRunestones;
  FIELDS(Items, Runestones, SelectedRunestones)
};

std::string fileOf(const Player& player) { return "Equipment-" + std::to_string(player.UserID) + ".json"; }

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

// A damaged file is put aside: the next save must not take its place.
std::optional<Equipment> read(const std::string& file) {
  std::error_code error;
  if (!std::filesystem::exists(persistentPath(file), error)) return {};
  try {
    if (const auto text = LoadFromPersistentStorage(file))
      return fromJson<Equipment>(readJson(*text, file), file);
  } catch (const std::runtime_error& wrong) {
    logError(wrong.what());
  }
  std::filesystem::rename(persistentPath(file), persistentPath(file + ".damaged"), error);
  return {};
}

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
}  // namespace

void SaveEquipment(const Player& player) {
  Equipment equipment;
  for (auto& item : player.collection.Items) equipment.Items.push_back(stored(player, item));
  const auto& stones = player.collection.Runestones;
  equipment.Runestones.assign(stones.RunestoneInstances.begin(), stones.RunestoneInstances.end());
  equipment.SelectedRunestones = stones.SelectedRunestones;
  SaveToPersistentStorage(toJson(equipment).text(), fileOf(player));
}

void LoadEquipment(Player& player) {
  const auto equipment = read(fileOf(player));
  if (!equipment) return;
  player.collection.Items.clear();
  for (auto& item : equipment->Items) restore(player, item);
  auto& stones = player.collection.Runestones;
  for (auto& stone : equipment->Runestones) stones.RunestoneInstances.emplace_back(stone);
  stones.SelectedRunestones = equipment->SelectedRunestones;
  repairRunestones(player);
}
}  // namespace GameLogic
