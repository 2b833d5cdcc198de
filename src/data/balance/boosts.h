#pragma once
#include <vector>

#include "data/enums/characters.h"
#include "data/enums/growing.h"
#include "data/enums/rewards.h"

namespace data {
// The effect of a timed boost on the active monster. So far, only a command for developers starts these
// boosts.
struct BoostData {
  static constexpr std::string_view table = "Data/Catalogues/Boosts";
  BoostType m_id{};
  float DurationSeconds = 0;
  Sprite Icon;
  BaseStatProperty BaseStat1{}, BaseStat2{};
  float Modifier = 0;
  EffectType Effect{};
  WORDS(m_id)
  FIELDS(m_id, DurationSeconds, Icon, BaseStat1, BaseStat2, Modifier, Effect)
};

// Returns all timed boosts in the order of BoostType, beginning with Midas.
const std::vector<BoostData>& timedBoosts();
inline const BoostData& boost(BoostType type) { return timedBoosts().at(static_cast<size_t>(type) - 1); }
}  // namespace data
