#pragma once
#include "data/economy/rewards.h"

namespace data {
ENUM(GachaBracketType, None, Rare, Epic, Jackpot, Max)

// The steps of the summoning machine. A bracket's odds are its share of the rows; a multiple summon goes on
// to the first jackpot.
struct GachaBracketData {
  static constexpr std::string_view table = "Data/DatabaseObjects/GachaBracketDatabase";
  FreeText m_id;
  GachaBracketType m_gachaBracket = GachaBracketType::Rare;
  WORDS(m_id)
  FIELDS(m_id, m_gachaBracket)
};
using GachaBracketDatabase = TypedDatabase<GachaBracketData>;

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
  MonsterId m_rareMonsterId, m_epicMonsterId, m_legendaryMonsterId;
  RowOf<RewardsData> m_rareRewardId, m_epicRewardId, m_legendaryRewardId;
  WORDS(m_id)
  FIELDS(m_id, m_rareMonsterId, m_rareRewardId, m_epicMonsterId, m_epicRewardId, m_legendaryMonsterId,
         m_legendaryRewardId)
};
using GachaContentsMaterialsDatabase = TypedDatabase<GachaContentsMaterialsData>;
}  // namespace data
