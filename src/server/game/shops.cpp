#include "server/game/shops.h"

#include "data/characters/monsters.h"
#include "data/economy/prices.h"
#include "data/economy/rewards.h"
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
bool isFor(const Row& row, const RemotePlayerData& profile) {
  return profile.Level.Level >= row.m_playerLevelMin && profile.Level.Level <= row.m_playerLevelMax;
}

// Whose materials are offered: of who still grows.
std::vector<std::string> whoGrows(Visit& visit) {
  std::vector<std::string> monsters;
  for (auto& monster : visit.world.table<data::FomoStoreMonsterMaterialDatabase>()) {
    const bool isHere = monster.m_canShowIfNotOwned || visit.isSummoned(monster.m_id);
    if (isHere && !visit.isGrown(monster.m_id)) monsters.push_back(monster.m_id);
  }
  return monsters;
}

bool isAnybodyHungry(Visit& visit) {
  const int last = visit.world.table<data::MonsterLevelDatabase>().Levels();
  return std::ranges::any_of(visit.profile().Monsters, [last](auto& monster) {
    return monster.Level.Enhancements > 0 && monster.Level.Level < last;
  });
}

bool hasMaterials(Visit& visit, std::string_view rewardId) {
  const auto* reward = visit.world.table<data::RewardsDatabase>().GetDefinitionByStringId(rewardId);
  return reward && reward->m_monsterMaterialCount > 0;
}
bool hasSnacks(Visit& visit, std::string_view rewardId) {
  const auto* reward = visit.world.table<data::RewardsDatabase>().GetDefinitionByStringId(rewardId);
  return reward && reward->m_potionXp > 0;
}

// Nobody is sold, or shown a video for, what is of no use to him.
bool isOfUse(Visit& visit, std::string_view rewardId) {
  return (!hasMaterials(visit, rewardId) || !whoGrows(visit).empty()) &&
         (!hasSnacks(visit, rewardId) || isAnybodyHungry(visit));
}

std::string monsterFor(Visit& visit, std::string_view rewardId) {
  return hasMaterials(visit, rewardId) ? visit.world.any(whoGrows(visit)) : "";
}

// Materials for nobody make room for something else that is sold at this rank.
void fill(Visit& visit, UserFOMOStateData& window, UserFOMOItemData& place) {
  if (!isOfUse(visit, place.RewardId)) {
    std::vector<const data::FomoStoreData::ItemData*> others;
    for (auto& set : visit.world.table<data::FomoStoreDatabase>()) {
      if (!isFor(set, visit.profile())) continue;
      for (auto& item : set.m_storeItems) {
        const bool isThere = std::ranges::any_of(window.StoreItems, [&](auto& there) {
          return std::string_view(there.RewardId) == item.m_rewardId;
        });
        if (!isThere && isOfUse(visit, item.m_rewardId)) others.push_back(&item);
      }
    }
    const auto* other = others.empty() ? nullptr : visit.world.any(others);
    place.RewardId = other ? std::string(other->m_rewardId) : "";
    place.CostId = other ? std::string(other->m_costId) : "";
  }
  place.MonsterId = monsterFor(visit, place.RewardId);
}

// Gives each place what it is for, and anew what is for somebody who has outgrown it.
void stock(Visit& visit, UserFOMOStateData& window) {
  for (auto& place : window.StoreItems) {
    if (!place.IsClaimed && (place.MonsterId.empty() || visit.isGrown(place.MonsterId)))
      fill(visit, window, place);
  }
  std::erase_if(window.StoreItems, [](auto& place) { return place.RewardId.empty(); });
}

// Draws new goods for the player's rank, and not the same as before if there is a choice. The name holds the
// time, so that a purchase from an older window is refused.
UserFOMOStateData newWindow(Visit& visit) {
  World& world = visit.world;
  UserFOMOStateData window{
      .StoreItems = {}, .NextRefreshTimeStamp = world.now() + world.config.m_fomoRefreshDelay, .SetID = {}};
  const std::string before = visit.profile().User.UserFOMOState.SetID;
  std::vector<const data::FomoStoreData*> sets;
  for (auto& set : world.table<data::FomoStoreDatabase>()) {
    if (isFor(set, visit.profile())) sets.push_back(&set);
  }
  if (sets.empty()) return window;
  if (sets.size() > 1) std::erase_if(sets, [&](auto* set) { return before.starts_with(set->m_id + "@"); });
  const data::FomoStoreData& set = *world.any(sets);
  window.SetID = set.m_id + "@" + std::to_string(world.now());
  for (auto& item : set.m_storeItems) {
    window.StoreItems.push_back({.RewardId = std::string(item.m_rewardId),
                                 .CostId = std::string(item.m_costId),
                                 .SlotIndex = static_cast<int>(window.StoreItems.size())});
  }
  stock(visit, window);
  return window;
}

