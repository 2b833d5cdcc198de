#include "player/profile/roadmap_utils.h"

#include <algorithm>

#include "data/economy/rewards.h"
#include "player/profile/district_utils.h"
#include "player/profile/hero_stats.h"
#include "player/tables/database.h"

namespace GameLogic::RoadmapUtils {
namespace {
const data::OneOffRewardData* presentIn(int district) {
  return database<data::OneOffRewardDatabase>().OneOffRewardFromDistrict(district + 1);
}
}  // namespace

bool IsRoadmapFloor(const Player& player, int district) {
  return DistrictUtils::DoesDistrictHaveABoss(player, district) || presentIn(district);
}

std::vector<MapInfo> GetDistrictsInCity(const Player& player, int city) {
  std::vector<MapInfo> road;
  for (int district = 0; DistrictUtils::GetNextBossDistrictNumber(player, district - 1) > 0; ++district) {
    const int here = DistrictUtils::GetCitiesDatabase(player, district)
                         .GetCitiesCompleted(DistrictUtils::GetBossKillCountFromDistrict(player, district));
    if (here < 0 || here > city) break;
    if (here == city && IsRoadmapFloor(player, district)) {
      road.push_back({district, DistrictUtils::GetMapDataForDistrict(player, district), presentIn(district)});
    }
  }
  return road;
}

Present GetFirstUnclaimedOneOffPresent(const Player& player) {
  Present next{.district = -1};
  for (auto& present : database<data::OneOffRewardDatabase>()) {
    next.district += present.m_numDistricts;
    ++next.number;
    if (next.district + 1 >= player.progress.CumulativeHeroStats->HighestFloor) break;
    if (!std::ranges::count(player.shop.ClaimedOneTimeOfferRewardIDs, next.number)) return next;
  }
  return {};
}
}  // namespace GameLogic::RoadmapUtils
