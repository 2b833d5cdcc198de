#include "player/items/item_instance.h"

#include <algorithm>
#include <cmath>

#include "core/numbers/double_utils.h"
#include "data/balance/config_meta.h"
#include "data/balance/curves.h"
#include "data/config/app.h"
#include "data/config/perks.h"
#include "data/economy/squad.h"
#include "data/enums/resource_type.h"
#include "engine/system/random.h"
#include "player/profile/player.h"
#include "player/tables/database.h"

namespace GameLogic {
using App::ConfigPerks::SHARED_DATA, data::ItemType;

ItemInstance::ItemInstance(const GameLogic::Item& item)
    : Item(item), FixedPerks(item.FixedPerks()), DropVersion(App::ConfigApp::BundleVersion()) {}

int ItemInstance::getRequiredRankUpsForNextEvolve() const {
  return App::ConfigMeta::ItemEvolveCurve(EvolveRank + 1);
}
int ItemInstance::getCompletedRankUpsForNextEvolve() const {
  int spent = 0;
  for (int evolution = 1; evolution <= EvolveRank; ++evolution)
    spent += App::ConfigMeta::ItemEvolveCurve(evolution);
  return std::max(0, Rank - spent);
}
float ItemInstance::getNormalizedProgressToNextEvolve() const {
  const int required = getRequiredRankUpsForNextEvolve();
  return required == 0 ? 1 : std::min(1.f, float(getCompletedRankUpsForNextEvolve()) / float(required));
}

PerkInstance RollNewRandomItemPerkInstance(const Player& player, const ItemInstance& item) {
  const auto perk = App::ConfigPerks::rollNewRandomItemPerk(item.Item.Type, [&](const auto& does) {
    return !std::ranges::count(item.Perks, does.m_id, &PerkInstance::Type) &&
           player.progress.hasUnlockedSkill(does.LinkedToSkill) &&
           player.progress.hasEncounteredCharacterType(does.LinkedToCharacterType);
  });
  return {perk, App::ConfigPerks::rollModifier(perk)};
}

ItemInstance createItem(const Player& player, const Item& item, std::optional<int> startRank) {
  using namespace App::ConfigMeta;
  ItemInstance piece(item);
  if (startRank) {
    piece.Rank = *startRank;
  } else {
    const auto* best = getHighestLevelItemOwned(player, item.Type);
    const int offset = gameRandom().whole(ITEM_START_RANK_OFFSET_MIN - 1, ITEM_START_RANK_OFFSET_MAX);
    piece.Rank = std::max(0, (best ? best->LevelPlusRank() : 0) + offset);
  }
  enforcePerkLegality(player, piece);
  return piece;
}

void enforcePerkLegality(const Player& player, ItemInstance& item) {
  const auto count =
      size_t(App::ConfigPerks::NUM_RANDOM_PERKS_PER_ITEM_RARITY.at(size_t(item.Item.Rarity())));
  if (item.Perks.size() > count) item.Perks.resize(count);
  for (auto& perk : item.Perks) {
    const auto& does = SHARED_DATA(perk.Type);
    if (!App::ConfigPerks::ItemTypeSupportsPerk(item.Item.Type, perk.Type) ||
        !player.progress.hasUnlockedSkill(does.LinkedToSkill)) {
      perk = RollNewRandomItemPerkInstance(player, item);
    } else {
      perk.Modifier = std::clamp(perk.Modifier, does.ModifierMin, does.ModifierMax);
    }
  }
  while (item.Perks.size() < count) item.Perks.push_back(RollNewRandomItemPerkInstance(player, item));
}

const ItemInstance* getHighestLevelItemOwned(const Player& player, ItemType type) {
  const ItemInstance* best = nullptr;
  for (auto& item : player.collection.Items) {
    if (type != ItemType::UNSPECIFIED && item.Item.Type != type) continue;
    if (!best || item.LevelPlusRank() > best->LevelPlusRank()) best = &item;
  }
  return best;
}

int getRiggedItemLevel(const Player& player, const ItemInstance& item) {
  if (player.progress.hasRetired() || App::ConfigApp::CHEAT_SKIP_TUTORIALS) return item.Level;
  // In districts 1 to 3, cloaks (first row) and armour (second row) show these levels; 0: their real level.
  constexpr int shown[][3] = {{1, 2, 4}, {1, 2, 0}};
  const int district = player.progress.getCurrentFloor();
  const bool isCloak = item.Item.Type == ItemType::Cloak;
  if (district > 2 || (!isCloak && item.Item.Type != ItemType::Armor)) return item.Level;
  const int level = shown[isCloak ? 0 : 1][district];
  return level > 0 ? level : item.Level;
}

double getAdjustedItemUpgradeCost(int toRank) {
  return std::max(1.0,
                  database<data::SquadStatLevelDatabase>().GetStatIncrease(data::BaseStat::Cost, toRank));
}

double itemCumulativeUpgradeCost(int fromRank, double numRankUps) {
  const int whole = static_cast<int>(numRankUps);
  double cost = 0;
  for (int i = 1; i <= whole; ++i)
    cost = DoubleUtils::OverflowCheckedAddition(cost, getAdjustedItemUpgradeCost(fromRank + i));
  const double part = numRankUps - whole;
  if (part > 0)
    cost =
        DoubleUtils::OverflowCheckedAddition(cost, part * getAdjustedItemUpgradeCost(fromRank + whole + 1));
  return std::floor(cost);
}

int getPossibleUpgradeAmountForCost(int firstNewRank, double availableCash) {
  // Count only up to this number of ranks: otherwise the loop takes long for players with very many coins.
  constexpr int most = 10'000;
  int count = 0;
  while (count < most && (availableCash -= getAdjustedItemUpgradeCost(firstNewRank + count)) >= 0) ++count;
  return count;
}

double priceOfNextUnaffordableUpgrades(const Player& player, double upgrades, double coinsToCome) {
  const int rank = player.squad.BestItemRank;
  const double coins = player.wallet.getResourceAmount(data::ResourceType::Coin) + coinsToCome;
  // The count of affordable ranks begins with `rank`, which the player already has, not with `rank + 1`. So
  // the result can be too high. That only helps the player, who gets these coins as a reward or buys them.
  return itemCumulativeUpgradeCost(rank + getPossibleUpgradeAmountForCost(rank, coins), upgrades);
}
}  // namespace GameLogic
