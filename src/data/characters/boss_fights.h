#pragma once
#include <stdexcept>

#include "data/tables/typed_database.h"
#include "engine/fields/fields.h"

namespace data {
// Rules for the fights against all bosses. The table has one row.
struct BossFightData {
  static constexpr std::string_view table = "Data/ConfigObjects/Config/BossFightConfig";
  FreeText m_id;
  // How many seconds a boss survives the strongest squad from the first blow on. A boss that the player has
  // beaten before falls to the first skill that hits it.
  float m_shortestFight = 0;
  // By how many seconds m_shortestFight shrinks for each tapped skill that hits, and for each interruption.
  float m_skillShortensFight = 0, m_interruptionShortensFight = 0;
  // From how many seconds after the boss's entrance on all damage grows, and by what share each second.
  float m_damageGrowsAfter = 0, m_damageGrowth = 0;
  // How much an ordinary hit of a boss takes at most, as a share of a monster's full health.
  float m_mostOfHit = 1;
  // What a charged skill takes that the player has not interrupted, as shares of a monster's full health: the
  // least that the active monster loses, and the most that any monster does.
  float m_leastOfChargedSkill = 0, m_mostOfChargedSkill = 1;
  WORDS(m_id)
  FIELDS(m_id, m_shortestFight, m_skillShortensFight, m_interruptionShortensFight, m_damageGrowsAfter,
         m_damageGrowth, m_mostOfHit, m_leastOfChargedSkill, m_mostOfChargedSkill)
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
