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
  TextKey NameTranslationKeyOverride;  // of a parcel, which is found by another name
  FreeText CtxIconKey;                 // its icon in texts
  Colour Primary{0, 0, 0}, Secondary{0.5f, 0.5f, 0.5f}, HUDColor;
  SoundKey AudioGachaCreatureNew, AudioGachaCreatureDNA;
  FIELDS(SmallSprite, LargeSprite, GlowSprite, Floaters, Name, Description, NameTranslationKeyOverride,
         CtxIconKey, Primary, Secondary, HUDColor, AudioGachaCreatureNew, AudioGachaCreatureDNA)
};

// A pack of gems or a milestone's parcel: the first whose name occurs in the product's id.
struct PackArt {
  FreeText id;
  RewardItemResource art;
  WORDS(id)
  FIELDS(id, art)
};

// Each look-up gives none for what has no art.
struct RewardItemResources {
  static constexpr std::string_view resource = "ArtResourceObjects/RewardItemResources";
  // Kinds of names, for needName()
  static constexpr std::string_view ofCurrency = "picture of the currency",
                                    ofPotion = "picture of the potion";
  std::map<ResourceType, RewardItemResource> Currencies;
  std::map<PotionType, RewardItemResource> Potions;
  std::map<EvoMaterialType, RewardItemResource> EvoMaterials;
  std::map<MonsterId, RewardItemResource> Monsters;
  std::map<PetId, RewardItemResource> Pets;
  std::map<BaseStat, RewardItemResource> BaseStats;
  std::map<FreeText, RewardItemResource> Buffs;  // of prestige and boss hunts
  RewardItemResource SkillPoint, EnhancementPips, LevelUpAnimation;
  std::vector<PackArt> PremiumPacks, MilestonePacks;

  const RewardItemResource* GetResourceForCurrency(ResourceType) const;
  const RewardItemResource* GetResourceForPotion(PotionType) const;
  const RewardItemResource* GetResourceForEvoMaterial(EvoMaterialType) const;
  const RewardItemResource* GetResourceForMonster(std::string_view id) const;
  const RewardItemResource* GetResourceForPet(std::string_view id) const;
  const RewardItemResource* GetResourceForBaseStat(BaseStat) const;
  const RewardItemResource* GetResourceForBuff(std::string_view id) const;
  const RewardItemResource* GetResourceForPremiumPack(std::string_view productId) const;
  const RewardItemResource* GetResourceForMilestonePack(std::string_view id) const;
  FIELDS(Currencies, Potions, EvoMaterials, Monsters, Pets, BaseStats, Buffs, SkillPoint, EnhancementPips,
         LevelUpAnimation, PremiumPacks, MilestonePacks)
};
}  // namespace data
