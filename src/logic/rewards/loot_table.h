#pragma once
#include <functional>
#include <string>
#include <vector>

namespace GameLogic {
// A table from which rows are drawn at random, by their weights. Weights can be changed for one draw and
// reset afterwards.
class LootTable {
 public:
  // clang-format off
  enum class Type {
    Replacement,  // a row can be drawn again and again
    NoReplacement,  // a row can be drawn once, until the weights are reset
  };
  // clang-format on
  struct Row {
    std::string Id;  // its meaning depends on the owner of the table
    int Weight = 0;
    std::vector<LootTable> SubTable = {};  // at most one table; then a row of it is drawn instead of this one
    int OriginalWeight = Weight;
  };

  Type type = Type::Replacement;
  std::vector<Row> Items;

  LootTable() = default;
  explicit LootTable(Type type) : type(type) {}
  void addItem(std::string id, int weight) { Items.push_back({std::move(id), weight}); }
  int getTotalWeight() const;

  const Row* roll();  // null if all weights are 0, here or in the table below the chosen row

  void setWeightForIds(std::string_view id, int weight, bool includeSubTables);
  void setAllWeightsTo(int weight, bool includeSubTables);
  void resetWeightForId(std::string_view id, bool includeSubTables);
  void resetWeights(bool includeSubTables);
  const Row* getFirstMatchingItem(std::string_view id) const;  // also searches the tables below the rows

 private:
  void forEachRow(bool includeSubTables, const std::function<void(Row&)>&);
};
}  // namespace GameLogic
