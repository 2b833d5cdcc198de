#include "player/rewards/remote_reward.h"

#include <algorithm>
#include <limits>

#include "data/balance/curves.h"
#include "data/enums/chest_type.h"
#include "online/records/reward_parts.h"
#include "player/game_state.h"
#include "player/profile/district_utils.h"
#include "player/rewards/coins.h"

namespace GameLogic::OnlineSaveLoadHelper {
using data::ChestType;

Reward RemoteRewardToLocalReward(const online::RemoteRewardData& remote) {
  const auto chest = enumValue(namesOf(ChestType{}), remote.RewardType);
  Reward reward(chest ? static_cast<ChestType>(*chest) : ChestType::ServerGift, {});
  reward.Hash = remote.Hash;
  reward.RewardID = remote.RewardID;
  reward.RewardSource = remote.Source;
  reward.PremiumPackId = remote.PremiumPackId;
  for (auto& part : online::rewardParts()) {
    if (part.inGrant) reward.add(part, remote.*part.inGrant);
  }
  reward.AddSquadStatsEnemyCountToCoins(
      remote.CurrencySquadStatsEnemyCount,
      remote.WonInDistrict > 0 ? remote.WonInDistrict - 1 : DistrictUtils::getRewardDistrict(remote.Source));
  if (!remote.MonsterID.empty()) {
    reward.addMonsterEvoMaterialDrop(remote.MonsterID, remote.MonsterEvoMaterialID,
                                     std::max(remote.MonsterEvoMaterialCount, 0));
  }
  if (!remote.PetID.empty()) {
    reward.addPetEvoMaterialDrop(remote.PetID, remote.PetEvoMaterialID,
                                 std::max(remote.PetEvoMaterialCount, 0));
  }
  return reward;
}

std::vector<Reward> RemoteRewardsToLocalRewards(const std::vector<online::RemoteRewardData>& remote) {
  std::vector<Reward> rewards;
  for (auto& one : remote) rewards.push_back(RemoteRewardToLocalReward(one));
  return rewards;
}

online::RemoteRewardData LocalRewardToRemoteReward(const Reward& reward) {
  online::RemoteRewardData remote;
  remote.Hash = reward.Hash;
  remote.RewardID = reward.RewardID;
  remote.RewardType = std::string(nameOf(reward.ChestType));
  remote.Source = reward.RewardSource;
  remote.PremiumPackId = reward.PremiumPackId;
  for (auto& part : online::rewardParts()) {
    if (part.inGrant)
      remote.*part.inGrant =
          static_cast<int>(std::min<double>(reward.amount(part), std::numeric_limits<int>::max()));
  }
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
  earned.PassiveCoinReward = App::ConfigMeta::doubledCoinsWithBonus(earned.PassiveCoinReward, 1,
                                                                    coinFactorWithoutSkillEffects(player()));
  return earned;
}
}  // namespace GameLogic::OnlineSaveLoadHelper
