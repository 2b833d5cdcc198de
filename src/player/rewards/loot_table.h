#pragma once
#include <functional>
#include <string>
#include <vector>

namespace GameLogic {
// A table from which rows are drawn at random, by their weights. Nothing in the game uses such tables yet.
class LootTable {
 public:
  // clang-format off
  enum class LootTableType {
    Replacement,  // a row can be drawn again and again
    NoReplacement,  // a row that has been drawn cannot be drawn again until the weights are reset
  };
  // clang-format on
  struct LootTableItem {
    std::string Id;  // what is drawn, such as the id of an item or of a shop entry
    int Weight = 0;
    // Empty, or one table. If this row is drawn, the result is a random row of that table.
    std::vector<LootTable> SubTable = {};
    int OriginalWeight = Weight;
  };

  LootTableType type = LootTableType::Replacement;
  std::vector<LootTableItem> Items;

  LootTable() = default;
  explicit LootTable(LootTableType type) : type(type) {}
  void addItem(std::string id, int weight) { Items.push_back({std::move(id), weight}); }
  int getTotalWieght() const;

  // Returns a random row; null if none can be drawn.
  const LootTableItem* roll();

  void setWeightForIds(std::string_view id, int weight, bool includeSubTables);
  void setAllWeightsTo(int weight, bool includeSubTables);
  void resetWeightForId(std::string_view id, bool includeSubTables);
  void resetWeights(bool includeSubTables);
  // Returns the first row with this id, also if it is in a SubTable; null if there is none.
  const LootTableItem* getFirstMatchingItem(std::string_view id) const;

 private:
  void forEachRow(bool includeSubTables, const std::function<void(LootTableItem&)>&);
};
}  // namespace GameLogic
