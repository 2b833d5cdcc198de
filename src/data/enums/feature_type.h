#pragma once
#include <cstddef>

#include "engine/fields/fields.h"

namespace data {
// Features that new players do not have at first. Lessons unlock most of them.
ENUM(FeatureType, NONE, Campaign, BossHunt, AutoSaving, AutoSummon, Skill0 = 10, Skill1, Skill2,
     SquadStats_AttackTab = 20, SquadStats_SkillTab, SquadStats_HealthTab, SquadStats_Perks,
     Monster_Collection = 30, Monster_Leveling, Monster_SkillTree, Monster_Enhancement, Monster_Crafting,
     Monster_Evo, Pet_Collection = 50, Store = 70, Gacha, Gacha10, Fomo, StoreIVI, GameplayIVI,
     LimitedTimeOffer, Settings = 100, Missions, CoinFrenzy, PrestigeBoosts = 104, RevivePotions,
     FrenzyPotions, Announcements = 200, DistrictIntro, WelcomeBackPopup, RateGame_Popup, PostGachaOffers,
     LtoDnaOffers, MAX)
// Returns the feature that unlocks the skill button `slot`, counted from 0.
constexpr FeatureType skillFeature(size_t slot) { return FeatureType(int(FeatureType::Skill0) + int(slot)); }
}  // namespace data