// Draws one of the videos' rewards that fit the player's rank: when it is time, and when the last one is of
// no use any more.
template <class Table>
void offer(Visit& visit, const Table& rewards, FreeText& reward, FreeText& monster, bool isTime) {
  if (!isTime && (reward.empty() || (isOfUse(visit, reward) && !visit.isGrown(monster)))) return;
  std::vector<std::string> ids;
  for (auto& row : rewards) {
    if (isFor(row, visit.profile()) && isOfUse(visit, row.m_rewardId)) ids.push_back(row.m_rewardId);
  }
  reward = ids.empty() ? "" : visit.world.any(ids);
  monster = monsterFor(visit, reward);
}

// What has run out is offered anew, and what was watched during play. Whoever has had the store's present
// waits for the next one.
void renew(Visit& visit, IVIType watched) {
  World& world = visit.world;
  const data::OnlineConfig& config = world.config;
  UserIVIStateData& state = visit.profile().User.UserIVIState;
  const int64_t now = world.now();
  if (state.CounterRefreshTimeStamp <= now) {
    state.CounterRefreshTimeStamp = now + config.m_maxIVIRefreshDelay;
    state.TotalClaimedCount = 0;
  }
  offer(visit, world.table<data::GameplayIVIDatabase>(), state.SingleRewardID, state.SingleMonsterID,
        state.SingleRewardID.empty() || watched == IVIType::Single);
  const bool isNewParcel = state.BundleNextRefreshTimeStamp <= now || watched == IVIType::Bundle;
  offer(visit, world.table<data::ParcelIVIDatabase>(), state.BundleRewardID, state.BundleMonsterID,
        isNewParcel);
  if (isNewParcel) state.BundleNextRefreshTimeStamp = now + config.m_bundleIVIRefreshDelay;
  if (watched == IVIType::Store) state.StoreRewardID.clear();
  const bool isNewPresent = state.StoreNextRefreshTimeStamp <= now;
  offer(visit, world.table<data::StoreIVIDatabase>(), state.StoreRewardID, state.StoreMonsterID,
        isNewPresent);
  if (isNewPresent) state.StoreNextRefreshTimeStamp = now + config.m_storeIVIRefreshDelay;
}

UserFOMOStateData refreshFOMOState(const requests::RefreshFOMOState&, Visit& visit) {
  UserFOMOStateData& window = visit.profile().User.UserFOMOState;
  if (window.NextRefreshTimeStamp <= visit.world.now()) window = newWindow(visit);
  return window;
}

ClaimFOMORewardResponseData claimFOMO(const requests::ClaimFOMO& request, Visit& visit) {
  World& world = visit.world;
  UserFOMOStateData& window = visit.profile().User.UserFOMOState;
  const auto item = std::ranges::find(window.StoreItems, request.SlotIndex, &UserFOMOItemData::SlotIndex);
  if (request.SetId != window.SetID || item == window.StoreItems.end())
    throw Refusal("this is not offered any more");
  if (std::exchange(item->IsClaimed, true)) throw Refusal("this has been bought");
  pay(visit, item->CostId);
  Rewards rewards{
      rewardOf(world, item->RewardId, {ChestType::FomoStore, RewardSourceType::Fomo, item->MonsterId})};
  grant(visit, rewards);
  return {.Successful = true, .Rewards = std::move(rewards), .FOMOData = window};
}

UserIVIStateData refreshIVIState(const requests::RefreshIVIState&, Visit& visit) {
  renew(visit, IVIType::Unknown);
  return visit.profile().User.UserIVIState;
}

// The game gives what it has shown; here it goes into the stored profile. Whoever leaves the video early gets
// a consolation. Doubled earnings are the game's own sum, which the next save brings.
UserIVIStateData claimIVI(const requests::ClaimIVI& request, Visit& visit) {
  UserIVIStateData& state = visit.profile().User.UserIVIState;
  const auto [reward, monster] =
      request.Type == IVIType::Single   ? std::pair(state.SingleRewardID, state.SingleMonsterID)
      : request.Type == IVIType::Bundle ? std::pair(state.BundleRewardID, state.BundleMonsterID)
      : request.Type == IVIType::Store  ? std::pair(state.StoreRewardID, state.StoreMonsterID)
                                        : std::pair<FreeText, FreeText>();
  if (reward.empty() && request.Type != IVIType::DoubleEarnings) throw Refusal("nothing is given for this");
  const std::string_view given =
      request.Cancelled ? std::string_view(data::consolationReward) : std::string_view(reward);
  if (!given.empty()) {
    Rewards rewards{rewardOf(visit.world, given, {ChestType::IVI, RewardSourceType::IVI, monster})};
    grant(visit, rewards);
  }
  if (!request.Cancelled) change(state.TotalClaimedCount, 1);
  renew(visit, request.Cancelled && request.Type == IVIType::Store ? IVIType::Unknown : request.Type);
  return state;
}

}  // namespace

void changeGoods(Visit& visit) {
  PlayerData& user = visit.profile().User;
  stock(visit, user.UserFOMOState);
  renew(visit, IVIType::Unknown);
  visit.tell(packets::RefreshUserFomoStateRequest, user.UserFOMOState);
  visit.tell(packets::RefreshUserIVIStateRequest, user.UserIVIState);
}

namespace {
const Answers answers{refreshFOMOState, claimFOMO, refreshIVIState, claimIVI};
}  // namespace
}  // namespace server
