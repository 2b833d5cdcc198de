#include "logic/rewards/remote_reward.h"

#include <algorithm>
#include <limits>

#include "logic/rewards/coins.h"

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

online::RemoteRewardData LocalRewardToRemoteReward(const Reward& reward) {
  const auto total = [&](ResourceType type) {
    return static_cast<int>(std::min<double>(reward.total(type), std::numeric_limits<int>::max()));
  };
  online::RemoteRewardData remote;
  remote.Hash = reward.Hash;
  remote.RewardID = reward.RewardID;
  remote.RewardType = std::string(nameOf(reward.ChestType));
  remote.CurrencyPremium = total(ResourceType::Diamond);
  remote.CurrencySquadStats = total(ResourceType::Coin);
  remote.CurrencySquadPerks = total(ResourceType::Perk);
  remote.CurrencyPrestige = total(ResourceType::PrestigeCurrency);
  remote.PlayerXP = total(ResourceType::Xp);
  remote.PotionFrenzy = reward.potions(PotionType::Frenzy);
  remote.PotionRevive = reward.potions(PotionType::Revive);
  remote.PotionXP = reward.potions(PotionType::Xp);
  if (!reward.Monsters.empty()) {
    const MonsterReward& monster = reward.Monsters.front();
    remote.MonsterID = monster.MonsterId;
    remote.MonsterEvoMaterialID = monster.EvoMaterialID;
    remote.MonsterEvoMaterialCount = monster.EvoMaterialCount;
  }
  if (!reward.Pets.empty()) {
    const PetReward& pet = reward.Pets.front();
    remote.PetID = pet.PetId;
    remote.PetEvoMaterialID = pet.EvoMaterialID;
    remote.PetEvoMaterialCount = pet.Amount;
  }
  return remote;
}

online::PassiveProgress RemotePassiveProgressToLocal(online::PassiveProgress earned) {
  earned.PassiveCoinReward = CalculateStandardCoinRoll(earned.PassiveCoinReward, 1, true);
  return earned;
}
}  // namespace GameLogic
