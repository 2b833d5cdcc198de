#include "online/records/reward_parts.h"

#include <algorithm>
#include <limits>

#include "data/economy/costs.h"
#include "data/economy/rewards.h"
#include "data/enums/potion_type.h"
#include "data/enums/resource_type.h"
#include "data/looks/reward_art.h"
#include "engine/content/check.h"

namespace online {
namespace {
using data::PotionType, data::ResourceType;
using Price = data::CostData;
using Row = data::RewardsData;
using Grant = RemoteRewardData;
using Wallet = PlayerCurrencyWalletData;
using Items = PlayerItemWalletData;

const RewardPart parts[] = {
    {ResourceType::Coin, "ITEM_SOFT_CURRENCY", 2, &Price::m_currencySoft, &Row::m_currencySquadStats,
     &Grant::CurrencySquadStats, &Wallet::SoftCurrency},
    {ResourceType::Diamond, "ITEM_PREMIUM_CURRENCY", 1, &Price::m_currencyPremium, &Row::m_currencyPremium,
     &Grant::CurrencyPremium, &Wallet::PremiumCurrency},
    {ResourceType::PrestigeCurrency, "ITEM_PRESTIGE_CURRENCY", 4, &Price::m_currencyPrestige,
     &Row::m_currencyPrestige, &Grant::CurrencyPrestige, &Wallet::PrestigeCurrency},
    {PotionType::Revive, "ITEM_REVIVE", 7, &Price::m_potionRevive, &Row::m_potionRevive, &Grant::PotionRevive,
     &Items::RevivePotions},
    {PotionType::Frenzy, "ITEM_FRENZY_POTION", 6, &Price::m_potionFrenzy, &Row::m_potionFrenzy,
     &Grant::PotionFrenzy, &Items::FrenzyPotions},
    {ResourceType::Dust, "", 9},
    {PotionType::Xp, "ITEM_XP_POTION", 5, &Price::m_potionXp, &Row::m_potionXp, &Grant::PotionXP,
     &Items::XPPotions},
    {PotionType::Boss, "", 8, nullptr, nullptr, nullptr, &Items::BossTickets},
    {ResourceType::Perk, "ITEM_PERK_CURRENCY", 3, &Price::m_currencySquadPerks, &Row::m_currencySquadPerks,
     &Grant::CurrencySquadPerks, &Wallet::PerkCurrency},
    {ResourceType::Xp, "ITEM_PLAYER_XP", 10, nullptr, &Row::m_playerXp, &Grant::PlayerXP,
     &PlayerLevelData::XP},
};

// Register the texts and images, so that the content check reports missing ones.
const bool registeredAtStart = [] {
  for (auto& part : parts) {
    if (part.name.empty()) continue;
    const auto here = std::source_location::current();
    const bool isPotion = std::holds_alternative<PotionType>(part.kind);
    const auto kind = std::visit([](auto type) { return nameOf(type); }, part.kind);
    registerNeededName({TextKey::referencedKind(), std::string(part.name)}, here);
    registerNeededName({TextKey::referencedKind(), howToGetTextKey(part.name)}, here);
    registerNeededName(
        {isPotion ? data::RewardItemResources::ofPotion : data::RewardItemResources::ofCurrency,
         std::string(kind)},
        here);
  }
  return true;
}();

// Returns the player's field to which the member pointer `place` points. `Player` can be a const type.
template <class Player>
auto& fieldOf(Player& player, double Wallet::*place) {
  return player.Wallet.*place;
}
template <class Player>
auto& fieldOf(Player& player, int Items::*place) {
  return player.Items.*place;
}
template <class Player>
auto& fieldOf(Player& player, double PlayerLevelData::*place) {
  return player.Level.*place;
}
}  // namespace

std::string howToGetTextKey(std::string_view nameKey) { return std::string(nameKey) + "_FROM"; }

bool isPerCampaign(const RewardPart& part) {
  const auto* currency = std::get_if<ResourceType>(&part.kind);
  return currency && (*currency == ResourceType::Coin || *currency == ResourceType::Perk);
}

std::span<const RewardPart> rewardParts() { return parts; }

const RewardPart* findPotionByNumber(int number) {
  for (auto& part : parts) {
    const auto* potion = std::get_if<PotionType>(&part.kind);
    if (potion && part.inProfile && static_cast<int>(*potion) + 1 == number) return &part;
  }
  return nullptr;
}

double amountInProfile(const RemotePlayerData& player, const RewardPart& part) {
  if (!part.inProfile) return 0;
  return std::visit([&](auto place) { return double(fieldOf(player, place)); }, *part.inProfile);
}

void setAmountInProfile(RemotePlayerData& player, const RewardPart& part, double amount) {
  if (!part.inProfile) return;
  const auto keep = [amount]<class Number>(Number& kept) {
    kept = static_cast<Number>(std::clamp<double>(amount, 0, std::numeric_limits<Number>::max()));
  };
  std::visit([&](auto place) { keep(fieldOf(player, place)); }, *part.inProfile);
}
}  // namespace online
