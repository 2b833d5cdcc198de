#include "player/rewards/shop_drops.h"

#include <algorithm>

#include "core/numbers/lang_util.h"
#include "core/numbers/math_util.h"
#include "data/balance/config_meta.h"
#include "data/balance/curves.h"
#include "data/balance/shops.h"
#include "data/enums/potion_type.h"
#include "data/enums/resource_type.h"
#include "data/enums/shop_entry_type.h"
#include "data/localisation/big_number_formatter.h"
#include "data/localisation/localisation_utility.h"
#include "engine/system/log.h"
#include "engine/system/random.h"
#include "player/profile/hero_stats.h"
#include "player/profile/player.h"
#include "player/rewards/drops.h"

namespace GameLogic {
using data::PotionType, data::ResourceType, data::ShopEntry, data::ShopEntryType;

namespace {
double coinsOf(const Player& player, ShopEntry entry, bool isMysteryChest) {
  if (isMysteryChest) entry.m_size = getMysteryCoinOfferMultiplier(player, entry.Id);
  return App::ConfigMeta::CoinBundleSize(entry, [&](double upgrades, double coinsToCome) {
    return priceOfNextUnaffordableUpgrades(player, upgrades, coinsToCome);
  });
}

double tokensInBundle(const Player& player, const ShopEntry& entry) {
  return App::ConfigMeta::TokenBundleSize(
      entry, player.progress.CumulativeHeroStats->HighestTokenGainWithRetirement);
}

// Adds a random item of the entry's type. It is never a legendary one.
void addMysteryItem(const Player& player, Reward& reward, const ShopEntry& entry) {
  const int best = gameRandom().whole(1, App::ConfigMeta::ITEM_HIGHEST_RARITY);
  const int rarity = clampItemRarityToMaxAllowed(1, best, player.progress.getCurrentFloor(), {});
  const Item item = LangUtil::GetRandomValueFromList(getItemsOfRarity(rarity, entry.ItemType));
  if (item.Data) reward.ItemDrops.push_back(createItem(player, item));
}

void addItem(const Player& player, Reward& reward, const ShopEntry& entry) {
  const Item item = entry.IsRandomItem()
                        ? LangUtil::GetRandomValueFromList(getItemsOfRarity(entry.Rarity, entry.ItemType))
                        : findItem(entry.Id);
  if (item.Data) reward.ItemDrops.push_back(createItem(player, item));
}
}  // namespace

double getMysteryCoinOfferMultiplier(const Player& player, std::string_view shopEntryId) {
  using namespace App::ConfigMeta;
  const auto* entry = App::ConfigShops::GetShopEntry(shopEntryId);
  return std::max(
      (entry ? entry->m_size : 0) - DIMINISHINGCOINS_MULTIPLIER * player.shop.MysteryChestsWithCoinsConsumed,
      MYSTERYCHEST_COINBUNDLE_MINIMUM);
}

void addShopEntryDrop(const Player& player, Reward& reward, std::string_view shopEntryId,
                      bool isMysteryChest) {
  const ShopEntry* entry = App::ConfigShops::GetShopEntry(shopEntryId);
  if (!entry) return logWarning("the shop's catalogue has no entry " + std::string(shopEntryId));
  reward.ShopEntryDrops.emplace_back(shopEntryId);

  // Splits the amount into `entry->NumBursts` drops. They replace the reward's other drops of this currency.
  const auto spread = [&](ResourceType type, double amount) {
    if (entry->NumBursts > 0)
      reward.setResourceDrops(type, MathUtil::DistributeValuesIntoChunksDouble(amount, entry->NumBursts));
  };
  const auto potions = [&](PotionType type) { reward.potions(type) = static_cast<int>(entry->amount()); };
  const auto pets = [&] { reward.Pets.push_back({entry->PetId, {}, static_cast<int>(entry->amount())}); };
  switch (entry->Type) {
    case ShopEntryType::CoinBundle:
      return spread(ResourceType::Coin, coinsOf(player, *entry, isMysteryChest));
    case ShopEntryType::TokenBundle:
      return spread(ResourceType::PrestigeCurrency, tokensInBundle(player, *entry));
    case ShopEntryType::DustBundle: return spread(ResourceType::Dust, entry->amount());
    case ShopEntryType::DiamondBundle: return spread(ResourceType::Diamond, entry->amount());
    case ShopEntryType::ReviveBundle: return potions(PotionType::Revive);
    case ShopEntryType::FrenzyBundle: return potions(PotionType::Frenzy);
    case ShopEntryType::XpBundle: return potions(PotionType::Xp);
    case ShopEntryType::BossBundle: return potions(PotionType::Boss);
    case ShopEntryType::PetBundle:
    case ShopEntryType::PetFeatureBundle: return pets();
    case ShopEntryType::PetOutfit: reward.CharacterSkinIds.emplace_back(shopEntryId); return;
    case ShopEntryType::Boost: reward.Boost = entry->Boost; return;
    case ShopEntryType::MysteryItem: return addMysteryItem(player, reward, *entry);
    case ShopEntryType::Item: return addItem(player, reward, *entry);
    case ShopEntryType::SpecialChest: reward.ShopEntryDrops.clear(); [[fallthrough]];
    case ShopEntryType::PetBox:
    case ShopEntryType::LootBox: reward.ChestType = entry->ChestType; return;
    default: return;
  }
}

double CalculateAmount(const Player& player, const ShopEntry& entry) {
  switch (entry.Type) {
    case ShopEntryType::CoinBundle: return coinsOf(player, entry, false);
    case ShopEntryType::TokenBundle: return tokensInBundle(player, entry);
    case ShopEntryType::DustBundle:
    case ShopEntryType::DiamondBundle:
    case ShopEntryType::ReviveBundle:
    case ShopEntryType::FrenzyBundle:
    case ShopEntryType::BossBundle:
    case ShopEntryType::MegaBoxBundle:
    case ShopEntryType::PetFeatureBundle: return entry.amount();
    case ShopEntryType::MysteryItem:
    case ShopEntryType::SpecialChest:
    case ShopEntryType::RewardBox:
    case ShopEntryType::XpBundle:
    case ShopEntryType::PetBox:
    case ShopEntryType::LootBox:
    case ShopEntryType::BossHuntCardPack:
    case ShopEntryType::PetOutfit: return 1;
    default: return 0;
  }
}

std::string GetShopEntryDropTitle(const Player& player, const ShopEntry& entry, const Reward* coinsFrom) {
  const auto plus = [](double amount) { return "+" + BigNumberFormatter::NumberToString(amount, 0, true); };
  switch (entry.Type) {
    case ShopEntryType::CoinBundle:
      return plus(coinsFrom ? coinsFrom->total(ResourceType::Coin) : CalculateAmount(player, entry));
    case ShopEntryType::TokenBundle:
    case ShopEntryType::DustBundle:
    case ShopEntryType::DiamondBundle:
    case ShopEntryType::ReviveBundle:
    case ShopEntryType::FrenzyBundle:
    case ShopEntryType::BossBundle:
    case ShopEntryType::PetFeatureBundle: return plus(CalculateAmount(player, entry));
    case ShopEntryType::XpBundle: return "+" + data::L("RESOURCES_XP");
    case ShopEntryType::MegaBoxBundle: return {};
    default: return data::L(entry.Title);
  }
}
}  // namespace GameLogic
