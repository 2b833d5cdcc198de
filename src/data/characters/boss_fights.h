#pragma once
#include <stdexcept>

#include "data/tables/typed_database.h"
#include "engine/fields/fields.h"

namespace data {
// Rules for the fights against all bosses. The table has one row.
struct BossFightData {
  static constexpr std::string_view table = "Data/ConfigObjects/Config/BossFightConfig";
  FreeText m_id;
  // After how many seconds a boss falls at the latest if the player has beaten it before.
  float m_longestIfKnown = 0;
  // From how many seconds after the boss's entrance on all damage grows, and by what share each second.
  float m_damageGrowsAfter = 0, m_damageGrowth = 0;
  // What one hit of a boss takes from a monster at most, as a share of its full health. This limit grows with
  // all damage.
  float m_mostOfHit = 1;
  WORDS(m_id)
  FIELDS(m_id, m_longestIfKnown, m_damageGrowsAfter, m_damageGrowth, m_mostOfHit)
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
