#include "player/rewards/loot_table.h"

#include "engine/system/random.h"

namespace GameLogic {
int LootTable::getTotalWieght() const {
  int total = 0;
  for (auto& row : Items) total += row.Weight;
  return total;
}

const LootTable::LootTableItem* LootTable::roll() {
  int left = gameRandom().whole(1, getTotalWieght() + 1);
  for (auto& row : Items) {
    left -= row.Weight;
    if (left > 0) continue;
    if (type == LootTableType::NoReplacement) row.Weight = 0;
    return row.SubTable.empty() ? &row : row.SubTable.front().roll();
  }
  return nullptr;
}

void LootTable::forEachRow(bool includeSubTables, const std::function<void(LootTableItem&)>& change) {
  for (auto& row : Items) {
    change(row);
    if (!includeSubTables) continue;
    for (auto& table : row.SubTable) table.forEachRow(true, change);
  }
}

void LootTable::setWeightForIds(std::string_view id, int weight, bool includeSubTables) {
  forEachRow(includeSubTables, [&](LootTableItem& row) {
    if (row.Id == id) row.Weight = weight;
  });
}
void LootTable::setAllWeightsTo(int weight, bool includeSubTables) {
  forEachRow(includeSubTables, [&](LootTableItem& row) { row.Weight = weight; });
}
void LootTable::resetWeightForId(std::string_view id, bool includeSubTables) {
  forEachRow(includeSubTables, [&](LootTableItem& row) {
    if (row.Id == id) row.Weight = row.OriginalWeight;
  });
}
void LootTable::resetWeights(bool includeSubTables) {
  forEachRow(includeSubTables, [](LootTableItem& row) { row.Weight = row.OriginalWeight; });
}

const LootTable::LootTableItem* LootTable::getFirstMatchingItem(std::string_view id) const {
  for (auto& row : Items) {
    if (row.Id == id) return &row;
    for (auto& table : row.SubTable) {
      if (const LootTableItem* found = table.getFirstMatchingItem(id)) return found;
    }
  }
  return nullptr;
}
}  // namespace GameLogic
