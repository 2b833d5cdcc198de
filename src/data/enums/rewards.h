#pragma once
#include "engine/fields/fields.h"

namespace data {
ENUM(ResourceType, Energy, Coin, Diamond, Xp, PrestigeCurrency, Crown, Dust, DailyDiamond, Perk)

ENUM(PotionType, Revive, Frenzy, Xp, Boss)

// The materials for evolving monsters and pets, from the plainest to the rarest.
ENUM(EvoMaterialType, None, Common, Rare, Epic, Legendary, Mythic, Max)

ENUM(BoostType, UNSPECIFIED, Midas, Shield, Xp, Damage, Speed)

ENUM(ItemType, UNSPECIFIED, Weapon, Armor, Cloak)

// How a reward is presented.
ENUM(RewardType, Default, ItemUnlock, CompleteFloor, Enhancement, Evolution, EvolutionTimeline, Experience,
     Prestiged, GameBonus, ConsolationCoins, AutoCraftedMaterial, MilestoneBuffReward)

ENUM(RewardSourceType, None, Boss, Gacha, Prestige, Craft, Fomo, Inbox = 7, IVI, Mission, EvoMonster,
     EnhanceMonster, SummonMonster, PlayerLevel, Offerwall = 15, BossHunt, BossHuntMilestone, BossHuntVendor)

// What a reward comes in, or what it is for.
ENUM(ChestType, NONE, Special001, Special002, Special003, Special004, Special005, Special006,
     RetirementTrigger, RewardBoxCommon, RewardBoxRare, RewardBoxEpic, MysteryStandard, MysterySpecialOffer,
     Vendor, ServerGift, Wooden001, Basic001, Basic002, Basic003, Special007, Special008, Special009,
     RunestoneUpdateReward, PetBoxSmall, RewardBoxMulti, ChesterChest, TournamentCards, TournamentMainReward,
     TournamentContributorReward, LootBoxBossHunt, EventHalloween, MysterySpecialOffer_BossHunt, Special010,
     EventChristmas, EventPulsewick, XP, Enhancement, Evolution, PlayerLevel, Prestige, Mission, Crafting,
     Boss, Gacha, Milestone, FomoStore, IVI, Consolation = 48, Inbox, MilestoneBuff, EventBuff, RoadReward)

ENUM(ShopEntryType, CoinBundle, Boost = 4, MysteryItem, TokenBundle, SpecialChest, RewardBox, ReviveBundle,
     FrenzyBundle, DustBundle, DiamondBundle, XpBundle, BossBundle, PetBundle, PetBox, MegaBoxBundle, LootBox,
     SuperAdBundle, OfferWall, Item, BossHuntCardPack, PetFeatureBundle, PetOutfit)

ENUM(BuffRarity, Unknown, Common, Rare, Epic)

ENUM(AdCategory, None, Store, CoinBonus, SingleRewardBonus, BundleRewardBonus, RewardMultiplier,
     DoubleEarnings)
}  // namespace data
