#pragma once
#include "data/enums/growing.h"

namespace data {
// Where a reward comes from: a chest of this type, or something else, such as a mission. Saved as numbers:
// add new members at the end.
GROWING_ENUM(ChestType, NONE, Special001, Special002, Special003, Special004, Special005, Special006,
             RetirementTrigger, RewardBoxCommon, RewardBoxRare, RewardBoxEpic, MysteryStandard,
             MysterySpecialOffer, Vendor, ServerGift, Wooden001, Basic001, Basic002, Basic003, Special007,
             Special008, Special009, RunestoneUpdateReward, PetBoxSmall, RewardBoxMulti, ChesterChest,
             TournamentCards, TournamentMainReward, TournamentContributorReward, LootBoxBossHunt,
             EventHalloween, MysterySpecialOffer_BossHunt, Special010, EventChristmas, EventPulsewick, XP,
             Enhancement, Evolution, PlayerLevel, Prestige, Mission, Crafting, Boss, Gacha, Milestone,
             FomoStore, IVI, Consolation = 48, Inbox, MilestoneBuff, EventBuff, RoadReward)
}  // namespace data
