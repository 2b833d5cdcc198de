#pragma once
#include <optional>
#include <string>
#include <vector>

#include "online/async_operation.h"
#include "online/platform/request.h"

namespace backend {
class TrivaneManager;

// A reward that the backend platform holds for an account, such as the prize for a rank on a leaderboard.
struct Reward {
  struct Item {
    int64_t Type = 0, Quantity = 0;
    FreeText Data;
    FIELDS(Type, Quantity, Data)
  };
  FreeText GUID;
  std::vector<Item> Items;
  std::optional<int> MinRank, MaxRank, Partition;
  FIELDS(GUID, Items, MinRank, MaxRank, Partition)

  Json ToDataTree() const;  // returns the reward as JSON, without the GUID
};
Reward readReward(const Json&);

// Claims and creates rewards on the backend platform. Nothing in the game uses this yet.
class RewardService {
 public:
  explicit RewardService(TrivaneManager& manager) : m_manager(manager) {}

  online::AsyncOperation<Reward> ClaimReward(const std::string& guid);
  // Creates a reward for the account `userId`. Returns the GUID of the reward.
  online::AsyncOperation<std::string> CreateReward(int64_t userId, int amount, int rewardItemType,
                                                   Json rewardData);

 private:
  TrivaneManager& m_manager;
};
}  // namespace backend
