/*
 * Numbers the kinds of shop entries: CoinBundle is 0, 1 to 3 are unused, and Boost to PetOutfit
 * are 4 to 24.
 */
#pragma once
#include "engine/fields/fields.h"

namespace data {
ENUM(ShopEntryType, CoinBundle, Boost = 4, MysteryItem, TokenBundle, SpecialChest, RewardBox, ReviveBundle,
     FrenzyBundle, DustBundle, DiamondBundle, XpBundle, BossBundle, PetBundle, PetBox, MegaBoxBundle, LootBox,
     SuperAdBundle, OfferWall, Item, BossHuntCardPack, PetFeatureBundle, PetOutfit)
}  // namespace data
