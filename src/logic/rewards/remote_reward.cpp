#include "logic/rewards/remote_reward.h"

#include <algorithm>

namespace GameLogic {
using data::ChestType, data::PotionType, data::ResourceType;

Reward RemoteRewardToLocalReward(const online::RemoteRewardData& remote) {
  const auto chest = enumValue(namesOf(ChestType{}), remote.RewardType);
  Reward reward(chest ? static_cast<ChestType>(*chest) : ChestType::ServerGift, {});
  reward.Hash = remote.Hash;
  reward.RewardID = remote.RewardID;
  reward.RewardSource = remote.Source;
  reward.addResourceDrop(ResourceType::Diamond, remote.CurrencyPremium);
  reward.addResourceDrop(ResourceType::Coin, remote.CurrencySquadStats);
  reward.AddSquadStatsEnemyCountToCoins(remote.CurrencySquadStatsEnemyCount);
  reward.addResourceDrop(ResourceType::Perk, remote.CurrencySquadPerks);
  reward.addResourceDrop(ResourceType::PrestigeCurrency, remote.CurrencyPrestige);
  reward.addResourceDrop(ResourceType::Xp, remote.PlayerXP);
  reward.addPotionDrop(PotionType::Frenzy, std::max(0, remote.PotionFrenzy));
  reward.addPotionDrop(PotionType::Revive, std::max(0, remote.PotionRevive));
  reward.addPotionDrop(PotionType::Xp, std::max(0, remote.PotionXP));
  if (!remote.MonsterID.empty()) {
    reward.addMonsterEvoMaterialDrop(remote.MonsterID, remote.MonsterEvoMaterialID,
                                     remote.MonsterEvoMaterialCount);
  }
  if (!remote.PetID.empty()) {
    reward.addPetEvoMaterialDrop(remote.PetID, remote.PetEvoMaterialID, remote.PetEvoMaterialCount);
  }
  return reward;
}

std::vector<Reward> RemoteRewardsToLocalRewards(const std::vector<online::RemoteRewardData>& remote) {
  std::vector<Reward> rewards;
  for (auto& one : remote) rewards.push_back(RemoteRewardToLocalReward(one));
  return rewards;
}
}  // namespace GameLogic
