#include "services/offers/offer.h"

#include <algorithm>

#include "data/economy/rewards.h"
#include "data/enums/feature_type.h"
#include "data/enums/reward_source_type.h"
#include "online/records/reward_parts.h"
#include "player/binder.h"
#include "player/monsters/monster_utils.h"
#include "player/profile/feature_locker.h"
#include "player/profile/player.h"
#include "player/rewards/reward.h"
#include "player/tables/database.h"
#include "services/analytics/call_to_action.h"

namespace App {
namespace MonsterUtils = GameLogic::MonsterUtils;

namespace {
using online::OfferConditionData;

bool isFeatureUnlocked(std::string_view feature) {
  const auto known = enumValue(namesOf(data::FeatureType{}), feature);
  return known && GameLogic::Binder::FeatureLocker->IsFeatureUnlocked(data::FeatureType(*known));
}

// Whether this monster is the first in the player's new reward. With `asLegendaryParts`: whether the reward
// is from a summon, and its first entry is Legendary parts of this monster.
bool isFirstInNewReward(const OfferMoment& now, const std::string& monster, bool asLegendaryParts) {
  if (!now.reward || now.reward->Monsters.empty()) return false;
  const GameLogic::MonsterReward& first = now.reward->Monsters.front();
  if (first.MonsterId != monster || first.IsEvoMaterial() != asLegendaryParts) return false;
  return !asLegendaryParts || (first.EvoMaterialID == data::EvoMaterialType::Legendary &&
                               now.reward->RewardSource == data::RewardSourceType::Gacha);
}

bool isAboutNewReward(const OfferConditionData& condition) {
  return condition.Type == OfferConditionData::ConditionType::MonsterReward ||
         condition.Type == OfferConditionData::ConditionType::GachaLegendaryDNAMonsterReward;
}

bool holds(const OfferConditionData& condition, const OfferMoment& now) {
  const std::string& data = condition.ConditionData;
  switch (condition.Type) {
    case OfferConditionData::ConditionType::MonsterReward: return isFirstInNewReward(now, data, false);
    case OfferConditionData::ConditionType::GachaLegendaryDNAMonsterReward:
      return isFirstInNewReward(now, data, true);
    case OfferConditionData::ConditionType::FeatureUnlocked: return isFeatureUnlocked(data);
    case OfferConditionData::ConditionType::MonsterOwned:
      return MonsterUtils::IsMonsterSummoned(GameLogic::player(), data);
    case OfferConditionData::ConditionType::MonsterNotOwned:
      return !MonsterUtils::IsMonsterSummoned(GameLogic::player(), data);
    // All other conditions count as met, also those that only later versions of the game know.
    default: return true;
  }
}

bool isAnyMonsterBelowMaxLevel() {
  return std::ranges::any_of(GameLogic::player().collection.MonsterCollection, [](auto& monster) {
    return monster.IsSummoned() && !MonsterUtils::IsLevelCapped(monster.Level, 0, true);
  });
}

// Whether the reward's only currency or potion are XP potions.
bool containsOnlyXpPotions(const data::RewardsData& reward) {
  constexpr auto xpPotions = &data::RewardsData::m_potionXp;
  return reward.*xpPotions > 0 && std::ranges::none_of(online::rewardParts(), [&](auto& part) {
           return part.inTable && part.inTable != xpPotions && reward.*part.inTable > 0;
         });
}

// Whether the player can use what the offer contains. Parts for a fully evolved monster are of no use, and
// neither are XP potions if all monsters have the highest level.
bool isOfUse(const Offer& offer) {
  const auto* gives = GameLogic::tableRow<data::RewardsDatabase>(offer.RewardId);
  if (!gives) return true;
  const auto* monster = GameLogic::player().collection.GetOwnedMonsterById(offer.MonsterId);
  const bool hasParts = gives->m_monsterMaterialCount > 0;
  const bool hasOnlyXpPotions = !offer.IsMonsterRelatedOffer() && containsOnlyXpPotions(*gives);
  return !(hasParts && monster && monster->IsMaxEvo()) && !(hasOnlyXpPotions && !isAnyMonsterBelowMaxLevel());
}
}  // namespace

bool Offer::Show(const OfferMoment& now) const {
  return !IsExpired() && isOfUse(*this) &&
         std::ranges::all_of(Conditions, [&now](auto& condition) { return holds(condition, now); });
}

bool Offer::stillSuitsPlayer() const {
  return !IsExpired() && isOfUse(*this) && std::ranges::all_of(Conditions, [](auto& condition) {
    return isAboutNewReward(condition) || holds(condition, {});
  });
}

std::optional<Impression> IOfferContext::analyticsNameOf(const Offer& offer) const {
  const auto* gives = GameLogic::tableRow<data::RewardsDatabase>(offer.RewardId);
  if (offer.AnalyticsId.empty() || !gives) return {};
  if (offer.IsMonsterRelatedOffer() && gives->m_monsterMaterialCount == 0)
    return Impression{offer.MonsterId + "_" + offer.AnalyticsId, "Monster_Offer"};
  if (offer.IsMonsterRelatedOffer() && gives->m_monsterMaterialType >= data::EvoMaterialType::Rare)
    return Impression{offer.MonsterId + "_" + offer.AnalyticsId,
                      std::string(nameOf(gives->m_monsterMaterialType)) + "_DNA"};
  if (gives->m_currencyPremium > 0) return Impression{offer.AnalyticsId, "Premium_Offer"};
  if (gives->m_potionFrenzy > 0) return Impression{offer.AnalyticsId, "Berserk_Offer"};
  if (gives->m_currencyPrestige > 0) return Impression{offer.AnalyticsId, "Onslaught_Offer"};
  return {};
}

void Offer::SendCTA(const std::string& offerContext, online::CountType type) const {
  const auto counted = Context->analyticsNameOf(*this);
  const bool isSeenAgain = type == online::CountType::Impression && IsSeen() && offerContext == "initial";
  if (!counted || isSeenAgain) return;
  Service::CTAAnalytics::GenerateCTAEvent({.name = counted->name,
                                           .category = "IAP",
                                           .subcategory = counted->category,
                                           .placement = Service::FlowPlacement::Menus,
                                           .recentScreen = offerContext},
                                          type);
}
}  // namespace App
