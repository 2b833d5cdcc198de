#pragma once
#include <deque>
#include <memory>
#include <string>

#include "engine/scene/ref.h"
#include "engine/system/token.h"

namespace data {
enum class MissionType : int;
struct MissionsData;
}  // namespace data

namespace GameLogic {
// One mission of the current set. Nothing counts its progress: it is how far a number of the player's
// statistics has grown since the set began.
class MissionInstance : public Referable {
 public:
  std::shared_ptr<const data::MissionsData> Mission;  // its row, with what it asked for when it came
  std::string RewardId;
  std::string RewardShopEntryId;  // older missions paid with what the shop has, or with gems
  double RewardDiamonds = 0;
  int MissionIdentifier = 0;  // its place in the table's set, by which the server knows it
  double StartValue = 0;
  bool RewardClaimed = false;
  Switch IsBeingClaimed;  // held until the server has answered
  bool Inspected = false;

  bool IsMainMission() const;  // done when all the others are claimed
  bool IsNufMission() const;   // a step of the first tutorials
};

struct MissionSet {
  std::string Id;
  data::MissionType MissionType{};
  double StartTime = 0, EndTime = 0;  // server time
  std::deque<MissionInstance> Instances;
};
}  // namespace GameLogic
