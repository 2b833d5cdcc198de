#include "server/game/shops.h"

#include "data/characters/monsters.h"
#include "data/economy/prices.h"
#include "data/economy/rewards.h"
#include "data/economy/shared_rules.h"
#include "data/enums/chest_type.h"
#include "data/enums/reward_source_type.h"
#include "server/game/answers.h"
#include "server/game/prices.h"
#include "server/game/profiles.h"
#include "server/game/rewards.h"

namespace server {
namespace {
using data::ChestType, data::RewardSourceType;
using requests::IVIType;

template <class Row>
bool isForLevelOf(const Row& row, const RemotePlayerData& profile) {
  return profile.Level.Level >= row.m_playerLevelMin && profile.Level.Level <= row.m_playerLevelMax;
}

// Returns the monsters for which the shop can offer materials.
std::vector<std::string> monstersForMaterialOffers(Visit& visit) {
  std::vector<std::string> monsters;
  for (auto& monster : visit.context.table<data::FomoStoreMonsterMaterialDatabase>()) {
    const bool isHere = monster.m_canShowIfNotOwned || visit.isSummoned(monster.m_fomoMaterialMonsterId);
    if (isHere && !visit.isFullyEvolved(monster.m_fomoMaterialMonsterId))
      monsters.push_back(monster.m_fomoMaterialMonsterId);
  }
  return monsters;
}

bool isAnyMonsterBelowMaxLevel(Visit& visit) {
  return std::ranges::any_of(visit.profile().Monsters, [&visit](auto& monster) {
    return monster.Level.Enhancements > 0 &&
           !data::isHighestLevel(visit.context.tables, monster.Level.Level - 1);
  });
}

bool containsMaterials(Visit& visit, std::string_view rewardId) {
  const auto* reward = visit.context.table<data::RewardsDatabase>().GetDefinitionByStringId(rewardId);
  return reward && reward->m_monsterMaterialCount > 0;
}
bool containsSnacks(Visit& visit, std::string_view rewardId) {
  const auto* reward = visit.context.table<data::RewardsDatabase>().GetDefinitionByStringId(rewardId);
  return reward && reward->m_potionXp > 0;
}

// Whether the reward contains a pet that the player has already.
bool containsOwnedPet(Visit& visit, std::string_view rewardId) {
  const auto* reward = visit.context.table<data::RewardsDatabase>().GetDefinitionByStringId(rewardId);
  return reward && !reward->m_petId.empty() && ownsPet(visit.profile(), reward->m_petId);
}

// Returns false if the player has no use for the monster parts, XP potions or pet that the reward contains.
bool isOfUse(Visit& visit, std::string_view rewardId) {
  return (!containsMaterials(visit, rewardId) || !monstersForMaterialOffers(visit).empty()) &&
         (!containsSnacks(visit, rewardId) || isAnyMonsterBelowMaxLevel(visit)) &&
         !containsOwnedPet(visit, rewardId);
}

std::string pickMonsterForMaterials(Visit& visit, std::string_view rewardId) {
  return containsMaterials(visit, rewardId) ? visit.context.pickRandom(monstersForMaterialOffers(visit)) : "";
}

// Replaces or removes the item in `place` if the player cannot use it. For materials, also chooses the
// monster to which they belong.
void adaptItemToPlayer(Visit& visit, UserFOMOStateData& window, UserFOMOItemData& place) {
  if (!isOfUse(visit, place.RewardId)) {
    std::vector<const data::FomoStoreData::ItemData*> others;
    for (auto& set : visit.context.table<data::FomoStoreDatabase>()) {
      if (!isForLevelOf(set, visit.profile())) continue;
      for (auto& item : set.m_storeItems) {
        const bool isThere = std::ranges::any_of(window.StoreItems, [&](auto& there) {
          return std::string_view(there.RewardId) == item.m_rewardId;
        });
        if (!isThere && isOfUse(visit, item.m_rewardId)) others.push_back(&item);
      }
    }
    const auto* other = others.empty() ? nullptr : visit.context.pickRandom(others);
    place.RewardId = other ? std::string(other->m_rewardId) : "";
    place.CostId = other ? std::string(other->m_costId) : "";
  }
  place.MonsterId = pickMonsterForMaterials(visit, place.RewardId);
}

// Replaces goods on the shelf that the player cannot use, or removes them if nothing else suits him.
void adaptShelfToPlayer(Visit& visit, UserFOMOStateData& window) {
  for (auto& place : window.StoreItems) {
    if (!place.IsClaimed && (place.MonsterId.empty() || visit.isFullyEvolved(place.MonsterId)))
      adaptItemToPlayer(visit, window, place);
  }
  std::erase_if(window.StoreItems, [](auto& place) { return place.RewardId.empty(); });
}

// Returns new goods for the shop's shelf: if possible, from another set than before.
UserFOMOStateData chooseNewShelfGoods(Visit& visit) {
  ServerContext& context = visit.context;
  UserFOMOStateData window{.StoreItems = {},
                           .NextRefreshTimeStamp = context.now() + context.config.m_fomoRefreshDelay,
                           .SetID = {}};
  const std::string before = visit.profile().User.UserFOMOState.SetID;
  std::vector<const data::FomoStoreData*> sets;
  for (auto& set : context.table<data::FomoStoreDatabase>()) {
    if (isForLevelOf(set, visit.profile())) sets.push_back(&set);
  }
  if (sets.empty()) return window;
  if (sets.size() > 1) std::erase_if(sets, [&](auto* set) { return before.starts_with(set->m_id + "@"); });
  const data::FomoStoreData& set = *context.pickRandom(sets);
  // The id contains the time, so that the server refuses purchases from an earlier set of goods.
  window.SetID = set.m_id + "@" + std::to_string(context.now());
  for (auto& item : set.m_storeItems) {
    window.StoreItems.push_back({.RewardId = std::string(item.m_rewardId),
                                 .CostId = std::string(item.m_costId),
                                 .SlotIndex = static_cast<int>(window.StoreItems.size())});
  }
  adaptShelfToPlayer(visit, window);
  return window;
}

// Replaces the gift for watching a video if `isNewDue` is true, or if the old gift is of no use to the player
// any more.
template <class Table>
void refreshVideoGift(Visit& visit, const Table& rewards, FreeText& reward, FreeText& monster,
                      bool isNewDue) {
  if (!isNewDue && (reward.empty() || (isOfUse(visit, reward) && !visit.isFullyEvolved(monster)))) return;
  std::vector<std::string> ids;
  for (auto& row : rewards) {
    if (isForLevelOf(row, visit.profile()) && isOfUse(visit, row.m_rewardId)) ids.push_back(row.m_rewardId);
  }
  reward = ids.empty() ? "" : visit.context.pickRandom(ids);
  monster = pickMonsterForMaterials(visit, reward);
}

// Replaces or removes video gifts that are claimed, expired or of no use to the player any more.
void refreshVideoGifts(Visit& visit, IVIType claimed) {
  ServerContext& context = visit.context;
  const data::OnlineConfig& config = context.config;
  UserIVIStateData& state = visit.profile().User.UserIVIState;
  const int64_t now = context.now();
  if (state.CounterRefreshTimeStamp <= now) {
    state.CounterRefreshTimeStamp = now + config.m_maxIVIRefreshDelay;
    state.TotalClaimedCount = 0;
  }
  refreshVideoGift(visit, context.table<data::GameplayIVIDatabase>(), state.SingleRewardID,
                   state.SingleMonsterID, state.SingleRewardID.empty() || claimed == IVIType::Single);
  const bool isNewParcel = state.BundleNextRefreshTimeStamp <= now || claimed == IVIType::Bundle;
  refreshVideoGift(visit, context.table<data::ParcelIVIDatabase>(), state.BundleRewardID,
                   state.BundleMonsterID, isNewParcel);
  if (isNewParcel) state.BundleNextRefreshTimeStamp = now + config.m_bundleIVIRefreshDelay;
  // After a claim, the store has no gift until the time for the next one.
  if (claimed == IVIType::Store) state.StoreRewardID.clear();
  const bool isNewPresent = state.StoreNextRefreshTimeStamp <= now;
  refreshVideoGift(visit, context.table<data::StoreIVIDatabase>(), state.StoreRewardID, state.StoreMonsterID,
                   isNewPresent);
  if (isNewPresent) state.StoreNextRefreshTimeStamp = now + config.m_storeIVIRefreshDelay;
}

UserFOMOStateData refreshFOMOState(const requests::RefreshFOMOState&, Visit& visit) {
  UserFOMOStateData& window = visit.profile().User.UserFOMOState;
  if (window.NextRefreshTimeStamp <= visit.context.now()) window = chooseNewShelfGoods(visit);
  return window;
}

ClaimFOMORewardResponseData claimFOMO(const requests::ClaimFOMO& request, Visit& visit) {
  ServerContext& context = visit.context;
  UserFOMOStateData& window = visit.profile().User.UserFOMOState;
  const auto item = std::ranges::find(window.StoreItems, request.SlotIndex, &UserFOMOItemData::SlotIndex);
  if (request.SetId != window.SetID || item == window.StoreItems.end())
    throw Refusal("slot " + std::to_string(request.SlotIndex) + " of the shelf " + request.SetId +
                  " is not offered any more");
  if (std::exchange(item->IsClaimed, true))
    throw Refusal("slot " + std::to_string(request.SlotIndex) + " of the shelf has been bought already");
  subtractPrice(visit, item->CostId);
  Rewards rewards{
      rewardOf(context, item->RewardId, {ChestType::FomoStore, RewardSourceType::Fomo, item->MonsterId})};
  grantWithRankRewards(visit, rewards);
  return {.Successful = true, .Rewards = std::move(rewards), .FOMOData = window};
}

UserIVIStateData refreshIVIState(const requests::RefreshIVIState&, Visit& visit) {
  refreshVideoGifts(visit, IVIType::Unknown);
  return visit.profile().User.UserIVIState;
}

// Adds the gift for a video to the profile on the server. The game itself adds the gift on the player's
// device.
UserIVIStateData claimIVI(const requests::ClaimIVI& request, Visit& visit) {
  UserIVIStateData& state = visit.profile().User.UserIVIState;
  const auto [reward, monster] =
      request.Type == IVIType::Single   ? std::pair(state.SingleRewardID, state.SingleMonsterID)
      : request.Type == IVIType::Bundle ? std::pair(state.BundleRewardID, state.BundleMonsterID)
      : request.Type == IVIType::Store  ? std::pair(state.StoreRewardID, state.StoreMonsterID)
                                        : std::pair<FreeText, FreeText>();
  // DoubleEarnings has no gift here: the game doubles the coins itself, and sends them with its next save.
  if (reward.empty() && request.Type != IVIType::DoubleEarnings)
    throw Refusal("there is no gift for a video of the type " + std::string(nameOf(request.Type)));
  const std::string_view given =
      request.Cancelled ? std::string_view(data::consolationReward) : std::string_view(reward);
  if (!given.empty()) {
    Rewards rewards{rewardOf(visit.context, given, {ChestType::IVI, RewardSourceType::IVI, monster})};
    grantWithRankRewards(visit, rewards);
  }
  if (!request.Cancelled) addToCount(state.TotalClaimedCount, 1);
  refreshVideoGifts(visit,
                    request.Cancelled && request.Type == IVIType::Store ? IVIType::Unknown : request.Type);
  return state;
}

}  // namespace

void replaceUselessGoods(Visit& visit) {
  adaptShelfToPlayer(visit, visit.profile().User.UserFOMOState);
  refreshVideoGifts(visit, IVIType::Unknown);
  sendGoods(visit);
}

void sendGoods(Visit& visit) {
  const PlayerData& user = visit.profile().User;
  visit.addNews(packets::RefreshUserFomoStateRequest, user.UserFOMOState);
  visit.addNews(packets::RefreshUserIVIStateRequest, user.UserIVIState);
}

namespace {
const Answers registeredAtStart{refreshFOMOState, claimFOMO, refreshIVIState, claimIVI};
}  // namespace
}  // namespace server
