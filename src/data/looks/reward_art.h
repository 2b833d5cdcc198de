#pragma once
#include <map>

#include "data/enums/characters.h"
#include "data/enums/growing.h"
#include "data/enums/rewards.h"
#include "data/looks/sounds.h"
#include "data/tables/ids.h"
#include "engine/scene/colour.h"

namespace data {
// How something that can be won looks, what it is called, and how it sounds when the summoning machine gives
// it.
struct RewardItemResource {
  Sprite SmallSprite, LargeSprite, GlowSprite;
  std::vector<Sprite> Floaters;  // what flies to the counter
  TextKey Name, Description;
  FreeText CtxIconKey;  // its icon in texts
  Colour Primary{0, 0, 0}, Secondary{0.5f, 0.5f, 0.5f};
  SoundKey AudioGachaCreatureNew, AudioGachaCreatureDNA;
  FIELDS(SmallSprite, LargeSprite, GlowSprite, Floaters, Name, Description, CtxIconKey, Primary, Secondary,
         AudioGachaCreatureNew, AudioGachaCreatureDNA)
};

// A pack that is sold: gems, or cards of a hunt.
struct PackArt {
  FreeText id;
  RewardItemResource art;
  SoundKey sound = {};  // heard over that of what is in it
  WORDS(id)
  FIELDS(id, art, sound)
};

// Each look-up gives none for what has no art.
struct RewardItemResources {
  static constexpr std::string_view resource = "ArtResourceObjects/RewardItemResources";
  // Kinds of names, for registerNeededName()
  static constexpr std::string_view ofCurrency = "picture of the currency",
                                    ofPotion = "picture of the potion";
  std::map<ResourceType, RewardItemResource> Currencies;
  std::map<PotionType, RewardItemResource> Potions;
  std::map<EvoMaterialType, RewardItemResource> EvoMaterials;
  std::map<MonsterId, RewardItemResource> Monsters;
  std::map<PetId, RewardItemResource> Pets;
  std::map<BaseStat, RewardItemResource> BaseStats;
  std::map<FreeText, RewardItemResource> Buffs;  // of prestige and boss hunts
  RewardItemResource EnhancementPips;
  std::vector<PackArt> PremiumPacks, MilestonePacks;  // each for all ids in which its own occurs

  const RewardItemResource* GetResourceForCurrency(ResourceType) const;
  const RewardItemResource* GetResourceForPotion(PotionType) const;
  const RewardItemResource* GetResourceForEvoMaterial(EvoMaterialType) const;
  const RewardItemResource* GetResourceForMonster(std::string_view id) const;
  const RewardItemResource* GetResourceForPet(std::string_view id) const;
  const RewardItemResource* GetResourceForBaseStat(BaseStat) const;
  const RewardItemResource* getResourceForBuff(std::string_view id) const;
  // Of two that fit the first.
  const PackArt* GetResourceForPremiumPack(std::string_view id) const;
  const PackArt* GetResourceForMilestonePack(std::string_view id) const;
  FIELDS(Currencies, Potions, EvoMaterials, Monsters, Pets, BaseStats, Buffs, EnhancementPips, PremiumPacks,
         MilestonePacks)
};
}  // namespace data
