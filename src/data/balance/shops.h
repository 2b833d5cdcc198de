#pragma once
#include <vector>

#include "data/enums/growing.h"
#include "data/enums/rewards.h"
#include "data/enums/shop_entry_type.h"
#include "engine/fields/fields.h"

namespace data {
// Something that vendors, chests, missions and rewards name by its id. What it costs, the vendor knows.
struct ShopEntry {
  static constexpr std::string_view table = "Data/Catalogues/ShopEntries";
  FreeText Id;
  ShopEntryType Type{};
  TextKey Title;
  Sprite Icon;
  double m_size = 1;      // how much of it: potions, upgrades' worth of coins, times the best gain of tokens
  double m_mostSize = 0;  // of pets, which come by chance: from m_size to this
  double m_minimum = 0;   // of tokens
  bool m_isFixedSize = false;  // so many coins, whatever upgrades cost
  int NumBursts = 1;           // into how many pieces a currency falls apart
  BoostType Boost{};
  ::data::ItemType ItemType{};
  int Rarity = 0;
  bool CheckIfUnlocked = false;  // only items whose chest the player has
  ::data::ChestType ChestType{};
  FreeText PetId;

  double amount() const;  // in whole numbers, but for mega boxes
  bool IsRandomItem() const { return Id.starts_with("Random"); }
  WORDS(Id)
  FIELDS(Id, Type, Title, Icon, m_size, m_mostSize, m_minimum, m_isFixedSize, NumBursts, Boost, ItemType,
         Rarity, CheckIfUnlocked, ChestType, PetId)
};

constexpr std::string_view IAP_STARTER_BUNDLE_ID =
    "StarterBundle";  // brings a pet, which then appears at once

const std::vector<ShopEntry>& VendorShopEntries();
const ShopEntry* GetShopEntry(std::string_view id);  // none if there is no such entry
const ShopEntry* GetRandomShopEntryOfType(ShopEntryType);
}  // namespace data
