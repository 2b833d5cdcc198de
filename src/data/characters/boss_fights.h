#pragma once
#include <stdexcept>

#include "data/tables/typed_database.h"
#include "engine/fields/fields.h"

namespace data {
// Rules for the fights against all bosses. The table has one row.
struct BossFightData {
  static constexpr std::string_view table = "Data/ConfigObjects/Config/BossFightConfig";
  FreeText m_id;
  // From how many seconds after the boss's entrance on all damage grows, and by what share each second.
  float m_damageGrowsAfter = 0, m_damageGrowth = 0;
  WORDS(m_id)
  FIELDS(m_id, m_damageGrowsAfter, m_damageGrowth)
};

class BossFightConfig : public TypedDatabase<BossFightData> {
 public:
  BossFightConfig() = default;
  explicit BossFightConfig(std::vector<BossFightData> rows) : TypedDatabase(std::move(rows)) {
    if (Count() != 1) throw std::runtime_error("this table needs exactly one row");
  }
  const BossFightData& rules() const { return Definitions().front(); }
};
}  // namespace data
