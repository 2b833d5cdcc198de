#pragma once
#include <vector>

#include "data/enums/rewards.h"
#include "data/tables/ids.h"
#include "data/tables/typed_database.h"
#include "engine/fields/demands.h"

namespace data {
ENUM(GachaBracketType, None, Rare, Epic, Jackpot, Max)

// A possible result of a summon: rare, epic or jackpot. Several rows can have the same result.
struct GachaBracketData {
  static constexpr std::string_view table = "Data/DatabaseObjects/GachaBracketDatabase";
  FreeText m_id;
  GachaBracketType m_gachaBracket = GachaBracketType::Rare;
  WORDS(m_id)
  FIELDS(m_id, m_gachaBracket)
};
using GachaBracketDatabase = TypedDatabase<GachaBracketData>;

// After this many single summons without a jackpot, the next one is a jackpot.
constexpr int MAX_SUMMONS_WITHOUT_JACKPOT = 10;

// Returns the results from which a single summon is drawn at random. A result can be in the list several
// times. `misses`: single summons since the last jackpot.
std::vector<GachaBracketType> possibleResultsOfSingleSummon(const GachaBracketDatabase&, int misses);
// Returns the results of a tenfold summon: `first`, then the rows of the table up to the first jackpot.
std::vector<GachaBracketType> resultsOfMultiSummon(const GachaBracketDatabase&, GachaBracketType first);

// Whether a summon was a jackpot: a whole monster (EvoMaterialType::None) or legendary materials.
constexpr bool isJackpot(EvoMaterialType material) {
  return material == EvoMaterialType::None || material == EvoMaterialType::Legendary;
}

// A monster that a summon can give.
struct GachaContentsMonstersData {
  static constexpr std::string_view table = "Data/DatabaseObjects/GachaContentsMonstersDatabase";
  MonsterId m_id;
  bool m_isUsed = true;
  WORDS(m_id)
  FIELDS(m_id, m_isUsed)
};
using GachaContentsMonstersDatabase = TypedDatabase<GachaContentsMonstersData>;

// Materials that a summon can bring instead of a monster, for a rare, an epic and a legendary result.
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
