#pragma once
#include <map>

#include "data/enums/characters.h"
#include "data/enums/growing.h"
#include "data/enums/rewards.h"
#include "data/looks/sounds.h"
#include "data/tables/ids.h"
#include "engine/scene/colour.h"

namespace data {
// How something that a player can win looks and sounds, and what it is called.
struct RewardItemResource {
  Sprite SmallSprite, LargeSprite, GlowSprite;
  std::vector<Sprite> Floaters;  // images that fly to the counter when the player gets the reward
  TextKey Name, Description;
  FreeText CtxIconKey;  // name of the reward's icon in texts
  Colour Primary{0, 0, 0}, Secondary{0.5f, 0.5f, 0.5f};
  SoundKey AudioGachaCreatureNew, AudioGachaCreatureDNA;
  FIELDS(SmallSprite, LargeSprite, GlowSprite, Floaters, Name, Description, CtxIconKey, Primary, Secondary,
         AudioGachaCreatureNew, AudioGachaCreatureDNA)
};

// The look and the sound of a pack that players can buy, such as a pack of gems.
struct PackArt {
  FreeText id;
  RewardItemResource art;
  SoundKey sound = {};  // played when the player gets a pack of gems, together with the sound of the gems
  WORDS(id)
  FIELDS(id, art, sound)
};

// The looks, names and sounds of rewards. The functions return null if there is no entry.
struct RewardItemResources {
  static constexpr std::string_view resource = "ArtResourceObjects/RewardItemResources";
  // For error messages of the content check, such as: there is no picture of the currency 'Coin'.
  static constexpr std::string_view ofCurrency = "picture of the currency",
                                    ofPotion = "picture of the potion";
  std::map<ResourceType, RewardItemResource> Currencies;
  std::map<PotionType, RewardItemResource> Potions;
  std::map<EvoMaterialType, RewardItemResource> EvoMaterials;
  std::map<MonsterId, RewardItemResource> Monsters;
  std::map<PetId, RewardItemResource> Pets;
  std::map<BaseStat, RewardItemResource> BaseStats;
  std::map<FreeText, RewardItemResource> Buffs;  // images for boosts and hunt buffs, by the buffs' ids
  RewardItemResource EnhancementPips;
  // A pack uses the first entry whose id is part of the pack's id.
  std::vector<PackArt> PremiumPacks, MilestonePacks;

  const RewardItemResource* GetResourceForCurrency(ResourceType) const;
  const RewardItemResource* GetResourceForPotion(PotionType) const;
  const RewardItemResource* GetResourceForEvoMaterial(EvoMaterialType) const;
  const RewardItemResource* GetResourceForMonster(std::string_view id) const;
  const RewardItemResource* GetResourceForPet(std::string_view id) const;
  const RewardItemResource* GetResourceForBaseStat(BaseStat) const;
  const RewardItemResource* getResourceForBuff(std::string_view id) const;
  // Returns the first entry whose id is a part of the pack's id; null if there is none.
  const PackArt* GetResourceForPremiumPack(std::string_view id) const;
  const PackArt* GetResourceForMilestonePack(std::string_view id) const;
  FIELDS(Currencies, Potions, EvoMaterials, Monsters, Pets, BaseStats, Buffs, EnhancementPips, PremiumPacks,
         MilestonePacks)
};
}  // namespace data
