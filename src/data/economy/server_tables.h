#pragma once
#include <functional>

#include "data/economy/offers.h"
#include "data/economy/summons.h"
#include "data/tables/long_time.h"
#include "engine/fields/demands.h"

// What the game server starts players with, and what it offers them.
namespace data {
struct OnlineConfig {
  static constexpr std::string_view resource = "Data/ConfigObjects/Config/OnlineConfig";
  struct StartingMonster {
    MonsterId m_monsterId;
    int MonsterLevel = 0, MonsterEnhancements = 1;
    WORDS(m_monsterId)
    FIELDS(m_monsterId, MonsterLevel, MonsterEnhancements)
  };
  struct StartingWallet {
    int SoftCurrency = 0, PerkCurrency = 0, PremiumCurrency = 0, PrestigeCurrency = 0;
    int XPSnack = 0, BerserkCandy = 0, RevivePotion = 0;  // potions for levels, frenzy and reviving
    FIELDS(SoftCurrency, PerkCurrency, PremiumCurrency, PrestigeCurrency, XPSnack, BerserkCandy, RevivePotion)
  };
  // What a summon of the tutorial gives: a new monster, or materials of one.
  struct GachaNUFData {
    MonsterId m_monsterId;
    bool NewMonster = false;
    EvoMaterialType MonsterMaterialType{};
    int MonsterMaterialAmount = 0;
    WORDS(m_monsterId)
    FIELDS(m_monsterId, NewMonster, MonsterMaterialType, MonsterMaterialAmount)
  };
  std::vector<StartingMonster> m_startingMonsters;
  StartingWallet m_startingWallet;
  int m_startingPlayerLevel = 1;
  // Until there is a new free summon, day of missions, video, shop window
  TimeSpan m_gachaRefreshDelay, m_missionRefreshDelay, m_maxIVIRefreshDelay, m_bundleIVIRefreshDelay,
      m_storeIVIRefreshDelay, m_fomoRefreshDelay;
  std::vector<GachaNUFData> m_setSingleNUFGachaData, m_setMultiNUFGachaData;
  std::vector<FreeText> m_rivals;  // who fills up the list of a hunt's best players
  // What all players are asked, each week something else.
  struct PollData {
    FreeText m_question;
    Required<std::vector<FreeText>> m_responses;
    WORDS(m_question)
    FIELDS(m_question, m_responses)
  };
  std::vector<PollData> m_polls;
  // What the next single summon brings to somebody who has had so many; none if chance decides.
  const GachaNUFData* tutorialSummon(int summons,
                                     const std::function<bool(const std::string& monsterId)>& isHere) const;
  void checkContent() const;
  FIELDS(m_startingMonsters, m_startingWallet, m_startingPlayerLevel, m_gachaRefreshDelay,
         m_missionRefreshDelay, m_maxIVIRefreshDelay, m_bundleIVIRefreshDelay, m_storeIVIRefreshDelay,
         m_fomoRefreshDelay, m_setSingleNUFGachaData, m_setMultiNUFGachaData, m_rivals, m_polls)
};

// The shop window that changes every few hours, for players of these ranks.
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

// What a video gives, in the store and during play.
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
struct ParcelIVIData : VideoRewardData {  // during play too, but several things at once
  static constexpr std::string_view table = "Data/DatabaseObjects/ParcelIVIDatabase";
};
using StoreIVIDatabase = TypedDatabase<StoreIVIData>;
using GameplayIVIDatabase = TypedDatabase<GameplayIVIData>;
using ParcelIVIDatabase = TypedDatabase<ParcelIVIData>;

// From Sunday, 0.
struct Weekday : Holds<int> {
  using Narrows = int;
  using Holds::Holds;
  void checkContent() const {
    if (*this < 0 || *this > 6) throw ContentWarning("is no day of the week: Sunday is 0, Saturday 6");
  }
};

// On some days products of the phone's shop are sold by another name.
struct SaleData {
  static constexpr std::string_view table = "Data/DatabaseObjects/SaleDatabase";
  FreeText m_id;  // the name of a listing
  int m_priority = 0;
  std::vector<Weekday> m_days;  // in UTC
  std::vector<RowOf<ProductData>> m_products;
  WORDS(m_id)
  FIELDS(m_id, m_priority, m_days, m_products)
};
using SaleDatabase = TypedDatabase<SaleData>;

// Whose materials are offered, day after day.
struct MaterialMonsterData {
  static constexpr std::string_view table = "Data/DatabaseObjects/FomoStoreMonsterMaterialDatabase";
  MonsterId m_id;
  bool m_canShowIfNotOwned = true;
  WORDS(m_id)
  FIELDS(m_id, m_canShowIfNotOwned)
};
using FomoStoreMonsterMaterialDatabase = TypedDatabase<MaterialMonsterData>;
}  // namespace data
