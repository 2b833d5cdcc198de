#include <gtest/gtest.h>

#include "data/characters/prefabs.h"
#include "data/enums/characters.h"
#include "data/enums/chest_type.h"
#include "data/enums/dungeon.h"
#include "data/enums/effect_type.h"
#include "data/enums/menu_type.h"
#include "data/enums/perk_type.h"
#include "data/enums/shop_entry_type.h"

using namespace data;

// Saved profiles contain some of these numbers, so the numbers must never change.
TEST(Enums, KeepTheirNumbers) {
  const std::tuple<int, int, std::string_view, std::string_view> members[] = {
      {int(CharacterPrefab::mech_v3_s5_03), 65, nameOf(CharacterPrefab::mech_v3_s5_03), "mech_v3_s5_03"},
      {int(CharacterPrefab::Comet), 73, nameOf(CharacterPrefab::Comet), "Comet"},
      {int(BaseStat::Cost), 21, nameOf(BaseStat::Cost), "Cost"},
      {int(PerkType::SkillUpgradeSlideSpin), 203, nameOf(PerkType::SkillUpgradeSlideSpin),
       "SkillUpgradeSlideSpin"},
      {int(ChestType::RoadReward), 52, nameOf(ChestType::RoadReward), "RoadReward"},
      {int(ShopEntryType::PetOutfit), 24, nameOf(ShopEntryType::PetOutfit), "PetOutfit"},
      {int(EffectType::Weather_Rain), 152, nameOf(EffectType::Weather_Rain), "Weather_Rain"},
      {int(MenuType::BossHuntEndPopup), 57, nameOf(MenuType::BossHuntEndPopup), "BossHuntEndPopup"},
      {int(DungeonModifierType::StartingItemJoyfulCloak), 64,
       nameOf(DungeonModifierType::StartingItemJoyfulCloak), "StartingItemJoyfulCloak"},
  };
  for (auto& [value, number, name, expected] : members) {
    EXPECT_EQ(value, number) << expected;
    EXPECT_EQ(name, expected);
  }
  EXPECT_EQ(namesOf(PerkType{}).size(), 207u);
}
