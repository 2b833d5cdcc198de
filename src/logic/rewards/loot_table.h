#pragma once
#include <functional>
#include <string>
#include <vector>

namespace GameLogic {
// What may drop, by weight. Weights can be changed for one roll and set back afterwards; a copy is a table of
// its own.
class LootTable {
 public:
  // clang-format off
  enum class Type {
    Replacement,    // a row can come again and again
    NoReplacement,  // or once, until the weights are reset
  };
  // clang-format on
  struct Row {
    std::string Id;  // what the table's owner means by it
    int Weight = 0;
    std::vector<LootTable> SubTable = {};  // one, or none: then the row itself drops
    int OriginalWeight = Weight;
  };

  Type type = Type::Replacement;
  std::vector<Row> Items;

  LootTable() = default;
  explicit LootTable(Type type) : type(type) {}
  void addItem(std::string id, int weight) { Items.push_back({std::move(id), weight}); }
  int getTotalWeight() const;

  const Row* roll();  // none if all weights are 0, also those of the table below the row

  void setWeightForIds(std::string_view id, int weight, bool includeSubTables);
  void setAllWeightsTo(int weight, bool includeSubTables);
  void resetWeightForId(std::string_view id, bool includeSubTables);
  void resetWeights(bool includeSubTables);
  const Row* getFirstMatchingItem(std::string_view id) const;  // also in the tables below

 private:
  void forEachRow(bool includeSubTables, const std::function<void(Row&)>&);
};
}  // namespace GameLogic
