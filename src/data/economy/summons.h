#pragma once
#include <vector>

#include "data/enums/rewards.h"
#include "data/tables/ids.h"
#include "data/tables/typed_database.h"
#include "engine/fields/demands.h"

namespace data {
ENUM(GachaBracketType, None, Rare, Epic, Jackpot, Max)

// What the summoning machine holds. A bracket's odds are its share of the rows.
struct GachaBracketData {
  static constexpr std::string_view table = "Data/DatabaseObjects/GachaBracketDatabase";
  FreeText m_id;
  GachaBracketType m_gachaBracket = GachaBracketType::Rare;
  WORDS(m_id)
  FIELDS(m_id, m_gachaBracket)
};
using GachaBracketDatabase = TypedDatabase<GachaBracketData>;

// So many single summons in a row may bring no jackpot. The next one surely does.
constexpr int MOST_MISSES = 10;

// What the next single summon can bring, each as likely as the others. The draw takes one of these, and what
// players read about their chances is counted from them.
std::vector<GachaBracketType> singleSummonBrackets(const GachaBracketDatabase&, int misses);
// What several at once bring: one as if it were alone, and all rows up to the first jackpot.
std::vector<GachaBracketType> multiSummonBrackets(const GachaBracketDatabase&, GachaBracketType first);

// A whole monster, which is of no material, or legendary parts.
constexpr bool isJackpot(EvoMaterialType material) {
  return material == EvoMaterialType::None || material == EvoMaterialType::Legendary;
}

// The monsters that the machine holds.
struct GachaContentsMonstersData {
  static constexpr std::string_view table = "Data/DatabaseObjects/GachaContentsMonstersDatabase";
  MonsterId m_id;
  bool m_isUsed = true;
  WORDS(m_id)
  FIELDS(m_id, m_isUsed)
};
using GachaContentsMonstersDatabase = TypedDatabase<GachaContentsMonstersData>;

// What the server rolls when no monster comes: materials, by the bracket of the step.
struct GachaContentsMaterialsData {
  static constexpr std::string_view table = "Data/DatabaseObjects/GachaContentsMaterialsDatabase";
  FreeText m_id;
  Required<MonsterId> m_rareMonsterId, m_epicMonsterId, m_legendaryMonsterId;
  Required<RewardId> m_rareRewardId, m_epicRewardId, m_legendaryRewardId;
  WORDS(m_id)
  FIELDS(m_id, m_rareMonsterId, m_rareRewardId, m_epicMonsterId, m_epicRewardId, m_legendaryMonsterId,
         m_legendaryRewardId)
};
using GachaContentsMaterialsDatabase = TypedDatabase<GachaContentsMaterialsData>;
}  // namespace data
