#include "online/platform/reward_service.h"

#include "online/platform/trivane_manager.h"

namespace backend {
Reward readReward(const Json& json) {
  Reward reward{.GUID = json.get<std::string>("guid").value_or(""),
                .Items = {},
                .MinRank = json.get<int>("lb_min_rank"),
                .MaxRank = json.get<int>("lb_max_rank"),
                .Partition = json.get<int>("lb_partition")};
  for (const Json* item : objectsIn(json, "items")) {
    reward.Items.push_back({item->get<int64_t>("type").value_or(0),
                            item->get<int64_t>("amount").value_or(0),
                            item->get<std::string>("data").value_or("")});
  }
  return reward;
}

Json Reward::ToDataTree() const {
  Json json = Json::Object();
  if (MinRank) json["lb_min_rank"] = *MinRank;
  if (MaxRank) json["lb_max_rank"] = *MaxRank;
  if (Partition) json["lb_partition"] = *Partition;
  Json& items = json["items"] = Json::List();
  for (const auto& [type, quantity, data] : Items)
    items.add(Json::Object{{"type", type}, {"amount", quantity}, {"data", data}});
  return json;
}

online::AsyncOperation<Reward> RewardService::ClaimReward(const std::string& guid) {
  const online::AsyncOperation<Reward> operation;
  m_manager.SendRequest({"/reward/award", Json::Object{{"guid", guid}}, m_manager.users.session()},
                        [operation](const Answer& answer) {
                          if (!answer.IsSuccessful()) return operation.Fail();
                          operation.Complete(readReward(answer.Data));
                        });
  return operation;
}

online::AsyncOperation<std::string> RewardService::CreateReward(int64_t userId, int amount,
                                                                int rewardItemType, Json rewardData) {
  const online::AsyncOperation<std::string> operation;
  const Json reward = Json::Object{
      {"user", userId}, {"amount", amount}, {"item", rewardItemType}, {"data", std::move(rewardData)}};
  m_manager.SendRequest({"/reward/create", Json::Object{{"reward", reward}}, m_manager.users.session()},
                        [operation](const Answer& answer) {
                          const auto guid = answer.Data.get<std::string>("guid");
                          operation.Complete(guid.value_or(""), answer.IsSuccessful() && guid);
                        });
  return operation;
}
}  // namespace backend
