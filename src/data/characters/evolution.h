#pragma once
#include <stdexcept>
#include <string>
#include <vector>

#include "data/tables/typed_database.h"

namespace data {
// The steps by which a monster or pet evolves. The stat increases in a row are totals: they include those of
// all earlier rows.
template <class Row>
class EvoDatabase : public TypedDatabase<Row> {
 public:
  EvoDatabase() = default;
  explicit EvoDatabase(std::vector<Row> rows) : TypedDatabase<Row>(std::move(rows)) {
    for (auto& row : *this) {
      const std::string number = std::to_string(&row - &*this->begin() + 1);
      if (row.m_id != number)
        throw std::runtime_error("step " + number + " is missing before " + std::string(row.m_id));
      const int before = GetMaxEvoTierCount();
      const int tier = row.EvoTier();
      if (tier < 1 || tier < before || tier > before + 1) {
        throw std::runtime_error(row.m_id + " has tier " + std::to_string(tier) +
                                 ": the tiers go up one by one from 1");
      }
      m_tiersInEvo.resize(tier);
      ++m_tiersInEvo.back();
    }
    if (m_tiersInEvo.empty()) throw std::runtime_error("the table needs at least one step");
  }

  // Returns the number of the first step in this tier; 0 if there is no such tier. Steps and tiers are
  // counted from 1.
  int GetEnhancementLevelForEvoTier(int evoTier) const {
    for (int i = 0; i < this->Count(); ++i) {
      if (this->Definitions()[i].EvoTier() == evoTier) return i + 1;
    }
    return 0;
  }
  // Despite its name, returns how many steps the tier after `tierBefore` has; 0 if there is no such tier.
  // Only tests use it.
  int GetTierCountInEvo(int tierBefore) const {
    return tierBefore < 0 || tierBefore >= GetMaxEvoTierCount() ? 0 : m_tiersInEvo[tierBefore];
  }
  int GetMaxEvoTierCount() const { return static_cast<int>(m_tiersInEvo.size()); }
  // Whether the last tier is reached. The monster or pet then needs no more materials.
  bool isFullyEvolved(int enhancements) const {
    return enhancements >= GetEnhancementLevelForEvoTier(GetMaxEvoTierCount());
  }
  int GetMaxEvoEnhancementCount() const { return this->Count(); }

 private:
  std::vector<int> m_tiersInEvo;
};
}  // namespace data
