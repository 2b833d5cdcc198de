#pragma once
#include <string>
#include <vector>

// What the road map shows: the cities of the campaign, one after the other without end.
namespace PlayerView {
// A boss or a present on the road. `DistrictNumber` counts from 1, as players read it.
struct RoadNodeData {
  int DistrictNumber = 0;
  std::string BossId;  // id of the boss; empty if this node is a present
  bool IsCityBoss = false;
  std::string RewardId;
  bool IsPlayerNode = false;  // the player is in this district now
  bool Completed = false;     // the player has beaten this boss since his last prestige
  int GiftNumber = 0;         // row of the present in OneOffRewardDatabase, from 1; 0 if this node is a boss

  bool IsGiftNode() const { return GiftNumber > 0; }
};

struct RoadSegmentData {
  std::vector<RoadNodeData> RoadNodes;
  // CityBonus: id of the family whose monsters are stronger in this city; empty: there is none.
  std::string CityBonus, CityName;
  // Type of the city's streets and houses. It decides which picture of the city the road shows.
  std::string DistrictType;
};
RoadSegmentData CreateRoadSegmentData(int city);  // `city` counts from 0; below 0 returns an empty segment

// The place that the road map shows when it opens: the first present that the player can claim, or else his
// district.
struct RoadPlace {
  int city = 0, district = 0;  // city counts from 0, district from 1
};
RoadPlace GetStartingCityIndex();

// Returns how far along this city's part of the road the player is, from 0 to 1.
float playerProgressIn(const RoadSegmentData&);
}  // namespace PlayerView
