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
// A mission of the player's current set. Its progress is not stored, but usually computed: a count in
// HeroStats minus StartValue.
class MissionInstance : public Referable {
 public:
  // The mission's row as the player got it, with the requirement for this player. It is a copy, because the
  // table may have changed since then.
  std::shared_ptr<const data::MissionsData> Mission;
  std::string RewardId;
  // The reward of a mission from an older version of the game: a shop entry (`RewardShopEntryId`) or gems
  // (`RewardDiamonds`). Only tests set these two members now.
  std::string RewardShopEntryId;
  double RewardDiamonds = 0;
  int MissionIdentifier = 0;  // the number by which the server knows this mission
  double StartValue = 0;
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
