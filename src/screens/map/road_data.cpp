#include "screens/map/road_data.h"

#include <algorithm>

#include "data/economy/rewards.h"
#include "player/profile/district_utils.h"
#include "player/profile/player.h"
#include "player/profile/roadmap_utils.h"
#include "player/tables/database.h"

namespace PlayerView {
using GameLogic::player;
namespace DistrictUtils = GameLogic::DistrictUtils;
namespace RoadmapUtils = GameLogic::RoadmapUtils;

namespace {
RoadNodeData bossOf(int district, bool isHere) {
  return {.DistrictNumber = district + 1,
          .BossId = DistrictUtils::getBossIdForDistrict(player(), district),
          .IsCityBoss = DistrictUtils::DoesDistrictHaveACityBoss(player(), district),
          .RewardId = std::string(DistrictUtils::getNextBoss(player(), district).m_bossRewardId),
          .IsPlayerNode = isHere,
          .Completed = district < player().progress.getCurrentFloor()};
}

// Returns a present on the road. `GiftNumber` is its row in OneOffRewardDatabase, counted from 1.
RoadNodeData presentOf(const data::OneOffRewardData& present, int district, bool isHere) {
  const auto& all = GameLogic::database<data::OneOffRewardDatabase>();
  const auto place =
      std::ranges::find_if(all, [&](auto& row) { return row.m_id == present.m_id; }) - all.begin();
  return {.DistrictNumber = district + 1,
          .RewardId = std::string(present.m_rewardId),
          .IsPlayerNode = isHere,
          .GiftNumber = int(place) + 1};
}
}  // namespace

RoadSegmentData CreateRoadSegmentData(int city) {
  if (city < 0) return {};
  RoadSegmentData segment;
  for (auto& stop : RoadmapUtils::GetDistrictsInCity(player(), city)) {
    const bool isHere = stop.District == DistrictUtils::GetCurrentDistrictNumber();
    if (stop.MapData->m_isBossLevel) segment.RoadNodes.push_back(bossOf(stop.District, isHere));
    if (stop.Present) segment.RoadNodes.push_back(presentOf(*stop.Present, stop.District, isHere));
    segment.DistrictType = DistrictUtils::getDistrictType(player(), stop.District);
    const auto* data = DistrictUtils::GetCitiesDataForDistrict(player(), stop.District);
    segment.CityBonus = data->MonsterCategoryBonusId(0);
    segment.CityName = data->m_cityName;
  }
  return segment;
}

RoadPlace GetStartingCityIndex() {
  const RoadmapUtils::Present waits = RoadmapUtils::GetFirstUnclaimedOneOffPresent(player());
  const int district = waits.number > 0 ? waits.district : player().progress.getCurrentFloor();
  const int bosses = DistrictUtils::GetBossKillCountFromDistrict(player(), district);
  return {DistrictUtils::GetCitiesDatabase(player(), district).GetCitiesCompleted(bosses), district + 1};
}

float playerProgressIn(const RoadSegmentData& segment) {
  const auto& nodes = segment.RoadNodes;
  if (nodes.empty()) return 0;
  const int here = DistrictUtils::GetCurrentDistrictNumber() + 1;
  // Returns the share of this segment that the player has passed. His district lies between `nodes[node]` and
  // `next`.
  const auto between = [&](size_t node, int next) {
    const int from = nodes[node].DistrictNumber;
    // Bosses and presents are equally far apart on the road, however many districts lie between them.
    return (float(node) + float(here - from) / float(next - from)) / float(nodes.size());
  };
  if (here > nodes.back().DistrictNumber) {
    int next = nodes.back().DistrictNumber;
    while (!RoadmapUtils::IsRoadmapFloor(player(), next)) ++next;
    return here > next ? 1 : between(nodes.size() - 1, next + 1);
  }
  for (size_t i = nodes.size() - 1; i-- > 0;) {
    const int next = nodes[i + 1].DistrictNumber;
    if (nodes[i].DistrictNumber <= here && nodes[i].DistrictNumber != next) return between(i, next);
  }
  return 0;
}
}  // namespace PlayerView
