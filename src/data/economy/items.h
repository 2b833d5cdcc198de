#pragma once
#include "data/enums/growing.h"
#include "data/tables/typed_database.h"

namespace data {
// A piece of equipment. The table that it is in says whether it is a weapon, armour or a cloak.
struct ItemData {
  FreeText m_id;
  TextKey m_name;
  Sprite m_spriteId;
  int m_rarityGroup = 0;
  std::vector<PerkType> m_perks;
  ChestType m_fromChest{};  // the chest that contains it; NONE: it belongs to no chest
  void checkContent() const;
  WORDS(m_id)
  FIELDS(m_id, m_name, m_spriteId, m_rarityGroup, m_perks, m_fromChest)
};
struct WeaponData : ItemData {
  static constexpr std::string_view table = "Data/DatabaseObjects/ItemsWeaponDatabase";
};
struct ArmorData : ItemData {
  static constexpr std::string_view table = "Data/DatabaseObjects/ItemsArmorDatabase";
};
struct CloakData : ItemData {
  static constexpr std::string_view table = "Data/DatabaseObjects/ItemsCloakDatabase";
};
using ItemsWeaponDatabase = TypedDatabase<WeaponData>;
using ItemsArmorDatabase = TypedDatabase<ArmorData>;
using ItemsCloakDatabase = TypedDatabase<CloakData>;
}  // namespace data
