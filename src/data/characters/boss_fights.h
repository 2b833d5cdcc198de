#pragma once
#include <stdexcept>

#include "data/tables/typed_database.h"
#include "engine/fields/fields.h"

namespace data {
// Rules for the fights against all bosses. The table has one row.
struct BossFightData {
  static constexpr std::string_view table = "Data/ConfigObjects/Config/BossFightConfig";
  FreeText m_id;
  // For how many seconds a new boss survives the ordinary attacks of the strongest squad.
  float m_shortestFight = 0;
  // After how many seconds a boss falls at the latest if the player has beaten it before.
  float m_longestIfKnown = 0;
  // What an interruption takes from a boss, and what a skill takes from a new boss at least, as shares of its
  // full health.
  float m_interruptionTakes = 0, m_skillTakes = 0;
  // From how many seconds after the boss's entrance on all damage grows, and by what share each second.
  float m_damageGrowsAfter = 0, m_damageGrowth = 0;
  // How much an ordinary hit takes at most from a monster or a new boss, as a share of its full health, and
  // by what share this limit grows each second of a long fight.
  float m_mostOfHit = 1, m_mostOfHitGrowth = 0;
  // What a charged skill takes from each monster of the squad, as a share of the health that is left.
  float m_chargedSkillTakes = 0;
  WORDS(m_id)
  FIELDS(m_id, m_shortestFight, m_longestIfKnown, m_interruptionTakes, m_skillTakes, m_damageGrowsAfter,
         m_damageGrowth, m_mostOfHit, m_mostOfHitGrowth, m_chargedSkillTakes)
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
