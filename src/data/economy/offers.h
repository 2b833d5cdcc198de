#pragma once
#include "data/enums/rewards.h"
#include "data/tables/ids.h"
#include "data/tables/long_time.h"
#include "data/tables/typed_database.h"
#include "engine/fields/demands.h"
#include "platform/phone/phone_shop.h"

namespace data {
// A product in the phone's shop. It can have several listings there: for its normal price, and for sales.
struct ProductData {
  static constexpr std::string_view table = "Data/DatabaseObjects/ProductDatabase";
  struct Listing {
    FreeText m_name;
    Required<RowOf<platform::PhonePrice>> m_productId;
    WORDS(m_name, m_productId)
    FIELDS(m_name, m_productId)
  };
  FreeText m_id, m_description, m_category;
  bool m_consumable = true;  // false: meant for products that a player can buy only once; has no effect yet
  Required<std::vector<Listing>> m_purchasing;
  WORDS(m_id, m_description)
  LINES(m_purchasing)
  FIELDS(m_id, m_description, m_category, m_consumable, m_purchasing)
};
using ProductDatabase = TypedDatabase<ProductData>;

// An offer that the player can buy only for some time.
struct LimitedTimeOfferData {
  static constexpr std::string_view table = "Data/DatabaseObjects/LimitedTimeOfferDatabase";
  FreeText m_id;
  bool m_isUsed = true;
  Required<RowOf<ProductData>> m_productId;
  Required<RewardId> m_rewardId;
  Positive<TimeSpan> m_duration;
  // Time from the end of the offer until it comes back; 0: never. Only the offer "first_time_offer" can come
  // back.
  TimeSpan m_timeBetweenRecurrence;
  WORDS(m_id)
  FIELDS(m_id, m_isUsed, m_productId, m_rewardId, m_duration, m_timeBetweenRecurrence)
};
using LimitedTimeOfferDatabase = TypedDatabase<LimitedTimeOfferData>;

// An offer that the game itself makes as soon as its conditions hold.
struct LocalOfferData {
  static constexpr std::string_view table = "Data/DatabaseObjects/LocalOfferDatabase";
  struct Condition {
    // ConditionData is the id of the feature or monster that the condition is about; empty: the offer's
    // m_monsterId.
    FreeText Type, ConditionData;
    WORDS(Type, ConditionData)
    FIELDS(Type, ConditionData)
  };
  FreeText m_id;
  // Time from when the player first sees the offer until it ends; 0: the offer is shown only once.
  TimeSpan m_duration;
  TextKey m_title, m_description;
  Required<RowOf<ProductData>> m_productId;
  Required<RewardId> m_rewardId;
  MonsterId m_monsterId;
  Name<"ArtResourceObjects/LTOVisualConfigResources"> m_visualTheme;
  FreeText m_analyticsId;
  std::vector<Condition> m_conditions;
  WORDS(m_id)
  LINES(m_conditions)
  FIELDS(m_id, m_duration, m_title, m_description, m_productId, m_rewardId, m_monsterId, m_visualTheme,
         m_analyticsId, m_conditions)
};
using LocalOfferDatabase = TypedDatabase<LocalOfferData>;

// How often the game offers a gift during a fight.
struct GameplayBonusData {
  static constexpr std::string_view table = "Data/DatabaseObjects/GameplayBonusDatabase";
  AdCategory m_category{};
  // Defenders that the player must defeat, and seconds that must pass, before the first offer.
  int m_startKillsMin = 0, m_startKillsMax = 0, m_startDelayMin = 0, m_startDelayMax = 0;
  // Defenders that the player must defeat, and seconds that must pass, before each further offer.
  int m_repeatKillsMin = 0, m_repeatKillsMax = 0, m_repeatDelayMin = 0, m_repeatDelayMax = 0;
  bool m_isUsed = false;

  std::string Id() const { return std::string(nameOf(m_category)); }
  // Each call returns a new random number.
  int StartKills() const { return Random(m_startKillsMin, m_startKillsMax); }
  int StartDelay() const { return Random(m_startDelayMin, m_startDelayMax); }
  int RepeatKills() const { return Random(m_repeatKillsMin, m_repeatKillsMax); }
  int RepeatDelay() const { return Random(m_repeatDelayMin, m_repeatDelayMax); }
  static int Random(int min, int max);  // both limits are included
  WORDS(m_category)
  FIELDS(m_category, m_startKillsMin, m_startKillsMax, m_startDelayMin, m_startDelayMax, m_repeatKillsMin,
         m_repeatKillsMax, m_repeatDelayMin, m_repeatDelayMax, m_isUsed)
};
using GameplayBonusDatabase = TypedDatabase<GameplayBonusData>;
}  // namespace data
