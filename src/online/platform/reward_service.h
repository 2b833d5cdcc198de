#pragma once
#include <optional>
#include <string>
#include <vector>

#include "online/async_operation.h"
#include "online/platform/request.h"

namespace backend {
class TrivaneManager;

// What the platform holds for an account, such as a prize for a place on a leaderboard.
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

  Json ToDataTree() const;  // without its GUID
};
Reward readReward(const Json&);

class RewardService {
 public:
  explicit RewardService(TrivaneManager& manager) : m_manager(manager) {}

  online::AsyncOperation<Reward> ClaimReward(const std::string& guid);
  // For another account. The result is its GUID.
  online::AsyncOperation<std::string> CreateReward(int64_t userId, int amount, int rewardItemType,
                                                   Json rewardData);

 private:
  TrivaneManager& m_manager;
};
}  // namespace backend
