#include "online/platform/reward_service.h"

#include "online/platform/ask.h"

namespace backend {
Reward readReward(const Json& json) {
  Reward reward{.GUID = json.get<std::string>("guid").value_or(""),
                .Items = {},
                .MinRank = json.get<int>("lb_min_rank"),
                .MaxRank = json.get<int>("lb_max_rank"),
                .Partition = json.get<int>("lb_partition")};
  for (const Json* item : objectsIn(json, "items")) {
    reward.Items.push_back({item->get<int64_t>("type").value_or(0), item->get<int64_t>("amount").value_or(0),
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
  return sendAsUser<Reward>(
      m_manager, "/reward/award", Json::Object{{"guid", guid}}, [](const Answer& answer) {
        return answer.IsSuccessful() ? std::optional(readReward(answer.Data)) : std::nullopt;
      });
}

online::AsyncOperation<std::string> RewardService::CreateReward(int64_t userId, int amount,
                                                                int rewardItemType, Json rewardData) {
  const Json reward = Json::Object{
      {"user", userId}, {"amount", amount}, {"item", rewardItemType}, {"data", std::move(rewardData)}};
  return sendAsUser<std::string>(m_manager, "/reward/create", Json::Object{{"reward", reward}},
                                 [](const Answer& answer) { return answer.Data.get<std::string>("guid"); });
}
}  // namespace backend
