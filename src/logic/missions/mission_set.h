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
// A mission of the current set. Its progress is not stored: it is how much one of the player's counts in
// HeroStats has grown since StartValue.
class MissionInstance : public Referable {
 public:
  // The row of the table, but with the requirement that the player has been given.
  std::shared_ptr<const data::MissionsData> Mission;
  std::string RewardId;
  std::string RewardShopEntryId;  // only in older missions, which paid with shop entries or gems
  double RewardDiamonds = 0;
  int MissionIdentifier = 0;  // the number by which the server knows this mission
  double StartValue = 0;
  bool RewardClaimed = false;
  Switch IsBeingClaimed;  // held until the server has answered
  bool Inspected = false;

  bool IsMainMission() const;  // complete when all other missions of the set are claimed
  bool IsNufMission() const;   // a step of the first tutorials
};

struct MissionSet {
  std::string Id;
  data::MissionType MissionType{};
  double StartTime = 0, EndTime = 0;  // server time
  std::deque<MissionInstance> Instances;
};
}  // namespace GameLogic
