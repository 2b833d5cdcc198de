#pragma once
#include <vector>

#include "data/balance/curves.h"
#include "data/enums/growing.h"
#include "data/enums/rewards.h"
#include "data/enums/shop_entry_type.h"
#include "engine/fields/fields.h"

namespace data {
// Something that a player can get, such as coins or a random item.
struct ShopEntry {
  static constexpr std::string_view table = "Data/Catalogues/ShopEntries";
  FreeText Id;
  ShopEntryType Type{};
  TextKey Title;
  ::Sprite Sprite;
  // How much the player gets. For coins, see `m_isFixedSize`. For tokens, he gets `m_size` times the tokens
  // of his best prestige.
  double m_size = 1;
  double m_mostSize = 0;  // if above m_size: the amount is random, from m_size to this
  double m_minimum = 0;   // only for bundles of tokens: the least number of tokens in the bundle
  // Only for coins. True: `m_size` is the number of coins. False: it is the number of upgrades that the coins
  // pay for.
  bool m_isFixedSize = false;
  int NumBursts = 1;  // number of pieces into which an amount of currency is split when it drops
  BoostType Boost{};
  ::data::ItemType ItemType{};
  int Rarity = 0;
  // Whether random items come only from chests that the player has unlocked. Nothing reads this yet.
  bool CheckIfUnlocked = false;
  ::data::ChestType ChestType{};
  FreeText PetId;

  // Returns the amount in this shop entry, such as 50 gems. If the amount is random, each call chooses a new
  // one.
  double amount() const;
  bool IsRandomItem() const { return Id.starts_with("Random"); }
  WORDS(Id)
  FIELDS(Id, Type, Title, Sprite, m_size, m_mostSize, m_minimum, m_isFixedSize, NumBursts, Boost, ItemType,
         Rarity, CheckIfUnlocked, ChestType, PetId)
};
}  // namespace data

// All shop entries that vendors, chests, missions and rewards can contain.
namespace App::ConfigShops {
using namespace data;

// Id of a bundle for beginners. Nothing uses this id yet, and the shop has no such bundle.
constexpr std::string_view IAP_STARTER_BUNDLE_ID = "StarterBundle";

const std::vector<ShopEntry>& VENDOR_SHOP_ENTRIES();
const ShopEntry* GetShopEntry(std::string_view id);  // null if there is no such entry
const ShopEntry* GetRandomShopEntryOfType(ShopEntryType);
// Returns how many coins `amount` bundles contain together. Only tests use it.
double CalculateCoinBundleSize(const ShopEntry&, const ConfigMeta::UpgradeCost&, int amount);
}  // namespace App::ConfigShops
