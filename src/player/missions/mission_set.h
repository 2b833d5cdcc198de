#pragma once
#include <deque>
#include <string>

#include "engine/scene/ref.h"
#include "engine/system/token.h"

namespace data {
enum class MissionType : int;
struct MissionsData;
}  // namespace data

namespace GameLogic {
// A mission of the player's current set.
class MissionInstance : public Referable {
 public:
  const data::MissionsData* Mission = nullptr;  // the mission's row in MissionsDatabase
  std::string RewardId;
  // The reward of a mission from an older version: a shop entry or gems. Only tests set these members now.
  std::string RewardShopEntryId;
  double RewardDiamonds = 0;
  int MissionIdentifier = 0;  // the number by which the server knows this mission
  double StartValue = 0;      // the count in HeroStats from which the mission's progress is measured
  bool RewardClaimed = false;
  Switch IsBeingClaimed;  // on from the player's tap until the server has answered
  bool Inspected = false;

  // Whether this is the main mission, which is complete when all other missions of the set are claimed.
  bool IsMainMission() const;
  bool IsNufMission() const;  // whether it is a step of the first tutorials. Nothing uses it yet
};

struct MissionSet {
  std::string Id;
  data::MissionType MissionType{};
  double StartTime = 0, EndTime = 0;  // in server time
  std::deque<MissionInstance> Instances;
};
}  // namespace GameLogic
