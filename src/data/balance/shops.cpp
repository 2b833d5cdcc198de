#include "data/balance/shops.h"

#include <cmath>

#include "core/numbers/double_utils.h"
#include "core/numbers/lang_util.h"
#include "data/enums/shop_entry_type.h"
#include "data/tables/find.h"
#include "engine/content/check.h"
#include "engine/content/resources.h"
#include "engine/system/random.h"

namespace data {
namespace {
const bool registeredAtStart = registerTableToCheck<ShopEntry>(ShopEntry::table);

std::string petNumber(int pet) { return (pet < 10 ? "00" : "0") + std::to_string(pet); }

// Adds four bundles for each of the 21 pets.
void addPetFeatureBundles(std::vector<ShopEntry>& entries) {
  for (const char* size : {"Small", "Medium", "Large", "UserJourney"}) {
    for (int pet = 1; pet <= 21; ++pet) {
      ShopEntry& entry = entries.emplace_back();
      entry.PetId = "Pet" + petNumber(pet);
      entry.Id = entry.PetId + "_FeatureBundle" + size;
      entry.Type = ShopEntryType::PetFeatureBundle;
      entry.Sprite = "icon_pet" + petNumber(pet);
    }
  }
}
}  // namespace

double ShopEntry::amount() const {
  if (Type == ShopEntryType::MegaBoxBundle) return m_size;
  if (m_mostSize > m_size)
    return gameRandom().whole(static_cast<int>(m_size), static_cast<int>(m_mostSize) + 1);
  return std::floor(m_size);
}
}  // namespace data

namespace App::ConfigShops {
const std::vector<ShopEntry>& VENDOR_SHOP_ENTRIES() {
  static const auto entries = [] {
    auto entries = resources().table<ShopEntry>(ShopEntry::table);
    addPetFeatureBundles(entries);
    return entries;
  }();
  return entries;
}

const ShopEntry* GetShopEntry(std::string_view id) {
  return findBy(VENDOR_SHOP_ENTRIES(), &ShopEntry::Id, id);
}

const ShopEntry* GetRandomShopEntryOfType(ShopEntryType type) {
  std::vector<const ShopEntry*> candidates;
  for (auto& entry : VENDOR_SHOP_ENTRIES()) {
    if (entry.Type == type) candidates.push_back(&entry);
  }
  return LangUtil::GetRandomValueFromList(candidates);
}

double CalculateCoinBundleSize(const ShopEntry& bundle, const ConfigMeta::UpgradeCost& cost, int amount) {
  double coins = 0;
  for (int i = 0; i < amount; ++i)
    coins = DoubleUtils::OverflowCheckedAddition(coins, ConfigMeta::CoinBundleSize(bundle, cost, coins));
  return coins;
}
}  // namespace App::ConfigShops
