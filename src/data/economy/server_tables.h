#pragma once
#include <functional>

#include "data/economy/offers.h"
#include "data/economy/summons.h"
#include "data/tables/long_time.h"
#include "engine/fields/demands.h"

// Tables of the game server: what new players get, and what the server offers to players.
namespace data {
struct OnlineConfig {
  static constexpr std::string_view resource = "Data/ConfigObjects/Config/OnlineConfig";
  struct StartingMonster {
    data::MonsterId MonsterId;
    int MonsterLevel = 0, MonsterEnhancements = 1;
    WORDS(MonsterId)
    FIELDS(MonsterId, MonsterLevel, MonsterEnhancements)
  };
  struct StartingWallet {
    int SoftCurrency = 0, PerkCurrency = 0, PremiumCurrency = 0, PrestigeCurrency = 0;
    int XPSnack = 0, BerserkCandy = 0, RevivePotion = 0;  // potions for levels, frenzies and revivals
    FIELDS(SoftCurrency, PerkCurrency, PremiumCurrency, PrestigeCurrency, XPSnack, BerserkCandy, RevivePotion)
  };
  struct StartingPlayer {
    int PlayerLevel = 1;
    FIELDS(PlayerLevel)
  };
  // A fixed prize of one of the player's first summons: a new monster, or materials for a monster.
  struct GachaNUFData {
    data::MonsterId MonsterId;
    bool NewMonster = false;
    EvoMaterialType MonsterMaterialType{};
    int MonsterMaterialAmount = 0;
    WORDS(MonsterId)
    FIELDS(MonsterId, NewMonster, MonsterMaterialType, MonsterMaterialAmount)
  };
  std::vector<StartingMonster> m_startingMonsters;
  StartingWallet m_startingWallet;
  StartingPlayer m_startingPlayer;
  TimeSpan m_gachaRefreshDelay;      // time from one free summon until the next is available
  TimeSpan m_missionRefreshDelay;    // time after which the next set of missions can replace the current one
  TimeSpan m_maxIVIRefreshDelay;     // time until the number of claimed video gifts is set back to 0
  TimeSpan m_bundleIVIRefreshDelay;  // time until an unclaimed bundle of rewards for a video is replaced
  TimeSpan m_storeIVIRefreshDelay;   // time until the shop's next reward for watching a video
  TimeSpan m_fomoRefreshDelay;       // time until the shop's changing goods are replaced
  std::vector<GachaNUFData> m_setSingleNUFGachaData, m_setMultiNUFGachaData;
  std::vector<FreeText> m_rivals;  // names for the made-up players on a hunt's leaderboard
  // A question to all players. Each week another one is asked.
  struct PollData {
    FreeText m_question;
    Required<std::vector<FreeText>> m_responses;
    WORDS(m_question)
    FIELDS(m_question, m_responses)
  };
  std::vector<PollData> m_polls;
  // Returns what the player's next single summon gives after `earlierSummons`; null if the result is random.
  const GachaNUFData* tutorialSummon(int earlierSummons,
                                     const std::function<bool(const std::string& monsterId)>& isOwned) const;
  void checkContent() const;
  FIELDS(m_startingMonsters, m_startingWallet, m_startingPlayer, m_gachaRefreshDelay, m_missionRefreshDelay,
         m_maxIVIRefreshDelay, m_bundleIVIRefreshDelay, m_storeIVIRefreshDelay, m_fomoRefreshDelay,
         m_setSingleNUFGachaData, m_setMultiNUFGachaData, m_rivals, m_polls)
};

// A set of goods for a range of player levels. Every few hours, the server puts one such set, chosen at
// random, into the shop.
struct FomoStoreData {
  static constexpr std::string_view table = "Data/DatabaseObjects/FomoStoreDatabase";
  struct ItemData {
    Required<CostId> m_costId;
    Required<RewardId> m_rewardId;
    WORDS(m_costId, m_rewardId)
    FIELDS(m_costId, m_rewardId)
  };
  FreeText m_id;
  int m_playerLevelMin = 0, m_playerLevelMax = 0;
  Required<std::vector<ItemData>> m_storeItems;
  WORDS(m_id)
  LINES(m_storeItems)
  FIELDS(m_id, m_playerLevelMin, m_playerLevelMax, m_storeItems)
};
using FomoStoreDatabase = TypedDatabase<FomoStoreData>;

// A reward that a player can get for watching a video, in the store or during a fight.
struct VideoRewardData {
  FreeText m_id;
  Required<RewardId> m_rewardId;
  int m_playerLevelMin = 0, m_playerLevelMax = 0;
  WORDS(m_id, m_rewardId)
  FIELDS(m_id, m_rewardId, m_playerLevelMin, m_playerLevelMax)
};
struct StoreIVIData : VideoRewardData {
  static constexpr std::string_view table = "Data/DatabaseObjects/StoreIVIDatabase";
};
struct GameplayIVIData : VideoRewardData {
  static constexpr std::string_view table = "Data/DatabaseObjects/GameplayIVIDatabase";
};
struct ParcelIVIData : VideoRewardData {  // a reward of several things, for a video during a fight
  static constexpr std::string_view table = "Data/DatabaseObjects/ParcelIVIDatabase";
};
using StoreIVIDatabase = TypedDatabase<StoreIVIData>;
using GameplayIVIDatabase = TypedDatabase<GameplayIVIData>;
using ParcelIVIDatabase = TypedDatabase<ParcelIVIData>;

// A day of the week: 0 is Sunday.
struct Weekday : Holds<int> {
  using Narrows = int;
  using Holds::Holds;
  void checkContent() const {
    if (*this < 0 || *this > 6) throw ContentWarning("is no day of the week: Sunday is 0, Saturday 6");
  }
};

// A sale in the phone's shop: on some days of the week, its products have another price.
struct SaleData {
  static constexpr std::string_view table = "Data/DatabaseObjects/SaleDatabase";
  // Name of the sale. Under this name, ProductDatabase has the id that each product has in the phone's shop
  // during the sale. PhonePrices has the price for that id.
  FreeText m_id;
  int m_priority = 0;
  std::vector<Weekday> m_days;  // days of the sale, in UTC
  std::vector<RowOf<ProductData>> m_products;
  WORDS(m_id)
  FIELDS(m_id, m_priority, m_days, m_products)
};
using SaleDatabase = TypedDatabase<SaleData>;

// A monster whose materials the shop can offer.
struct FomoStoreMonsterMaterialData {
  static constexpr std::string_view table = "Data/DatabaseObjects/FomoStoreMonsterMaterialDatabase";
  MonsterId m_fomoMaterialMonsterId;
  bool m_canShowIfNotOwned = true;
  std::string Id() const { return m_fomoMaterialMonsterId; }
  WORDS(m_fomoMaterialMonsterId)
  FIELDS(m_fomoMaterialMonsterId, m_canShowIfNotOwned)
};
using FomoStoreMonsterMaterialDatabase = TypedDatabase<FomoStoreMonsterMaterialData>;
}  // namespace data
