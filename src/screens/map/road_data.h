#pragma once
#include <string>
#include <vector>

// The campaign as a road through its cities, which never ends.
namespace PlayerView {
// A boss, or a present, that stands there. Districts are counted from 1 here, as players read them.
struct RoadNodeData {
  int DistrictNumber = 0;
  std::string BossId;  // none: a present
  bool IsCityBoss = false;
  std::string RewardId;
  bool IsPlayerNode = false;  // here he fights now
  bool Completed = false;     // the boss is beaten
  int GiftNumber = 0;         // by which the present is claimed

  bool IsGiftNode() const { return GiftNumber > 0; }
};

struct RoadSegmentData {
  std::vector<RoadNodeData> RoadNodes;
  std::string CityBonus, CityName;  // the family that it favours
  std::string DistrictType;         // what it looks like
};
RoadSegmentData CreateRoadSegmentData(int city);  // empty for one before the first

// Where the road opens: at the first present that waits, else where the player is.
struct RoadPlace {
  int city = 0, district = 0;  // from 1
};
RoadPlace getStartingPlace();

// How far the player has come in a city: 0 to 1, as the nodes stand there.
float progressThrough(const RoadSegmentData&);
}  // namespace PlayerView
